import { shallowRef } from 'vue'

interface DialogOptions {
  title?: string
  text: string
  confirmText?: string
  /** Null hides the cancel button. */
  cancelText?: string | null
  /** Aborting it closes the dialog as cancelled. */
  signal?: AbortSignal
}

interface OpenDialog extends DialogOptions {
  key: symbol
  /** Shown in place of the confirm button. */
  items?: string[]
  /** The text of a tick that enables the last item. It has a place of its own, so no run of taps on one spot chooses that item. */
  consent?: string
  answer: (answer: boolean | number) => void
}

/** The queue of open dialogs; the first one is on screen. */
export const dialogs = shallowRef<OpenDialog[]>([])

const open = (options: Omit<OpenDialog, 'key' | 'answer'>) => new Promise<boolean | number>((resolve) => {
  const dialog: OpenDialog = {
    ...options,
    key: Symbol('dialog'),
    answer(answer) {
      dialogs.value = dialogs.value.filter(other => other !== dialog)
      resolve(answer)
    },
  }
  dialogs.value = [...dialogs.value, dialog]
  options.signal?.addEventListener('abort', () => dialog.answer(false))
})

export function cancelDialogs() {
  for (const dialog of dialogs.value) dialog.answer(false)
}

/** True when the shopper confirms. The back key cancels. */
export async function confirm(question: string | DialogOptions): Promise<boolean> {
  return await open({ title: '提示', ...typeof question === 'string' ? { text: question } : question }) === true
}

/** The index of the chosen item; undefined when cancelled. */
export async function choose(title: string, items: string[], text = '', options?: Pick<OpenDialog, 'cancelText' | 'signal' | 'consent'>): Promise<number | undefined> {
  const answer = await open({ title, text, items, ...options })
  return typeof answer === 'number' ? answer : undefined
}

/** A message that must be acknowledged. */
export const showAlert = (text: string, title = '提示') => confirm({ title, text, confirmText: '我知道了', cancelText: null })
