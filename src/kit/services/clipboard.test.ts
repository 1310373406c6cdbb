/*
 * Checks that copying calls the clipboard API within the same synchronous run as the tap, and
 * falls back to a selection where that API is absent.
 */
import { expect, it, vi } from 'vitest'
import { copyText } from './clipboard'
import { shareLink } from './share'

vi.mock('@capacitor/share', () => { throw new Error('imported') })

it('copies within the tap, since Safari refuses it any later', async () => {
  const write = vi.spyOn(navigator.clipboard, 'writeText')
  void copyText('LQ2026')
  expect(write).toHaveBeenCalledWith('LQ2026')
  // Without a share sheet the link is copied, so nothing may be imported before.
  expect(await shareLink({ title: '', text: '', url: '' })).toMatchObject({ reason: 'unavailable' })
})

it.each([[true, { ok: true }], [false, { ok: false, reason: 'refused' }]])('copies by selection where there is no clipboard API: %s', async (copied, result) => {
  // Reading `writeText` of undefined throws inside an async function, so it becomes the rejection
  // that sends `copyText` to the selection.
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined!)
  let selected = ''
  document.execCommand = () => {
    selected = document.querySelector('textarea')!.value
    return copied
  }
  expect(await copyText('LQ2026')).toMatchObject(result)
  expect(selected).toBe('LQ2026')
})
