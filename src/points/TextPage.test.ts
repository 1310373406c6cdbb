// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { openApp, page } from '@/testing/open-app'

it('a text page shows its text once, and escaped markup only where that is expected', async () => {
  const signContent = '&lt;p style="color:red"&gt;A &amp; B&lt;/p&gt;'
  const { storage } = await openApp('/pages_user/vipIndex/signContent', { storage: { signContent } })
  // The stored text is gone once it has been shown, and the inline style has given way to a class.
  expect([page.element().querySelector('.rich')?.innerHTML, storage.get('signContent')]).toEqual(['<p class="p_class">A &amp; B</p>', undefined])
  await openApp('/pages_cart/monthSign/signContent', { storage: { signContent } })
  // Here the entities are decoded but the tags stay visible as text.
  expect(page.text()).toBe('活动规则<p style="color:red">A & B</p>')
  // An object whose texts are both empty counts as no content.
  await openApp('/pages_user/vipCard/openContent', { storage: { vipContent: { equity_object: '', equity_description: '' } } })
  expect(page.text()).toBe('开通协议暂无内容')
})
