/*
 * Plays the review gift in the opened app against the demo shop, from a first refused form to the
 * paid reward. The first two cases work the page by its visible labels and judge it by toasts,
 * path and text. The last one skips the page and gives parsed replies straight to `rewardOf`.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/games/examples'
import { REVIEW_TIME } from '#demo/features/games/payouts'
import { config } from '@/shell/config'
import { parse } from '@/shell/schema'
import { openExample, page } from '@/testing/open-app'
import { reviewApplication } from './api'
import type { GoodReviewApplication } from './api'
import { rewardOf } from './application'

const screenshot = () => page.choose('上传图片', new File(['x'], 'a.png', { type: 'image/png' }))

it('takes an application through the audit to its reward', async () => {
  const { shop } = await openExample(examples['review-gift'], { shop: shop => shop.fail('api/v2/userUploadLogo', { reply: { msg: '格式不支持' } }) })
  const before = shop.people.lin.money
  // The toast is read before the wait, so that nothing shown during the 800 ms can take its place
  // in the answer.
  const submit = async () => {
    await page.tap('提交审核')
    const text = page.toast()
    await page.wait(800)
    return text
  }
  await page.tap('立即参与')
  expect(await submit()).toBe('请输入订单号')
  await page.fill('订单编号:', '1')
  await screenshot()
  // The array is evaluated from left to right: the upload's refusal is read before `submit` brings
  // the next toast. A refused upload leaves the form without a screenshot, hence the second text.
  expect([page.toast(), await submit()]).toEqual(['格式不支持', '请上传好评截图'])
  await screenshot()
  expect(await submit()).toBe('订单不存在，请核对订单编号')
  await page.fill('订单编号:', config.projectName + shop.seeds.orders.toReview.no)
  expect(await submit()).toBe('提交成功，请等待审核')

  await page.wait(REVIEW_TIME * 1000)
  await page.tap('立即参与')
  await page.tap('查看')
  await page.tap('已通过')
  // The shop counts money in cents: 300 more there is the 3 on the page.
  expect([page.has('现金余额3'), shop.people.lin.money - before]).toEqual([true, 300])
  await page.tap('去查看')
  expect(page.path()).toBe('/pages_distribution/distribution/distributionNew')
})

it('empties the form of a shopper who went to the records while it was sent', async () => {
  const { shop } = await openExample(examples['review-form'])
  await page.fill('订单编号:', shop.seeds.orders.toReview.no)
  await screenshot()
  await page.tap('提交审核')
  await page.tap('查看')
  // The reply comes in while the records are on screen, so the form has to be emptied without
  // being the page in view.
  await page.wait(800)
  await page.back()
  expect(page.has('上传图片')).toBe(true)
  await page.tap('提交审核')
  expect(page.toast()).toBe('请输入订单号')
})

// Of several vouchers only the first is worded, and a threshold of '0.00' counts as none. Type 1
// without a voucher gives '-', whereas type 0 gives an empty cell.
it.each([
  [[], '-', undefined],
  [{ reward_type: 0 }, '', undefined],
  [{ reward_type: 1, vouchers: [] }, '-', undefined],
  [{ reward_type: 1, vouchers: [{ money: 10, threshold_money: '0.00' }, { money: 5 }] }, '优惠券￥10', { kind: 'coupon', value: '¥ 10', terms: '无使用门槛' }],
  [{ reward_type: 2, reward_value: 50 }, '积分50', { kind: 'points', value: 50 }],
])('words the reward %j', (config_snapshot, cell, line) => {
  expect(rewardOf(parse(reviewApplication.reply, { config_snapshot }) as GoodReviewApplication)).toEqual({ cell, line })
})
