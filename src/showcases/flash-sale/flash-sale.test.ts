/*
 * Checks the flash sale twice: first the pure helpers that turn a slot into a tab and a countdown,
 * then the whole page against the demo shop. The page tests tap by visible text and read the panel
 * that is shown. Several hold a reply back with `stallRequest` and release it later, to fix the
 * order in which taps and replies arrive.
 */
import { describe, expect, it, vi } from 'vitest'
import showcases from '#demo/features/showcases'
import examples from '#demo/features/showcases/examples'
import { navigateTo } from '@/kit/stack'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import type { Slot } from './api'
import { countdownOf, firstShown, tabOf } from './slots'

const example = examples['flash-sale']
/**
 * The panels of other slots can stay in the document with `display: none`, so a search of the
 * whole page would mix their rows and countdowns with those of the chosen slot.
 */
const pane = () => [...page.element().querySelectorAll<HTMLElement>('[role=tabpanel]')].find(pane => pane.style.display !== 'none')!
const timeLeft = () => pane().querySelector('.time-left')?.textContent!.trim()

describe('a slot', () => {
  const slot = (status: Slot['status']): Slot => ({ id: 1, status, flash_sale_start: 5000, flash_sale_start_num: 9, flash_sale_start_date: '明天' })

  it.for([
    [3, { label: '热卖中', note: '不能错过' }, undefined],
    [1, { label: '9:00', note: '抢购中' }, { text: '本场结束', end: 9_000_000 }],
    [0, { label: '9:00', note: '明天' }, { text: '开始', end: 5_000_000 }],
    [undefined, { label: '', note: '' }, { text: '' }],
  ] as const)('in status %s has its tab and its countdown', ([status, tab, countdown]) => {
    // The slot starts at second 5000 and the next at 9000. A running slot therefore ends at 9000 *
    // 1000 ms, the start of the next, while a coming one counts down to its own 5000 * 1000 ms.
    expect([tabOf(slot(status)), countdownOf(slot(status), { ...slot(0), flash_sale_start: 9000 })]).toEqual([tab, countdown])
  })

  it('runs to the end of the day if it is the last, and the last running one is shown first', () => {
    vi.setSystemTime('2026-06-01T23:00+08:00')
    // One hour before midnight is 3600 seconds, but the day ends just short of midnight, so
    // rounding down gives 3599.
    expect(Math.floor((countdownOf(slot(1), undefined)!.end! - Date.now()) / 1000)).toBe(3599)
    // Of the two running slots at 1 and 2 the later wins. With none running the search gives -1,
    // which is raised to 0, the first tab.
    expect([firstShown([slot(3), slot(1), slot(1), slot(0)]), firstShown([slot(0), slot(0)])]).toEqual([2, 0])
  })
})

describe('the flash-sale page', () => {
  it('counts down for the slot that is chosen, and has six tabs at most', async () => {
    await openExample(example)
    expect(page.element().querySelectorAll('[role=tab]')).toHaveLength(6)
    await page.wait(1000)
    expect(timeLeft()).toBe('离本场结束00天01:59:59')
    await page.tap('16:00')
    expect(timeLeft()).toBe('离开始00天05:59:59')
    await page.tap('热卖中')
    expect(timeLeft()).toBeUndefined()
  })

  it('gives a late page to the slot that requested it, and the next one when a slot is chosen again', async () => {
    await openExample(example)
    // The goods of 12:00 are held back until the hot slot is on show, so their reply arrives under
    // the wrong tab.
    const release = stallRequest('/flashSaleGoodsList')
    await page.tap('12:00')
    await page.tap('热卖中')
    await release()
    expect(pane().querySelectorAll('.goods-row')).toHaveLength(4)
    await page.tap('12:00')
    // The late page was kept for 12:00. Choosing that slot again adds the next page to it, which
    // makes 11 rows and reaches the end.
    expect([pane().querySelectorAll('.goods-row').length, pane().textContent]).toEqual([11, expect.stringContaining('已加载完毕')])
  })

  it('sets a reminder once for two taps, and cancels it', async () => {
    const { shop } = await openExample(example)
    await page.tap('12:00')
    const tapFirst = () => page.tapElement('.actions .app-button')
    // While the reply is held back, the second tap falls into the time of the first request.
    // Without the delay it would be a tap on the finished reminder and cancel it.
    const release = stallRequest('/flashSaleAppointment')
    await tapFirst()
    await tapFirst()
    await release()
    expect([page.has('取消提醒'), sentTo(shop, '/api/v2/flashSaleAppointment').length, page.path()]).toEqual([true, 1, example.route])

    // The failure applies to one request: the first tap shows the shop's message and keeps the
    // reminder, the second one cancels it.
    shop.fail('/api/v2/cancelFlashSaleAppointment', { reply: { msg: '系统繁忙' } })
    await tapFirst()
    expect([page.toast(), page.has('取消提醒')]).toEqual(['系统繁忙', true])
    await tapFirst()
    expect([page.toast(), page.has('取消提醒')]).toEqual(['已取消提醒', false])
  })

  it('opens the goods of a banner', async () => {
    await openExample(example)
    await page.tap('第1张，共2张')
    expect([page.path(), page.element().querySelectorAll('.goods-row').length]).toEqual(['/pages_cart/flashPages/swiperInfo', 10])
  })

  it('prompts a guest again after a visit to the sign-in page', async () => {
    await openExample(example, { as: undefined })
    await page.tap('12:00')
    await page.tapElement('.actions .app-button')
    await page.wait(400)
    await page.tap('登录')
    await page.back()
    // The shopper comes back still a guest, so the button must not be left waiting for the first
    // dialog's outcome.
    await page.tapElement('.actions .app-button')
    expect(page.dialog()).toBe('预约之前需要登录')
  })

  it('says nothing when the shopper has left before the reply', async () => {
    // Another page is opened first, so that going back has somewhere to go. The sale is closed, so
    // the reply would cause a toast if the page were still open.
    await openExample(examples['half-price'], { shop: (shop) => { shop.use(showcases).flashSale.isOpen = false } })
    const release = stallRequest('/flashSaleGroupId')
    navigateTo(example.route)
    await page.settle()
    await page.back()
    await page.wait(1000)
    await release()
    expect(page.toast()).toBeUndefined()
  })

  it('leaves when no sale is on, but stays after a lost connection', async () => {
    await openApp(example.route, { shop: (shop) => { shop.use(showcases).flashSale.isOpen = false } })
    expect(page.toast()).toBe('当前活动未开启')
    await page.wait(500)
    expect(page.path()).toBe('/pages/index/index')

    // A lost connection doesn't tell whether a sale is on, so the page stays and offers to load
    // again. The second attempt gets through.
    await openApp(example.route, { shop: shop => shop.fail('/api/v2/flashSaleGroupId', { lost: true }) })
    await page.wait(500)
    await page.tap('重新加载')
    expect(page.text()).toContain('抢购中')
  })
})
