/*
 * Runs the subsidy area against a demo shop with a set clock, since the countdown, the start hour
 * and the change of day all depend on the time. The tests that need a certain hour set it before
 * they open the page. They then compare tabs, rows and toasts with the requests that the shop
 * received.
 */
import { describe, expect, it, vi } from 'vitest'
import { HOUR } from '#demo/core/clock'
import showcases from '#demo/features/showcases'
import examples from '#demo/features/showcases/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

const REMIND = '/api/v2/officialSubsidySendMessage'
const tabs = () => [...page.element().querySelectorAll('[role=tab]')].map(tab => tab.textContent)
const rows = () => page.element().querySelectorAll('.goods-row').length
/**
 * The offset is fixed, so the tests don't depend on the time zone of the machine.
 */
const at = (time: string) => vi.setSystemTime(`2026-06-01T${time}+08:00`)

describe('the subsidy area', () => {
  it('opens the specification from the row and only the goods from the bar, also when it is gone', async () => {
    at('09:00')
    const { shop } = await openExample(examples.subsidy)
    // At 09:00 there are 15 hours left until midnight, shown as 14:59:59.
    expect(tabs()).toEqual(['热门推荐精彩福利抢不停', '今日热抢仅剩14:59:59', '明日预告9:00开抢'])
    expect(page.text()).toContain('每天9点 ● 官方补贴 ● 限时抢购')
    const { id, variants } = shop.seeds.goods.officialSubsidy
    await page.tapElement('.goods-row')
    expect(page.query()).toEqual({ goods_id: String(id), spec_sku: variants[0].key })
    await page.back()
    await page.tapElement('.bar.out')
    expect(Object.keys(page.query())).toEqual(['goods_id'])
  })

  it('takes one reminder for a goods, for today\'s rush in the preview and for tomorrow\'s', async () => {
    at('09:00')
    const { shop } = await openExample(examples['subsidy-preview'])
    const wanting = () => Number(page.text().match(/(\d+)人想要/)![1])
    const before = wanting()
    await page.tapElement('.bar.remind')
    expect([page.toast(), wanting()]).toEqual(['预约成功', before + 1])
    await page.tapElement('.bar.remind')
    expect(page.toast()).toBe('您已预约过此商品')
    await page.tap('明日预告')
    await page.tap('提醒我>')
    // The second tap on today's goods sent nothing, so there are just two requests: one with
    // today's item and one with tomorrow's, whose id is one higher.
    const [today, tomorrow] = sentTo(shop, REMIND).map(params => params.official_item_id)
    expect([sentTo(shop, REMIND).length, tomorrow]).toEqual([2, Number(today) + 1])
  })

  it('is closed before the start hour without a preview', async () => {
    at('09:00')
    // The start is set an hour ahead. The whole text is compared, so no tab or row may be left
    // beside the notice.
    await openExample(examples.subsidy, { shop: shop => Object.assign(shop.use(showcases).subsidy, { startsIn: HOUR, hasPreview: false }) })
    expect(page.text()).toBe('官方补贴暂无活动')
  })

  it('keeps its tabs and rows when a later page fails, and drops only a refused forecast', async () => {
    const { shop } = await openExample(examples.subsidy, { shop: shop => shop.fail('/api/v2/tomorrowForecast', { reply: { msg: '明日暂无活动' } }) })
    // Set only after opening, so that it hits the second page. The first ten rows stay, the
    // refused forecast costs one of three tabs, and the retry brings row 11.
    shop.fail('/api/v2/todayHotRush', { reply: { msg: '系统繁忙' } })
    await page.reachBottom()
    expect([tabs().length, rows()]).toEqual([2, 10])
    await page.tap('点击重试')
    expect(rows()).toBe(11)
  })

  it('loads anew once, after midnight', async () => {
    at('23:59')
    const { shop } = await openExample(examples.subsidy)
    const loads = () => sentTo(shop, '/api/v2/todayHotRush').length
    // This is the last second of the day, still with one load. Two more seconds pass midnight and
    // load both lists again; the next ten add no third load, and at about 00:00:11 the countdown
    // shows 23:59:4x.
    await page.wait(59_000)
    expect([tabs()[1], loads()]).toEqual(['今日热抢仅剩00:00:00', 1])
    await page.wait(2000)
    await page.wait(10_000)
    expect([loads(), sentTo(shop, '/api/v2/tomorrowForecast').length]).toEqual([2, 2])
    expect(tabs()[1]).toMatch(/仅剩23:59:4\d/)
  })

  it('hands its rules to the rules page', async () => {
    const { storage } = await openExample(examples.subsidy)
    await page.tap('规则')
    // The rules are on the page but no longer in storage: the key only carries them across and is
    // gone afterwards.
    expect([page.has('补贴说明'), storage.get('subsidycontent')]).toEqual([true, undefined])
  })
})
