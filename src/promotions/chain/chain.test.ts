/*
 * Tests group chains from both sides: a leader creates one and sees its orders, and a friend buys
 * through the shared link. Most cases run the pages against the demo shop and look at the text
 * shown and the requests sent; the name check, the poster and the profit mark are called directly.
 * Several cases make a request fail or hold it back, to show that nothing picked is lost and
 * nothing is sent twice.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { copiedRoute, openAs, submitAndPay } from '@/testing/buying'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import type { RelayGroupEvent, RelayOrderRow } from './api'
import { chainProblem, profitState } from './chain'
import { chainPoster } from './poster'

const CREATE = '/api/relay_group_event/create'
const SHOW_CART = '/api/v2/ShowCart'
const toggleGoods = (index: number) => page.tapElement('.choice', index)
/**
 * Number of pieces and total run together: "2￥113.9" is two pieces for 113.9 yuan.
 */
const footer = () => page.element().querySelector('.cart-button')!.textContent

describe('a new chain', () => {
  async function fillForm() {
    await page.fill('请输入活动名称', '端午接龙')
    await page.fill('请输入活动简介', '粽子配好茶')
    // The start is confirmed as the picker proposes it, which is the current time; the end differs
    // from it only in the year. The expected times of the request follow from this.
    await page.tap('请选择开始时间')
    await page.tap('确定')
    await page.tap('请选择结束时间')
    await page.tap('2027年')
    await page.tap('确定')
  }

  it('gets up to five goods from the picker, and is listed on return', async () => {
    // Fixes the clock before the app opens, because the form's times are taken from it.
    vi.setSystemTime('2026-06-01T10:00+08:00')
    const { shop } = await openExample(examples.chains)
    await page.tap('创建接龙')
    await fillForm()
    await page.tap('添加商品(0/5)')
    // Six taps on different goods: five are accepted and the sixth only brings the message about
    // the limit.
    for (const index of [0, 1, 2, 3, 4, 5]) await toggleGoods(index)
    expect(page.toast()).toBe('最多选择5个商品')
    await page.tap('确定')

    await page.tap('添加商品(5/5)')
    await page.fill('请输入关键词搜索', '保湿面霜')
    // Gives the search time to run before its first row is read.
    await page.wait(500)
    // Goods picked earlier must still be ticked when they turn up in a search. The next tap
    // therefore removes them, and five become four.
    expect(page.element().querySelector('[role=checkbox]')!.getAttribute('aria-checked')).toBe('true')
    await toggleGoods(0)
    await page.tap('确定')
    expect(page.text()).toContain('添加商品(4/5)')

    await page.tap('创建活动')
    await page.wait(0)
    // Prices were requested once after each visit to the picker, so the second request, at index
    // 1, holds the four goods that remained. The chain must be created with the same ids in the
    // same order.
    expect(sentTo(shop, CREATE)).toEqual([{ name: '端午接龙', title: '粽子配好茶', start_at: '2026-06-01 10:00:00', end_at: '2027-06-01 10:00:00', goods_ids: sentTo(shop, '/api/relay_group_event/price_range')[1].good_ids }])
    expect(page.text()).toMatch(/^群接龙 ?端午接龙/)
  })

  it('counts the visitors who came while its list was covered', async () => {
    const { shop } = await openExample(examples.chains)
    await page.tap('创建接龙')
    // Changed while the creation page covers the list, so the new number can only appear if the
    // list loads again on return.
    shop.use(promotions).chains.running.views = 4321
    await page.back()
    expect(page.text()).toContain('4321')
  })

  it('keeps the picked goods when pricing fails, and is not created twice when the reply is lost', async () => {
    // The lost request is the one for the prices of goods already picked; after the retry the form
    // can be sent without picking them again.
    const { shop } = await openExample(examples['new-chain'], { shop: shop => shop.fail('/api/relay_group_event/price_range', { lost: true }) })
    await page.tap('加载失败，点击重试')
    await fillForm()
    shop.fail(CREATE, { replyLost: true })
    // The first tap reaches the shop without its reply arriving. The second must not send another
    // request, so one is counted after both.
    for (const _ of [1, 2]) {
      await page.tap('创建活动')
      await page.tap('我知道了')
    }
    expect(sentTo(shop, CREATE)).toHaveLength(1)
  })

  // Fifty characters pass the length check, and the next problem, the missing start time, is
  // reported; the fifty-first makes the name itself the problem.
  it.for([[50, '请选择开始时间'], [51, '活动名称不可超过50个字']] as const)('checks a name of %s characters', ([length, problem]) => {
    expect(chainProblem({ name: '名'.repeat(length), title: '', start_at: '', end_at: '', goods_ids: [] })).toBe(problem)
  })
})

describe('a chain', () => {
  // Pass a specification only for goods whose popup asks for one.
  async function addToCart(index: number, specification?: string) {
    await page.tapElement('.goods-row', index)
    if (specification) await page.tap(specification)
    await page.tap('加入购物车')
    await page.wait(300)
  }

  it('is shared, bought from by a friend, and shows the leader buyer and profit', async () => {
    const { shop, storage } = await openExample(examples['chain-orders'])
    const { leader, chains: { running } } = shop.use(promotions)
    const leaderRoute = `${page.path()}?id=${running.id}`
    await page.tapElement('.bar .share')
    const link = await copiedRoute()

    await openAs(shop, undefined, link)
    await page.tapElement('.goods-row')
    // Without a login the cart is not even requested; the question comes first.
    expect([page.dialog(), sentTo(shop, SHOW_CART)]).toEqual(['购买之前需要登录', []])
    await page.tap('取消')

    await openAs(shop, shop.people.lin, link)
    await addToCart(0, '单件装')
    await addToCart(3)
    expect(footer()).toBe('2￥113.9')
    await page.tap('接龙购买')
    // Unticks one of the two goods, so the total falls from 113.90 to 88.00 and only the goods at
    // index 3 go on to checkout.
    await page.tapElement('[type=checkbox]', 1)
    expect(page.text().replace(/^.*金额明细/, '')).toMatch(/已选1件.*商品总价￥88.00.*共减减￥0.00/)
    // Keeps the first order request open so that the second tap arrives before its reply.
    const release = stallRequest('/api/v2/generateOrder')
    await page.tap('立即下单')
    await page.tap('立即下单')
    await release()
    expect(sentTo(shop, '/api/v2/generateOrder').filter(sent => !('address_id' in sent))).toHaveLength(2)
    expect(storage.get('buyGoodsCart')).toMatchObject([{ goods_id: running.goods[3].id, num: 1 }])
    await submitAndPay(shop)

    // The same address shows the orders to the leader only. The profit of 7.04 is 8 percent of the
    // 88.00 paid, and is marked as not yet credited.
    await openAs(shop, shop.people.lin, leaderRoute)
    expect(page.text()).toContain('只有团长可以查看接龙订单')
    await openAs(shop, leader, leaderRoute)
    expect(page.text()).toMatch(/林小满.*¥ 88.00 ?13800138000 ?\+ 7.04\(未入账\).*13人参与/)
  })

  it('requests neither goods nor cart before it starts', async () => {
    const { shop } = await openExample(examples['chain-upcoming'])
    // Neither list may be requested, so the footer stays at zero, and ordering just asks to choose
    // goods.
    expect([sentTo(shop, '/api/relay_group_event/good_list'), sentTo(shop, SHOW_CART), footer()]).toEqual([[], [], '0￥0.00'])
    await page.tap('接龙购买')
    await page.tap('立即下单')
    expect(page.toast()).toBe('请选择商品')
  })

  it('loads a failed cart again in place of showing it as empty', async () => {
    const { shop } = await openExample(examples.chain)
    // Set before the page is opened again, so that the cart's first request is the one that gets
    // lost.
    shop.fail(SHOW_CART, { lost: true })
    await openAs(shop, shop.people.lin, `${examples.chain.route}?id=${shop.use(promotions).chains.running.id}&isShare=1`)
    await page.tap('接龙购买')
    // The amounts must not open over a cart that has not been loaded.
    expect([footer(), page.text().includes('金额明细')]).toEqual(['0￥0.00', false])
  })

  it('can not be shared once it has ended', async () => {
    await openExample(examples['chain-ended'])
    expect(page.element().querySelector('[aria-label^=分享]')).toBeNull()
  })

  it('says so when there is no code for its poster', async () => {
    const { shop } = await openExample(examples['chain-orders'])
    // Only the request for the code fails; the page has to answer with its own message and not the
    // shop's.
    shop.fail('/index/createExtensionCode', { reply: { msg: '系统繁忙' } })
    await page.tap('分享海报')
    expect(page.toast()).toBe('海报生成失败')
  })

  it('writes its start time on the poster without leading zeros', () => {
    // start_at is in seconds, hence the division. 09:05 in China is written as 9:5, and the month
    // and day lose their zeros too.
    const { items } = chainPoster({ start_at: Date.parse('2026-03-03T09:05+08:00') / 1000 } as RelayGroupEvent, '')
    expect(items[1]).toMatchObject({ text: '开始时间: 3月3日 9:5' })
  })

  // After-sales states win over the credit: status 3 alone gives no mark, but with 12 it reads as
  // refunded and with 11 as in after-sales.
  it.for([[3, 12, '(已退款)'], [3, 11, '(售后中)'], [1, 0, '(未入账)'], [3, 0, '']] as const)('marks a profit with status %s and %s', ([status, _status, text]) => {
    expect(profitState({ status, _status } as RelayOrderRow)).toBe(text)
  })
})
