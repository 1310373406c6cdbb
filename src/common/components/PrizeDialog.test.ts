/*
 * Opens the dialog with its `show` state held outside, and closes it in two ways. Both must end in
 * the same state: hidden, one `onClose` call, and the page still open.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import PrizeDialog from './PrizeDialog.vue'

it.each([
  ['its button', () => page.tap('收下奖品')],
  ['the phone\'s back', () => page.back()],
])('ignores a tap on the backdrop and reports once that it was closed by %s', async (_, close) => {
  const show = ref(true)
  const onClose = vi.fn()
  const props = { 'title': '恭喜您获得', 'action': '收下奖品', onClose, 'onUpdate:show': (value: boolean) => { show.value = value } }
  await openComponent(defineComponent(() => () => h(PrizeDialog, { ...props, show: show.value }, () => '50积分')))
  await page.tapElement('.backdrop')
  expect(page.text()).toContain('50积分')

  await close()
  // The path shows that the back key was used up by the dialog instead of leaving the page.
  expect([show.value, onClose.mock.calls.length, page.path()]).toEqual([false, 1, '/component'])
})
