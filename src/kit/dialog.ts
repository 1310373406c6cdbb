import { shallowRef } from 'vue'

export interface DialogOptions {
  title?: string
  text: string
  /** The label of yes. */
  confirmText?: string
  /** The label of no; null leaves it out. */
  cancelText?: string | null
}

export interface OpenDialog extends DialogOptions {
  /** One of these is the answer, in place of yes. */
  items?: string[]
  answer: (answer: boolean | number) => void
}

/** The dialogs that wait for an answer; the first one is on screen. */
export const dialogs = shallowRef<OpenDialog[]>([])

const ask = (question: Omit<OpenDialog, 'answer'>) => new Promise<boolean | number>((resolve) => {
  const asked: OpenDialog = {
    ...question,
    answer(answer) {
      dialogs.value = dialogs.value.filter(other => other !== asked)
      resolve(answer)
    },
  }
  dialogs.value = [...dialogs.value, asked]
})

/** Asks the shopper. True for yes; the phone's back answers no. */
export async function confirm(question: string | DialogOptions): Promise<boolean> {
  return await ask({ title: '提示', ...typeof question === 'string' ? { text: question } : question }) === true
}

/** Offers a few ways on. The answer is the item's place; nothing when the shopper wants none. */
export async function choose(title: string, items: string[], text = ''): Promise<number | undefined> {
  const answer = await ask({ title, text, items })
  return typeof answer === 'number' ? answer : undefined
}

/** Says something that has to be read. */
export const showAlert = (text: string, title = '提示') => confirm({ title, text, confirmText: '我知道了', cancelText: null })
