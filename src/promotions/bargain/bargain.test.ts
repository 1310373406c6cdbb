/*
 * Plays the bargain through the real pages against the demo shop, and checks the button and
 * progress rules directly where no page is needed. The long case passes one shared link between
 * people: the owner starts, friends cut, the owner buys, and each step relies on what the one
 * before left in the shop. The others cover refused, repeated and lost requests, a specification
 * outside the event, and the list of records.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { yuan } from '@/common/utils/money'
import { copiedRoute, openAs, submitAndPay } from '@/testing/buying'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import type { Bargain, BargainRecord } from './api'
import { progressOf, recordButtons } from './bargain'

const START = '/api/v3/sponsorHaggle'
/**
 * Gives the button texts in their order on the page. It is also empty when the page has no bar at
 * all.
 */
const footer = () => [...page.element().querySelectorAll('footer.bar button')].map(button => button.textContent!.trim())

it('is started on a chosen specification, cut by friends through its link, and bought at the bottom price', async () => {
  // The stored encryptGoods_assemble_id stands for an earlier purchase of another kind; buying the
  // bargain has to remove it, which is checked after 去下单.
  const { shop, storage } = await openExample(examples['bargain-start'], { storage: { encryptGoods_assemble_id: 1046, collage: 1 } })
  const { lin, mei, xin } = shop.people
  // Keeps the query, since the page finds the owner's bargain by the goods and event in it.
  const ownRoute = `${page.path()}?${new URLSearchParams(page.query() as Record<string, string>)}`
  const variant = shop.seeds.goods.bargain.variants[1]
  await page.tap('选择商品规格')
  await page.tap(variant.items[0].name)
  await page.tap('确定')
  await page.tap('发起砍价')
  expect(page.text()).toContain('恭喜您成功砍下72.04元')
  await page.tap('邀请好友帮砍')
  expect(page.toast()).toBe('复制链接成功')
  const link = await copiedRoute()

  await openAs(shop, undefined, link)
  expect(page.text()).toContain('来自 林小满 的分享')
  await page.tap('帮忙砍一刀')
  expect(page.dialog()).toBe('砍价之前需要登录')
  await page.tap('取消')
  for (const friend of [mei, xin]) {
    await openAs(shop, friend, link)
    await page.tap('帮忙砍一刀')
    await page.tap('确定')
    expect(page.text()).toContain(`帮砍记录${friend.username}`)
    expect(footer()).toEqual(['我也要砍价'])
  }

  // The first cut was 72.04, so the two friends added 108.06 to reach 180.10. The order below is
  // priced in cents: 17_890 is 178.90 yuan.
  await openAs(shop, lin, ownRoute)
  expect(page.text()).toContain('当前已砍180.10元')
  await page.tap('去下单')
  expect(storage.get('buyGoodsInfo')).toEqual({ spec_sku: variant.key, goods_id: String(shop.seeds.goods.bargain.id), goods_sku: 'LQ1041', buy_num: 1, haggle_goods: 1 })
  expect(storage.get('encryptGoods_assemble_id')).toBeUndefined()
  expect(await submitAndPay(shop)).toMatchObject([{ lines: [{ variant, price: 17_890 }] }])

  // Once ordered, the same bargain looks different from each side: the owner may start a new one,
  // while its shared link offers a visitor nothing more.
  await openAs(shop, lin, ownRoute)
  expect(footer()).toEqual(['发起砍价'])
  await openAs(shop, mei, link)
  expect(footer()).toEqual([])
})

it.for([
  ['bargain-running', ['直接下单购买', '邀请好友帮砍']],
  ['bargain-failed', []],
  ['bargain-event-ended', []],
] as const)('offers the buttons of %s', async ([name, buttons]) => {
  await openExample(examples[name])
  expect(footer()).toEqual(buttons)
})

it('starts once on a double tap, shows a refusal, and finds a start whose reply was lost', async () => {
  const { shop } = await openExample(examples['bargain-start'])
  // The failures are used up in order: the first start is refused, the second one reaches the shop
  // but its reply is lost.
  shop.fail(START, { reply: { msg: '发起次数已达上限' } }, { replyLost: true })
  await page.tap('发起砍价')
  expect(page.toast()).toBe('发起次数已达上限')
  // Holds the request back so that the second tap falls while the first is still under way.
  const release = stallRequest(START)
  await page.tap('发起砍价')
  await page.tap('发起砍价')
  await release()
  expect(sentTo(shop, START)).toHaveLength(1)
  // With the reply lost, the page asks for the progress again, finds the running bargain and so
  // shows no error.
  expect([page.has('砍价中'), page.toast()]).toEqual([true, undefined])
})

it('keeps the specification when the chosen one is not in the bargain', async () => {
  const { shop } = await openExample(examples['bargain-start'], { shop: ({ seeds: { goods }, promotions }) => {
    const event = promotions.bargains.eventOf(goods.bargain)!
    // Only the first variant stays in the event, while the goods themselves still offer both in
    // the popup.
    event.goods = { ...goods.bargain, variants: goods.bargain.variants.slice(0, 1) }
    promotions.bargains.eventOf = () => event
  } })
  const [first, second] = shop.seeds.goods.bargain.variants.map(variant => variant.items[0].name)
  await page.tap('选择商品规格')
  await page.tap(second)
  await page.tap('确定')
  expect(page.toast()).toBe('该规格不参与砍价')
  expect(page.text()).toContain(`选择商品规格颜色:${first}`)
})

it('counts a bargain with nothing to cut as complete', () => {
  // The prices mix numbers and text on purpose. Start and bottom are equal, so dividing by their
  // difference would give NaN in place of 100.
  expect(progressOf({ goods_price: 9.9, now_goods_price: '9.90', minimum_price: 9.9 } as Bargain)).toEqual({ cut: '0.00', left: '0.00', most: '0.00', percent: 100 })
})

// The first row has succeeded but also has an order, which shows that the order is tested before
// the status.
it.for([
  [{ order_id: 7, status: 2 }, []],
  [{ status: 1, buy_type: 1 }, ['直接购买', '继续砍价']],
  [{ status: 1, buy_type: 2 }, ['继续砍价']],
  [{ status: 2, buy_type: 1 }, ['下单购买']],
  [{ status: 3, buy_type: 1 }, ['再次砍价']],
] as const)('gives the record %o its buttons', ([row, texts]) => {
  expect(recordButtons(row as BargainRecord).map(button => button.text)).toEqual(texts)
})

it('buys from the records at the price reached, and starts again after a failure', async () => {
  const { shop } = await openExample(examples['bargain-records'])
  await page.tap('直接购买')
  expect(page.text()).toContain(yuan(shop.use(promotions).bargains.anyPrice.price))
  await page.back()
  await page.tap('砍价失败')
  // The first request asks for all records with an empty status, the second for the failed ones,
  // HaggleStatus.failed as text.
  expect(sentTo(shop, '/api/v3/haggleRecordList').map(sent => sent.status)).toEqual(['', '3'])
  await page.tapElement('.record-card footer button', 2)
  expect(footer()).toEqual(['发起砍价'])
})
