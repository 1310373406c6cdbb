/*
 * Plays the paid draw through the page against the demo shop: paying, cancelling, being refused,
 * and claiming a prize to an address. The tests set the shop up, tap by visible text, then compare
 * toasts, page queries and what the shop holds or has received. Paying needs `simulateHost()`
 * first; without it the page refuses before sending anything.
 */
import { afterEach, expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import { simulateHost } from '#demo/host'
import { regionTree } from '@/common/api/regions'
import { host } from '@/kit/services/host'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

const OPEN = '/api/blind_box/open'
/**
 * Copied before any test runs, because `Object.assign` writes back into the one shared `host`. The
 * second test depends on it: it starts on a host that cannot pay.
 */
const realHost = { ...host }
afterEach(() => void Object.assign(host, realHost))

it('is paid, opened and claimed to an address', async () => {
  simulateHost()
  const { shop } = await openExample(examples['blind-box'], { shop: (shop) => { shop.use(games).blindBox.limit = 1 } })
  // Read once and checked to the end, so it must be the shop's live list: the paid prize turns up
  // at index 0, and the older one is then at 1.
  const prizes = shop.prizes.of(shop.people.lin)
  await page.tap('开启盲盒')
  await page.tap('取消')
  expect([prizes.length, page.toast()]).toEqual([1, undefined])

  await page.tap('开启盲盒')
  await page.tap('确认支付')
  expect(page.toast()).toBe('盲盒购买成功')
  await page.wait(300)
  expect([page.query(), page.has(prizes[0].goods.name)]).toEqual([{ title: '环球惊喜盲盒', id: String(prizes[0].id) }, true])

  await page.tap('立即领取')
  await page.tap(shop.addresses.defaultOf(shop.people.lin)!.street)
  await page.wait(800)
  expect(page.text()).toContain('盲盒开启次数不足')
  await page.tap('开启盲盒')
  expect(page.toast()).toBe('开启次数不足')
  await page.tap('我的奖品')
  expect(page.text()).toContain(`${prizes[0].goods.name}2026-06-01 已领取`)
  await page.tap('立即领取')
  expect(page.query()).toEqual({ id: String(prizes[1].id), fromBlind: '1', spec_sku: prizes[1].variant.key })
})

it('requests nothing where WeChat cannot pay, and shows a refusal', async () => {
  const { shop } = await openExample(examples['blind-box'], { shop: (shop) => { shop.use(games).blindBox.limit = 0 } })
  await page.tap('开启盲盒')
  expect([page.has('盲盒开启次数不限制'), page.toast(), shop.received.some(({ path }) => path === OPEN)]).toEqual([true, '当前无法使用微信支付', false])

  simulateHost()
  shop.fail(OPEN, { reply: { msg: '盲盒已售罄' } })
  await page.tap('开启盲盒')
  expect([page.toast(), page.isDisabled('开启盲盒')]).toEqual(['盲盒已售罄', false])
})

it('checks the address form in order, then claims', async () => {
  const { shop } = await openExample(examples['blind-box-form'])
  // Returns a function, so that the taps wait for `mend()`, after the submit that has to fail.
  const choose = (level: string, name: string) => async () => {
    await page.tap(level)
    await page.tap(name)
  }
  // Each round still lacks the fields from its own row down, so the rows must stand in the order
  // in which the form checks them.
  for (const [problem, mend] of [
    ['请输入收货人姓名', () => page.fill('收货人姓名:', '林小满')],
    ['请输入收货人手机号', () => page.fill('手机号码:', '13800138000')],
    ['请选择地址省', choose('省', '浙江省')],
    ['请选择地址市', choose('市', '杭州市')],
    ['请选择地址区', choose('区', '西湖区')],
    ['输入详细地址', () => page.fill('详细地址', '文三路1号')],
  ] as const) {
    await page.tap('提交')
    expect(page.toast()).toBe(problem)
    await mend()
  }
  await page.tap('提交')
  expect([page.toast(), shop.prizes.of(shop.people.lin)[0].claimed?.receiver.street]).toEqual(['领取成功', '文三路1号'])
})

it('takes an address in a city without districts', async () => {
  const list = [{ id: 1, name: '广东省', children: [{ id: 11, name: '东莞市' }] }]
  const { shop } = await openExample(examples['blind-box-form'], { shop: shop => shop.override(regionTree, () => ({ list })) })
  for (const [field, text] of [['收货人姓名:', '林小满'], ['手机号码:', '13800138000'], ['详细地址', '南城路1号']]) await page.fill(field, text)
  for (const tap of ['省', '广东省', '市', '东莞市', '区', '东莞市', '提交']) await page.tap(tap)
  // The city is offered as its own district, so id 11 goes out twice. The one-element array also
  // demands exactly one claim.
  expect(sentTo(shop, '/api/blind_box/claim')).toMatchObject([{ province: 1, city: 11, district: 11 }])
})
