/*
 * Tests the leader application from the filled form to the forwarding after approval, then its
 * helpers on their own. The long test drives the page against the demo shop and depends on its
 * order: each toast proves that the checks before it have passed. The table tests below it call
 * the button, form and rules helpers directly.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/promotions/examples'
import { REVIEW_TIME } from '#demo/features/promotions/leaders'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import type { LiveRelayEvent } from './api'
import { applicationProblem, applyButton } from './leader'
import { tidyRules } from './rules'

it('applies, waits, and is forwarded to the chains once approved', async () => {
  const { shop } = await openExample(examples['leader-recruitment'])
  await page.tap('申请加入')
  await page.tap('提交申请')
  expect(page.toast()).toBe('请输入姓名')
  // The area is left out because it comes from a picker. The community size is words on purpose:
  // `applicationProblem` only refuses a blank one, so this value gets past it and must be stopped
  // by the digit check expected below.
  for (const [field, value] of Object.entries({ 请输入您的姓名: '林小满', 请输入电话号码: '0571-88881234', 请输入详细地址: '滨江花园', 请输入社区人数: '很多', 请输入说明: '业主群' })) await page.fill(field, value)
  await page.tap('省 / 市 / 区')
  await page.tap('确定')
  await page.tap('提交申请')
  expect(page.toast()).toBe('社区人数必须是数字')
  await page.fill('请输入社区人数', '300')
  await page.tap('提交申请')
  expect(sentTo(shop, '/api/liveRelay/send').at(-1)).toEqual({
    relay_id: '1',
    relay_name: '林小满',
    relay_phone: '0571-88881234',
    relay_area_path: expect.stringMatching(/^\d+_\d+_\d+$/),
    relay_area_path_alias: '北京市北京市东城区',
    relay_area_detail: '滨江花园',
    relay_num: '300',
    content: '业主群',
  })
  await page.wait(800)
  // The waiting button carries a refusal, so this tap gives a toast instead of a second form.
  await page.tap('申请中')
  expect(page.toast()).toBe('申请中,请勿重复申请')

  await page.tap('活动说明')
  // `REVIEW_TIME` is in seconds and the wait in milliseconds.
  await page.wait(REVIEW_TIME * 1000)
  await page.back()
  expect([page.path(), page.has('暂无商品')]).toEqual([examples.chains.route, true])
})

// The rows follow the order of the checks. With 0 s left the event is over, although its type 1
// would also close it; with 9 s left the same type decides, whatever the application says.
it.for([
  [0, 1, 1, { text: '活动已结束', refusal: '活动已结束' }],
  [9, 1, 1, { text: '活动已关闭', refusal: '活动已关闭' }],
  [9, 0, 3, { text: '再次申请' }],
  [9, 0, 0, { text: '申请加入', strong: true }],
] as const)('labels the button with %s s left, type %s and application %s', ([left, live_type, relay_type, button]) => {
  expect(applyButton({ live_end_time: Date.now() / 1000 + left, live_type, getRelayGroupDetail: { relay_type } } as LiveRelayEvent)).toEqual(button)
})

// Eleven digits are not enough, as the first number shows; the others have ten digits, a country
// prefix and spaces.
it.for(['15400000000', '1380013800', '+8613800138000', '138 0013 8000'])('refuses the phone number %s', (relay_phone) => {
  // The blank fields do not matter, since the phone is checked before them.
  const form = { relay_id: 1, relay_area_path: '', relay_area_path_alias: '', relay_area_detail: '', relay_num: '', content: '' }
  expect(applicationProblem({ ...form, relay_name: '林', relay_phone })).toBe('请输入正确的电话')
})

it('decodes the rules once, and drops their styles but no ampersand', () => {
  // The escaped `b` tags become real ones and `&amp;` a plain ampersand, while the one in the
  // image address stays. Of the two line breaks only the self-closing one goes.
  expect(tidyRules('<p STYLE = \'color:red\'>&lt;b&gt;A&amp;B&lt;/b&gt;&nbsp;C<br/><br></p><img src="/a.png?x=1&y=2">')).toBe('<p ><b>A&B</b>C<br></p><img src="/a.png?x=1&y=2">')
})
