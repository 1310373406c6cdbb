/*
 * Plays promotions that involve more than one visit: a group purchase, a chain order, a bargain
 * and an authorization code. A link taken from one shopper's page opens the next shopper's, while
 * both act on the same demo shop, whose records are checked at the end.
 */
import { expect, it } from 'vitest'
import promotions from '#demo/features/promotions'
import examples from '#demo/features/promotions/examples'
import type { Demo } from '#demo/index'
import { openAsFriend, openExample } from './open-app'
import { openPhone } from './open-phone'
import { POSTER, scanCode, shareLink, signIn, submitAndPay } from './steps'
import type { Tab } from './tab'

it('a shopper opens a group, and a friend completes it by its link', async () => {
  const { page, shop } = await openExample({ ...examples['group-goods'], as: 'lin', storage: { noTip: true } })
  const { goods, regular } = shop.use(promotions)
  async function buyInGroup(buyer: Tab) {
    await buyer.tap(/立即拼团$/)
    await buyer.tap(/^确认/)
    await submitAndPay(buyer)
    await buyer.tap('订单详情')
  }

  await page.tap(goods.groups[3].name)
  await page.tab.waitForURL(/goods_detail/)
  await buyInGroup(page)
  const friend = await openAsFriend(await shareLink(page, '邀请好友拼团'), { as: () => regular, storage: { noTip: true } })
  await buyInGroup(friend)
  await friend.waitForText('本团已完结')
  const group = shop.promotions.groupBuys.ofOrder(shop.orders.of(regular)[0])!
  // The order matters: the shopper who opened the group comes first, then the friend who joined.
  expect(group.members.map(({ shopper }) => shopper.id)).toEqual([shop.people.lin.id, regular.id])
})

it('a guest scans a chain\'s poster, signs in, and pays for goods of the chain', async () => {
  const { page, shop } = await openExample(examples['chain-orders'])
  const { regular, leader, chains: { running } } = shop.use(promotions)
  await page.tap('分享海报')
  // The numbers give the part of the poster that holds the code, so a change to the poster's
  // layout has to be matched here.
  const link = await scanCode(page, POSTER, { x: 103, y: 1523, side: 320 })
  expect(decodeURIComponent(link)).toContain(`scene=relay_id=${running.id}&s=1&u=${leader.id}`)
  // The wait for the download starts together with the tap; started afterwards, it could miss the
  // event.
  const [download] = await Promise.all([page.tab.waitForEvent('download'), page.tap('点击保存图片')])
  expect(download.suggestedFilename()).toBe('分享海报.png')

  const friend = await openAsFriend(link)
  await friend.tap(running.goods[3].name)
  await friend.tap('登录')
  await signIn(friend, regular.user_phone)

  // The app is still running.
  await friend.tab.goto(link)
  await friend.tap(running.goods[3].name)
  await friend.tap('加入购物车')
  // The dialog has to be gone before the purchase button on the page is tapped.
  await friend.tab.getByRole('dialog').waitFor({ state: 'hidden' })
  await friend.tap('接龙购买')
  await friend.tap('立即下单')
  await submitAndPay(friend)
  // The empty object matches any payment object but not a missing one, so this asks that the order
  // is paid.
  expect(shop.orders.of(regular)[0]).toMatchObject({ lines: [{ price: 8800, terms: { type: 2, id: running.id } }], payment: {} })
})

it('on a phone, a guest signs in, opens a bargain\'s link once more, and cuts', async () => {
  const link = (shop: Demo) => `com.qiyun.shop://open/?haggle_activity_id=${shop.use(promotions).bargains.lastCut.id}&u_id=34&s_id=12`
  const { page, shop, phone } = await openPhone('android', { link })
  await page.tap('帮忙砍一刀')
  await page.tap('登录')
  await signIn(page, shop.people.lin.user_phone)
  await phone.emit('App', 'appUrlOpen', { url: link(shop) })
  // The first tap asked the guest to sign in and cut nothing, so it is repeated once the link has
  // brought the bargain back.
  await page.tap('帮忙砍一刀')
  await page.waitForText('已为好友砍价成功')
})

it('a long press saves the authorization code', async () => {
  const { page } = await openExample(examples['republish-binding'])
  // The delay holds the button down for 800 ms, which makes the click a long press.
  const [download] = await Promise.all([page.tab.waitForEvent('download'), page.tab.getByAltText('授权二维码').click({ delay: 800 })])
  expect(download.suggestedFilename()).toMatch(/\.png$/)
})
