import { expect, it, vi } from 'vitest'
import { copyText } from './clipboard'

vi.mock('@capacitor/clipboard', () => { throw new Error('lost on the way') })

it.each([[true, { ok: true }], [false, { ok: false, reason: 'refused' }]])('copies by selection when the script of the clipboard is lost: %s', async (copied, result) => {
  let selected = ''
  document.execCommand = () => {
    selected = document.querySelector('textarea')!.value
    return copied
  }
  expect(await copyText('LQ2026')).toMatchObject(result)
  expect(selected).toBe('LQ2026')
})
