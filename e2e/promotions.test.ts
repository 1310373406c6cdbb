import decodeQR from 'qr/decode.js'
import { expect, it } from 'vitest'
import promotions from '#demo/features/promotions'
import examples from '#demo/features/promotions/examples'
import type { Demo } from '#demo/index'
import { PASSWORD } from '#demo/seeds/people'
import { openExample } from './open-app'
import { openPhone } from './open-phone'
import type { openTab } from './tab'

async function signInAtPrompt(page: Awaited<ReturnType<typeof openTab>>, phone: string) {
  await page.tap('登录')
  await page.fill('请输入您的手机号', phone)
  await page.fill('请输入您的登录密码', PASSWORD)
  await page.tap('我已阅读并同意')
  await page.tap('登录')
  await page.waitForRoute('/pages/index/index')
}

it('a guest scans a chain\'s poster, signs in, and pays for goods of the chain', async () => {
  const { page, shop } = await openExample(examples['chain-orders'])
  const { regular, leader, chains: { running } } = shop.use(promotions)
  await page.tap('分享海报')
  const pixels = await page.tab.locator('img[alt=分享海报]').evaluate(async (poster: HTMLImageElement) => {
    await poster.decode()
    const context = Object.assign(document.createElement('canvas'), { width: 320, height: 320 }).getContext('2d')!
    context.drawImage(poster, -103, -1523)
    return [...context.getImageData(0, 0, 320, 320).data]
  })
  const link = decodeQR({ width: 320, height: 320, data: Uint8Array.from(pixels) })
  expect(decodeURIComponent(link)).toContain(`scene=relay_id=${running.id}&s=1&u=${leader.id}`)
  const [download] = await Promise.all([page.tab.waitForEvent('download'), page.tap('点击保存图片')])
  expect(download.suggestedFilename()).toBe('分享海报.png')

  async function scan() {
    await page.tab.goto(link)
    await page.tap(running.goods[3].name)
  }
  await page.tab.evaluate(() => localStorage.clear())
  await page.tab.goto(new URL('/?guest', link).href)
  await scan()
  await signInAtPrompt(page, regular.user_phone)

  // The app is still running.
  await scan()
  await page.tap('加入购物车')
  await page.tab.getByRole('dialog').waitFor({ state: 'hidden' })
  await page.tap('接龙购买')
  await page.tap('立即下单')
  // The page's title has the same text, and is there first.
  await page.tab.getByRole('button', { name: '提交订单' }).tap()
  await page.tap(/^微信支付 ￥/)
  await page.tab.frameLocator('iframe').getByRole('button', { name: '确认支付' }).click()
  await page.tab.frameLocator('iframe').getByText('支付成功').waitFor()
  expect(shop.orders.of(regular)[0]).toMatchObject({ lines: [{ price: 8800, terms: { type: 2, id: running.id } }], payment: {} })
})

it('on a phone, a guest signs in, opens a bargain\'s link once more, and cuts', async () => {
  const link = (shop: Demo) => `com.qiyun.shop://open/?haggle_activity_id=${shop.use(promotions).bargains.lastCut.id}&u_id=34&s_id=12`
  const { page, shop, phone } = await openPhone('android', { link })
  await page.tap('帮忙砍一刀')
  await signInAtPrompt(page, shop.people.lin.user_phone)
  await phone.emit('App', 'appUrlOpen', { url: link(shop) })
  await page.tap('帮忙砍一刀')
  await page.waitForText('已为好友砍价成功')
})

it('a long press saves the authorization code', async () => {
  const { page } = await openExample(examples['republish-binding'])
  const [download] = await Promise.all([page.tab.waitForEvent('download'), page.tab.getByAltText('授权二维码').click({ delay: 800 })])
  expect(download.suggestedFilename()).toMatch(/\.png$/)
})
