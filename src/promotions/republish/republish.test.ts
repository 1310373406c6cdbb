/*
 * Tests republishing goods on the external platform, from binding an account by QR code to the
 * orders of the new group. The first test walks the whole path through the pages. The others take
 * up the binding's states and polling, then the form's dates and checks. They run from a set date,
 * and many waits match the delays and intervals of `useBinding`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { FIRST_ORDER_TIME } from '#demo/features/promotions/republishing'
import type { Demo } from '#demo/index'
import { navigateTo } from '@/kit/stack'
import { parse } from '@/shell/schema'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { kttAuthStatus } from './api'
import { groupProblem, periodOf } from './group-form'

const STATUS = '/api/ktt/is_auth_on_ktt'
const CREATE = '/api/ktt/group_create'
const GOODS = examples['republish-goods'].route
const BINDING = examples['republish-binding'].route
const startFirstGroup = () => page.tapElement('.goods-row .actions button')

// The default period and the date picker start from today, so the expected dates below hold only
// with this clock.
beforeEach(() => { vi.setSystemTime('2026-06-01T10:00+08:00') })

/** Scans the code on screen and confirms on the platform's page. */
async function authorize(shop: Demo) {
  // The picture's address carries the code's content in its `text` parameter. A relative `src`
  // needs the page's address as its base.
  const picture = new URL(page.element().querySelector<HTMLImageElement>('[alt=授权二维码]')!.src, location.href)
  // The confirmation is appended with `&`, so the content must already have a query string.
  return (await shop.request(new Request(`${picture.searchParams.get('text')}&confirmed=1`), '/demo')).text()
}

it('binds an account by QR code, republishes a goods with its mark-up, and lists the group and its orders', async () => {
  const { shop } = await openExample(examples['republish-goods'], { as: 'lin' })
  await startFirstGroup()
  expect(page.toast()).toBe('未授权，请先授权')
  await page.wait(800)
  expect(await authorize(shop)).toContain('#/pages_microPage/ktt/Authorization')
  // One polling interval: the next poll finds the account bound.
  await page.wait(5000)
  expect(page.toast()).toBe('授权成功')
  await page.wait(1000)

  await startFirstGroup()
  await page.fill('活动标题:', '面膜团')
  await page.tap('确定')
  await page.tap('立即开团')
  // No mark-up has been entered yet, so the form refuses to submit.
  expect(page.toast()).toBe('请检查加价金额')
  await page.fill('请输入加价金额', '1.1')
  await page.tap('确定')
  // A typed `0` is text and passes as an amount, whereas a computed mark-up of 0 is refused.
  await page.fill('规格:2盒装的加价金额', '0')
  // The uniform mark-up counts per unit: one unit goes from 99 to 100.1, three units from 259 to
  // 262.3. The typed 0 replaces the computed value for two units, which stay at 179.
  expect(page.text()).toMatch(/99.00 ?100.1.*179.00 ?179.*259.00 ?262.3/)
  await page.tap('立即开团')
  const { mask } = shop.seeds.goods
  const add_price = Object.fromEntries(mask.variants.map((variant, i) => [variant.key, [1.1, 0, 3.3][i]]))
  // No dates were chosen, so the default applies: 90 days after 1 June is 30 August.
  expect(sentTo(shop, CREATE)).toEqual([{ event_id: '1', ...periodOf({ startTime: '2026-06-01', endTime: '2026-08-30' }), is_save_preview: 0, isv_no: '', title: '面膜团', goods_list: { [mask.id]: { add_price } } }])

  await page.wait(FIRST_ORDER_TIME * 1000)
  await page.tap('开团记录')
  expect(page.text()).toMatch(/进行中.*¥100.10 - ¥262.30/)
  await page.tap('参团记录')
  expect(page.text()).toMatch(/樱花水光面膜.*100.10.*\+ 1.10/)
})

describe('the binding', () => {
  // A bare 1 means bound, but a record with `data` 1 also needs `is_ktt_accredit`. Codes may come
  // as text, and null becomes 0, which is unknown.
  it.for([
    [1, 'bound'],
    ['-1', 'unbound'],
    [-2, 'expired'],
    [null, 'unknown'],
    [{ data: '1', is_ktt_accredit: 1 }, 'bound'],
    [{ data: 1, is_ktt_accredit: 0 }, 'declined'],
    [{ data: 0, is_ktt_accredit: 1 }, 'unbound'],
  ] as const)('reads %o as %s', ([sent, status]) => {
    expect(parse(kttAuthStatus.reply, sent)).toBe(status)
  })

  it('is requested again when it has expired', async () => {
    await openExample(examples['republish-goods'], { as: shop => shop.use(promotions).regular })
    await startFirstGroup()
    expect(page.toast()).toBe('授权已过期，请重新授权')
  })

  it('polls for the 60 s that a code lives, and again for a new code', async () => {
    const { shop } = await openExample(examples['republish-binding'])
    const state = () => [page.text().match(/(\d+)秒/)![1], sentTo(shop, STATUS).length]
    expect(state()).toEqual(['60', 1])
    for (let second = 0; second < 59; second++) await page.wait(1000)
    // A code lives 60.5 s, so 1.5 s are left after 59 s, shown as `01`. One poll at once and one
    // every 5 s up to 55 s make 12.
    expect(state()).toEqual(['01', 12])
    await page.wait(20_000)
    // At 60 s only half a second is left, too little for `pollWhileValid` to send a thirteenth
    // request.
    expect(state()).toEqual(['00', 12])
    await page.tap('刷新二维码')
    expect(state()).toEqual(['60', 13])
  })

  it('stops polling after a refusal, but not after a lost connection', async () => {
    // The faults are used up in order: the first poll loses its connection and polling goes on,
    // the second, 5 s later, is refused and ends it.
    const { shop } = await openExample(examples['republish-binding'], { shop: shop => shop.fail(STATUS, { lost: true }, { reply: { msg: '平台繁忙' } }) })
    await page.wait(5000)
    expect(page.toast()).toBe('平台繁忙')
    await page.wait(10_000)
    // The two failed polls are not in this record, so a third one would be its first entry.
    expect(sentTo(shop, STATUS)).toEqual([])
  })

  it('ignores a reply that comes after the page was left', async () => {
    const { shop } = await openExample(examples['republish-goods'])
    // Holds back the first poll's reply until the page is gone. It must then neither show a toast
    // nor keep the interval running.
    const release = stallRequest(STATUS)
    navigateTo(BINDING)
    await page.settle()
    await page.back()
    await release()
    expect(page.toast()).toBeUndefined()
    await page.wait(10_000)
    expect([page.path(), sentTo(shop, STATUS).length]).toEqual([GOODS, 1])
  })
})

describe('the form', () => {
  it('swaps an end that is before the start', async () => {
    await openExample(examples['republish-form'])
    await page.tap('开始时间')
    await page.tap('确定')
    await page.wait(500)
    await page.tap('结束时间')
    // The start was confirmed as 1 June, so choosing May puts the end at 1 May, and the two change
    // places.
    await page.tap('05月')
    await page.tap('确定')
    expect(page.text()).toContain('2026-05-01 至 2026-06-01')
  })

  // Both dates count in full, so a period within one day still lasts 86,400 seconds less one.
  it.each([
    ['2026-06-05', '2026-06-05', '2026-06-05T00:00:00+08:00', '2026-06-05T23:59:59+08:00'],
    ['', '', '2026-06-01T00:00:00+08:00', '2026-08-30T23:59:59+08:00'],
  ])('from "%s" to "%s" runs from %s to %s', (startTime, endTime, ...period) => {
    expect(Object.values(periodOf({ startTime, endTime }))).toEqual(period.map(time => Date.parse(time) / 1000))
  })

  // One date without the other is refused. Typed mark-ups must be plain amounts, so an empty text
  // and a negative one both fail.
  it.for([
    [{ title: ' ' }, '请输入活动标题'],
    [{ endTime: '2026-06-05' }, '请检查时间设置'],
    [{ markUps: { a: '' } }, '请检查加价金额'],
    [{ markUps: { a: '-5' } }, '请检查加价金额'],
  ] as const)('refuses %o', ([fields, problem]) => {
    expect(groupProblem({ title: '团', startTime: '', endTime: '', markUps: {}, ...fields })).toBe(problem)
  })
})

it('names each group\'s own state', async () => {
  await openExample(examples['republished-groups'])
  expect([...page.element().querySelectorAll('.record-card header b')].slice(0, 3).map(state => state.textContent)).toEqual(['进行中', '未开始', '已结束'])
})
