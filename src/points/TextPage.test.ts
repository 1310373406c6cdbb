// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { openApp, page } from '@/testing/open-app'

it('a text page shows its text once, and escaped markup only where that is expected', async () => {
  const signContent = '&lt;b&gt;A &amp; B&lt;/b&gt;'
  const { storage } = await openApp('/pages_user/vipIndex/signContent', { storage: { signContent } })
  expect([page.element().querySelector('.rich b')?.textContent, storage.get('signContent')]).toEqual(['A & B', undefined])
  await openApp('/pages_cart/monthSign/signContent', { storage: { signContent } })
  expect(page.text()).toBe('活动规则<b>A & B</b>')
  await openApp('/pages_user/vipCard/openContent', { storage: { vipContent: { equity_object: '', equity_description: '' } } })
  expect(page.text()).toBe('开通协议暂无内容')
})
