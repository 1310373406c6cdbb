import type { Locator } from 'playwright-core'
import decodeQR from 'qr/decode.js'
import type { Demo } from '#demo/index'
import { PASSWORD } from '#demo/seeds/people'
import type { Tab } from './tab'
import { waitForNextTap } from './tab'

/** Requests an SMS code for a number that is already entered, and types it in. */
export async function enterSmsCode(page: Tab, shop: Demo, phone: string, field = '请输入6位验证码') {
  await page.tap('获取验证码')
  await page.waitForText(/已发送|发送成功/)
  await page.fill(field, shop.shoppers.sentCode(phone)!)
}

/** Registers from the sign-in page, and ends there. */
export async function register(page: Tab, shop: Demo, phone: string) {
  await page.tap('免费注册')
  await page.fill('请输入手机号', phone)
  await enterSmsCode(page, shop, phone)
  await page.fill('请输入密码（8-20位字母+数字组合）', PASSWORD)
  await page.fill('请再次输入密码', PASSWORD)
  await page.tap('确认')
  await page.tap('确定')
  await page.tap('确认')
  await page.waitForRoute('/pages_user/login_phone/login_phone?toIndex=1')
}

/** For several taps at one spot. The page's clock only runs in the pause after each, so the taps are quick however busy the machine is. */
export async function tapQuickly(target: Locator, taps: (tap: (pause?: number) => Promise<void>) => Promise<unknown>) {
  await target.tap({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  const tab = target.page()
  // An earlier tap may have been at the same spot.
  await waitForNextTap(tab)
  await tab.clock.install()
  await tab.clock.pauseAt(Date.now() + 60_000)
  await taps(async (pause = 0) => {
    await tab.touchscreen.tap(x + width / 2, y + height / 2)
    await tab.clock.runFor(pause)
  })
  await tab.clock.runFor(1000)
  await tab.clock.resume()
}

/** Taps twice at one spot, once `changed` has happened. */
export const doubleTap = (target: Locator, changed?: () => Promise<unknown>) => tapQuickly(target, async (tap) => {
  await tap()
  await changed?.()
  await tap()
})

/** From the sign-in page to the home tab. */
export async function signIn(page: Tab, phone: string) {
  await page.fill('请输入您的手机号', phone)
  await page.fill('请输入您的登录密码', PASSWORD)
  await page.tap('我已阅读并同意')
  await page.tap('登录')
  await page.waitForRoute('/pages/index/index')
}

/** Submits the order on screen and pays on WeChat's page. Ends on the payment's result. */
export async function submitAndPay(page: Tab, amount?: string) {
  // The page's title has the same text, and is there first.
  await page.tap(page.tab.getByRole('button', { name: '提交订单' }))
  await page.tap(amount ? `微信支付 ￥${amount}` : /^微信支付 ￥/)
  const cashier = page.tab.frameLocator('iframe')
  await cashier.getByRole('button', { name: '确认支付' }).click()
  await cashier.getByText('支付成功').waitFor()
  await page.tap('返回')
  await page.tap('已支付')
  await page.waitForText('支付方式:微信支付')
}

/** Taps a share button, and returns the link that the browser's share sheet is given. */
export async function shareLink(page: Tab, button: string) {
  const sheet = await page.tab.evaluateHandle(() => ({
    link: new Promise<string>((resolve) => { navigator.share = async data => resolve(data!.url!) }),
  }))
  await page.tap(button)
  return sheet.evaluate(({ link }) => link)
}

export const POSTER = 'img[alt=分享海报]'

/** Reads the QR code in a picture, as a phone's camera would. `area` narrows it down, in the picture's pixels. */
export async function scanCode(page: Tab, picture = POSTER, area?: { x: number, y: number, side: number }) {
  return decodeQR(await page.tab.locator(picture).evaluate(async (image: HTMLImageElement, area) => {
    await image.decode()
    const [width, height] = area ? [area.side, area.side] : [600, Math.round(600 * image.naturalHeight / image.naturalWidth)]
    const context = new OffscreenCanvas(width, height).getContext('2d')!
    if (area) context.drawImage(image, -area.x, -area.y)
    else context.drawImage(image, 0, 0, width, height)
    return { width, height, data: context.getImageData(0, 0, width, height).data }
  }, area))
}
