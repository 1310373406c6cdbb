import { expect, it } from 'vitest'
import orders from '#demo/features/orders/index'
import { codeOf } from '#demo/features/orders/pick-up'
import type { Demo } from '#demo/index'
import { qrCode } from '#demo/media/pictures'
import { OrderStatus } from '@/orders/api'
import { openApp } from './open-app'
import { openPhone } from './open-phone'

const WRITE_OFF = '/pages_user/write_off/write_off'
const clerk = (shop: Demo) => shop.use(orders).clerk

it('a clerk writes an order off by holding its code in front of the browser\'s camera', async () => {
  const { page, shop } = await openApp(WRITE_OFF, { as: clerk })
  const { pickUp } = shop.seeds.orders
  await page.waitForText('点击扫码')
  await page.tab.evaluate(async (url) => {
    const code = Object.assign(new Image(), { src: url })
    await code.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 })
    const context = canvas.getContext('2d')!
    setInterval(() => {
      context.fillStyle = '#ccc'
      context.fillRect(0, 0, 640, 480)
      context.drawImage(code, 170, 90, 300, 300)
    }, 100)
    navigator.mediaDevices.getUserMedia = async () => canvas.captureStream()
  }, qrCode(codeOf(pickUp)))
  await page.tap('点击扫码')
  await page.waitForText('核销成功')
  expect(pickUp.status).toBe(OrderStatus.received)
})

it('on a phone it asks for the camera, then scans without Google\'s decoder', async () => {
  let camera = 'denied'
  let code = ''
  const { page, shop, phone } = await openPhone('android', {
    as: clerk,
    link: () => `com.qiyun.shop://open${WRITE_OFF}`,
    plugins: { Camera: { requestPermissions: () => ({ camera }) }, CapacitorBarcodeScanner: { scanBarcode: () => ({ ScanResult: code }) } },
  })
  await page.tap('点击扫码')
  await page.waitForText('需要相机权限')
  await page.tap('取消')

  camera = 'granted'
  code = codeOf(shop.seeds.orders.pickUp)
  await page.tap('点击扫码')
  await page.waitForText('核销成功')
  expect(phone.calls('CapacitorBarcodeScanner', 'scanBarcode')).toMatchObject([{ android: { scanningLibrary: 'zxing' } }])
})
