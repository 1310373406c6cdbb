/*
 * Covers the weekly sign-in in the mall and the monthly one with its calendar, mostly by tapping
 * through pages of a demo shop. Several cases move the clock or hold back replies, since both
 * sign-ins depend on the current day. The wording of rewards and the marks of the days are also
 * checked by calling their functions directly.
 */
import { describe, expect, it, vi } from 'vitest'
import points from '#demo/features/points'
import examples from '#demo/features/points/examples'
import { parse } from '@/shell/schema'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { SignReward, weeklySignInfo } from './api'
import { dayCells, monthAt } from './calendar'
import { rewardText, weeklyToast } from './rewards'

/**
 * The labels hold the day and its mark in one text, such as '1日已签', so a single comparison covers
 * both.
 */
const labels = (selector: string) => [...page.element().querySelectorAll(selector)].map(cell => cell.getAttribute('aria-label'))

describe('the weekly sign-in', () => {
  it('earns points once a day', async () => {
    const { shop } = await openExample(examples.mall)
    const before = shop.use(points).member.points
    await page.tap('立即签到')
    expect(page.toast()).toBe('签到成功,获得积分:20额外积分:5')
    // The 25 points are the 20 for the sign-in and the 5 of the extra gift, which the toast names
    // one after the other.
    expect(page.text()).toMatch(new RegExp(`我的积分:${before + 25}.*累计签到:12次 ?已签到`))
    expect(page.isDisabled('已签到')).toBe(true)
  })

  it('starts the next day on an open page', async () => {
    await openExample(examples.mall)
    await page.tap('立即签到')
    // Moves the clock by a full day. The second that follows gives the open page time to notice
    // the new date without being loaded again.
    vi.setSystemTime(Date.now() + 86_400_000)
    await page.wait(1000)
    await page.tap('立即签到')
    expect(page.text()).toContain('累计签到:13次')
  })

  // The seven days start over: after 6, 7 and 15 sign-ins the next is number 7, 8 or 16, which
  // falls on day 7, 1 or 2.
  it.each([[6, 7], [7, 1], [15, 2]])('after %i sign-ins marks day %i', async (totalDays, day) => {
    // The list marks no day as signed, so the marked place can only follow from `totalDays`.
    await openExample(examples.mall, { shop: shop => shop.override(weeklySignInfo, () => ({ totalDays, list: Array.from({ length: 7 }, () => ({ is_sign: 0 })) })) })
    await page.tap('立即签到')
    expect(labels('li.signed')).toEqual([`第${day}天已签`])
  })

  it('asks a guest to sign in at every tap', async () => {
    await openExample(examples['mall-guest'])
    // Declining must not silence the question: the second tap has to ask again before the login
    // leads to the user tab.
    for (const answer of ['取消', '登录']) {
      await page.tap('立即签到')
      expect(page.dialog()).toBe('签到之前需要登录')
      await page.wait(400)
      await page.tap(answer)
    }
    expect(page.path()).toBe('/pages/user/user')
  })

  // A balance of 0 is a gift and wins over the coupon, while null counts as absent and lets the
  // coupon through. A missing gift adds no text.
  it.each([
    [{ balance: 0, coupon: { money: 5 } }, '余额:0'],
    [{ balance: null, coupon: { money: 5 } }, '优惠券:5'],
    [{ redPacket: { money: '1.50' } }, '红包:1.50'],
    [undefined, ''],
  ])('names the gift %j', (mysterious_gift, text) => {
    expect(weeklyToast('好', parse(SignReward, { addIntegral: 3, mysterious_gift }))).toBe(`好,获得积分:3${text}`)
  })
})

it.each([
  ['mall', '/api/v2/sign', /我的积分:19762.*累计签到:12次 ?已签到/],
  ['monthly-sign-in', '/api/v2/siogn/signIn', /已签到获得10积分/],
] as const)('%s shows a sign-in whose reply was lost', async (name, path, expected) => {
  // The shop records the sign-in though its reply is lost, so the page must end up as signed
  // rather than offer it again.
  await openExample(examples[name], { shop: shop => shop.fail(path, { replyLost: true }) })
  await page.tap('立即签到')
  expect(page.text()).toMatch(expected)
})

describe('the monthly sign-in', () => {
  const DAYS = '/api/v2/siogn/getDateList'

  it('earns points and marks today, even while another month is shown', async () => {
    const { shop } = await openExample(examples['monthly-sign-in'])
    const before = shop.use(points).member.points
    await page.tap('上个月')
    await page.tap('立即签到')
    expect([page.toast(), shop.use(points).member.points]).toEqual(['签到成功,获得奖励积分10', before + 10])
    await page.tap('下个月')
    // Today's mark can be seen only after switching back, as the sign-in was made while the
    // previous month was shown.
    expect([labels('.today.signed'), page.has('已签到获得10积分')]).toEqual([['1日已签'], true])
    await page.tap('活动规则')
    expect(page.text()).toContain('不能补签')
  })

  it('starts the next day', async () => {
    await openExample(examples['monthly-sign-in'])
    await page.tap('立即签到')
    vi.setSystemTime(Date.now() + 86_400_000)
    await page.wait(1000)
    expect(labels('li.today')).toEqual(['2日'])
    await page.tap('立即签到')
    expect(labels('.signed').slice(-2)).toEqual(['1日已签', '2日已签'])
  })

  it('requests only the last of quick switches, and never shows another month\'s marks', async () => {
    const { shop } = await openExample(examples['monthly-sign-in'])
    const release = stallRequest(DAYS)
    await page.tap('上个月')
    await page.wait(200)
    await page.tap('下个月')
    await page.tap('下个月')
    await release()
    // The stalled reply for May arrives when July is already chosen, so its marks must be dropped.
    // July is also as far ahead as the calendar goes.
    expect([labels('li.signed, li.gift, li.missed'), page.isDisabled('下个月')]).toEqual([[], true])
    await page.wait(200)
    // June comes from opening the page, and May was sent before the next switch. The two quick
    // taps pass over June again and request July alone.
    expect(sentTo(shop, DAYS).map(({ month }) => month)).toEqual(['2026-6', '2026-5', '2026-7'])
    expect(labels('li.gift')).toEqual(['8日有礼', '18日有礼', '28日有礼'])
  })

  it('leaves when the campaign is refused, and draws no logo that is not a web address', async () => {
    await openApp('/pages_cart/monthSign/monthSign?component_id=999&logo=data:image/png,x', { as: 'lin' })
    expect([page.toast(), page.element().querySelector('img')]).toEqual(['签到活动不存在或已结束', null])
    await page.wait(500)
    expect(page.path()).toBe('/pages/index/index')
  })

  it('marks days by their month and place', () => {
    const today = '2026-01-03'
    // The same records are read as a past, the current and a future month. Day 1 is signed and has
    // a gift: it is 'missed' in the past, 'signed' now and 'gift' in the future. Day 5 has no
    // record and stays unmarked.
    const records = [{ is_sign: 1, other_gift: 1 }, { is_sign: 0, other_gift: 1 }, { is_sign: 0, other_gift: 1 }, { is_sign: 1, other_gift: 0 }] as const
    const marks = (offset: number) => dayCells(today, offset, [...records]).slice(0, 5).map(({ mark, isToday }) => `${mark ?? '-'}${isToday ? '!' : ''}`).join(' ')
    expect([-1, 0, 1].map(marks)).toEqual(['missed missed missed signed -', 'signed missed gift! signed -', 'gift gift gift signed -'])
    expect(monthAt(today, -1)).toEqual({ year: 2025, month: 12 })
  })

  // A coupon gets its unit only once signed, an amount of 0 is dropped from the signed text, and
  // the unknown kind 2 is a bare number in both.
  it.each([[3, 5, '5', '获得5优惠券'], [1, 0, '0元现金', '获得元现金'], [2, 7, '7', '7']])('words a reward of kind %i and amount %i', (sign_type, sign_num, before, after) => {
    expect([false, true].map(isSigned => rewardText({ sign_type, sign_num }, isSigned))).toEqual([before, after])
  })
})
