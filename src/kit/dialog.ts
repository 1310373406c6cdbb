import { shallowRef } from 'vue'

export interface Question {
  title?: string
  text: string
  /** The label of yes. */
  confirmText?: string
  /** The label of no; null leaves it out. */
  cancelText?: string | null
}

export interface Asked extends Question { answer: (yes: boolean) => void }

/** The questions that wait for an answer; the first one is on screen. */
export const questions = shallowRef<Asked[]>([])

/** Asks the shopper. True for yes; the phone's back answers no. */
export function confirm(question: string | Question): Promise<boolean> {
  return new Promise((resolve) => {
    const asked: Asked = {
      title: '提示',
      ...typeof question === 'string' ? { text: question } : question,
      answer(yes) {
        questions.value = questions.value.filter(other => other !== asked)
        resolve(yes)
      },
    }
    questions.value = [...questions.value, asked]
  })
}

/** Says something that has to be read. */
export const tell = (text: string, title = '提示') => confirm({ title, text, confirmText: '知道了', cancelText: null })
