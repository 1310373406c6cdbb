/*
 * Follows money from a shared poster to the sharer's wallet, for two kinds of sharing. In both
 * tests one tab belongs to the sharer and a second to the friend who opens the address from the QR
 * code. The friend's purchase is made directly on the shop object, and the sharer's pages must
 * then show the order and the money. A last test covers copying an order number from a commission
 * record.
 */
import { expect, it } from 'vitest'
import { yuan } from '@/common/utils/money'
import type { Goods } from '#demo/core/goods'
import type { Shopper } from '#demo/core/shoppers'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import type { Demo } from '#demo/index'
import { seedOrder } from '#demo/seeds/orders'
import { openAsFriend, openExample } from './open-app'
import { enterSmsCode, register } from './steps'
import type { Tab } from './tab'

/** Has the page draw its poster, and opens the address in its QR code on another phone. */
async function scanPoster(page: Tab, button: string, as?: 'xin') {
  // The wait starts before the tap, because the picture may be requested before the poster is
  // visible. Its `text` parameter holds the address that a phone would read from the code.
  const code = page.tab.waitForRequest(/\/pictures\/qr\.svg/)
  await page.tap(button)
  await page.tab.getByRole('img', { name: '分享海报' }).waitFor()
  await page.tap('关闭')
  return openAsFriend(new URL((await code).url()).searchParams.get('text')!, { as })
}

/** The checkout has its own tests. The buyer borrows an address and an identity. */
function buyAndReceive(shop: Demo, buyer: Shopper, goods: Goods) {
  // Takes everything but the id, so that the buyer gets new entries rather than a second use of
  // the same ones.
  const { id: _address, ...address } = shop.addresses.defaultOf(shop.people.lin)!
  const { id: _identity, ...identity } = shop.realNames.of(shop.people.lin).find(one => one.default)!
  shop.addresses.add(buyer, address)
  shop.realNames.add(buyer, identity)
  // The order must be shipped before it is received. The pages are then expected to show its
  // commission as credited.
  const order = seedOrder(shop, buyer, goods)
  shop.orders.ship(order)
  shop.orders.receive(order)
  return order
}

it('a poster brings a new shopper, whose order earns commission, which is withdrawn', async () => {
  const { page, shop } = await openExample({ ...examples.centre, as: 'mei' })
  const phone = '13900001111'

  const friend = await scanPoster(page, '分享码')
  await friend.waitForText('分类')
  await friend.open('/pages_user/login_phone/login_phone')
  await register(friend, shop, phone)
  // Other campaigns may have rewarded the registration.
  const balance = shop.people.mei.money
  const order = buyAndReceive(shop, shop.shoppers.byPhone(phone)!, shop.seeds.goods.handbag)

  await page.tap('我的团队')
  await page.tap('用户1111')
  await page.tap('分销明细')
  await page.waitForText(order.no)
  await page.waitForText('已入账')
  await page.tap('返回')
  await page.waitForRoute(examples.team.route)
  await page.tap('返回')
  // Amounts in the shop are whole hundredths of a yuan: 19_800 is the 198.00 that is withdrawn
  // below.
  await page.waitForText(yuan(balance + 19_800))

  await page.tap('绑定账号')
  await page.fill('支付宝账号:', phone)
  await page.fill('真实姓名:', '周梅')
  await enterSmsCode(page, shop, phone, '验证码:')
  await page.tap('绑定')
  await page.tap('立即提现')
  await page.tap('选择提现方式')
  await page.tap('支付宝')
  await page.fill('请输入提现金额', '198')
  await page.tap('确认提现')
  await page.tap('提现中(元)')
  await page.waitForText('¥ 198.00')

  // The wallet is back at the balance from before the order, since 198.00 came in and 198.00 went
  // out. Both entries must be listed.
  await page.open(examples.wallet.route)
  await page.waitForText(`￥${yuan(balance)}`)
  await page.waitForText('+198.00')
  await page.waitForText('-198.00')
})

it('a promoter\'s poster binds a visitor, whose order earns a reward, which is transferred to the wallet', async () => {
  const { page, shop } = await openExample(examples['link-centre'])
  const { xin } = shop.people

  const friend = await scanPoster(page, '立即分享', 'xin')
  // The purchase below bypasses the friend's page, so the test itself has to wait until the shop
  // has answered the invitation.
  await friend.tab.waitForResponse(/\/invited$/)
  await friend.tap('立即抢购')
  await friend.waitForText('立即购买')
  const order = buyAndReceive(shop, xin, shop.use(affiliate).activity.goods)

  await page.tap('我的团队')
  await page.waitForText(xin.username)
  await page.tap('返回')
  await page.tap('分佣明细')
  await page.waitForText(order.no)
  await page.tap('返回')
  await page.waitForText('576.56')
  await page.tap('转存')
  await page.fill('请输入转存金额', '576.56')
  await page.tap('立即转存')
  await page.waitForText('转存成功')

  await page.open(examples.wallet.route)
  // 576.56 was moved in, so the wallet held 180.00 before: 180.00 + 576.56 = 736.56.
  await page.waitForText('￥736.56')
  await page.waitForText('+576.56')
})

it('a long press on a commission record copies its order number', async () => {
  const { page } = await openExample(examples.commissions)
  await page.tab.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  // The button goes down over the record and isn't released, which makes the press a long one. The
  // poll reads the clipboard until an order number turns up, for at most 20 seconds.
  await page.tab.getByText('订单号').first().hover()
  await page.tab.mouse.down()
  await expect.poll(() => page.tab.evaluate(() => navigator.clipboard.readText()), { timeout: 20_000 }).toMatch(/^LQ\d+$/)
})
