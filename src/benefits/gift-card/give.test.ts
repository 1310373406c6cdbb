/*
 * Follows a gift card from the buyer's list, through the shared link, to the receiver who opens
 * and claims it. Most tests open an example page in the demo shop, override or fail single
 * requests, and then compare the screen with the shop's own records. The checks of `claimProblem`
 * need no page and call it directly. Sharing is replaced by a stub that succeeds, so a card counts
 * as sent without any real share dialog.
 */
import { describe, expect, it, vi } from 'vitest'
import { apiClient } from '#demo/api-client'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import { shareLink } from '@/kit/services/share'
import { reportChange } from '@/shell/changes'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import type { GiftClaimForm } from './api'
import { claimGift, giftCardInfo, openGiftCard } from './api'
import { claimProblem } from './claim-form'

// Vitest lifts this above the imports, so the pages get the stub as well. It has to answer `ok`:
// the test below expects the card to be marked as sent after the share.
vi.mock('@/kit/services/share', () => ({ shareLink: vi.fn(async () => ({ ok: true })) }))

describe('the buyer\'s cards', () => {
  it('are shared as a link, which marks them as sent', async () => {
    const { shop } = await openExample(examples.giftCards)
    const { unsent } = shop.use(benefits).cards
    await page.tapElement('article .is-outline')
    // The `$` makes sure that nothing follows the card's id in the link.
    expect(vi.mocked(shareLink).mock.lastCall![0]).toMatchObject({ title: '送你一个礼物', url: expect.stringMatching(`#/pages/index/index\\?gift_card_id=${unsent.id}$`) })
    expect(unsent.status).toBe(1)
  })

  it('show the receiver of received cards only', async () => {
    await openExample(examples.giftCards)
    await page.tap('已送出')
    expect(page.text()).not.toMatch(/订单号|领取人/)
    await page.tapElement('[role=tab]', 2)
    expect(page.text().match(/订单号：LQ.*?领取人：沈知夏/g)).toHaveLength(4)
  })

  // The first 去支付> belongs to a card past its deadline, so `payAgain` shows a toast and stays on
  // the list. The comparison uses `Object.entries` and not the objects, so list and detail must
  // pass the same values in the same order.
  it('can be paid from the list and from the detail until their deadline', async () => {
    const { shop } = await openExample(examples.giftCards)
    const { id, until } = shop.use(benefits).cards.unpaid
    const query = Object.entries({ id: String(id), money: '239.00', expire_time: String(until), status: '-2' })
    await page.tap('去支付>')
    expect([page.toast(), page.path()]).toEqual(['该礼品卡已过期', examples.giftCards.route])
    await page.tapElement('article .app-button')
    expect(Object.entries(page.query())).toEqual(query)
    await page.tap('返回')
    await page.tapElement('article .body')
    await page.tap('去支付')
    expect(Object.entries(page.query())).toEqual(query)
  })

  // `pay_type` 9 has no label and the card is not unpaid, so the payment method stays blank.
  // Missing amounts show as 0.00, and the remark field does not exist until it is asked for.
  it('show what a sparse record has, and the remark on demand', async () => {
    await openExample(examples.giftCard, { shop: shop => shop.override(giftCardInfo, () => ({ id: 1, status: 0, pay_type: 9, goods_money: 12.5, remark: '放门口' })) })
    expect(page.text()).toMatch(/订单编号:下单时间:支付方式:配送方式: ?商品金额￥12.5运费\+￥0.00优惠券-￥0.00红包-￥0.00/)
    expect(page.element().querySelector('textarea')).toBeNull()
    await page.tap('订单备注')
    expect(page.value('备注信息')).toBe('放门口')
  })
})

describe('opening a gift', () => {
  const openWith = (surplusTimes: number | string | null) => openExample(examples.openGift, { shop: shop => shop.override(openGiftCard, () => ({ congratulations: '生日快乐', surplusTimes })) })

  // One second is waited for, so 3601 shows as 3600, which is 01:00:00. Hours are not cut into
  // days: 360,000 seconds are 100:00:00. A number sent as a string counts as well.
  it.each([[3601, '01:00:00'], ['61', '00:01:00'], [360_001, '100:00:00']])('counts %s seconds down', async (seconds, shown) => {
    await openWith(seconds)
    await page.wait(1000)
    expect(page.text()).toContain(`礼物剩余时间 ${shown}`)
  })

  // Zero, a negative number and null have expired at once. With 1 second left the gift can still
  // be opened, until the countdown reaches zero.
  it.each([[0, 0], [-5, 0], [null, 0], [1, 1000]])('with %s seconds left has expired after %i ms', async (seconds, ms) => {
    await openWith(seconds)
    expect(page.has('拆礼物')).toBe(ms > 0)
    await page.wait(ms)
    expect(page.text()).toBe('祝福送给NI礼品卡已失效返回首页')
  })

  it('takes either refusal for an expired card, but offers a retry after a lost connection', async () => {
    await openExample(examples.openGift, { shop: shop => shop.fail('/api/v2/showReceiveCard', { reply: { code: 400 } }) })
    expect(page.has('礼品卡已失效')).toBe(true)
    await openExample(examples.openGift, { shop: shop => shop.fail('/api/v2/openGiftCard', { lost: true }) })
    await page.tap('点击重试')
    expect(page.has('拆礼物')).toBe(true)
  })

  it('leaves an opened gift as it is once it has been claimed', async () => {
    const { shop } = await openExample(examples.openGift)
    await page.tap('拆礼物')
    await page.tap('关闭')
    await page.wait(300)
    // Set before the change is reported, so that a reload on the way back meets the refusal. The
    // opened gift must not turn into an expired one because of it.
    shop.fail('/api/v2/showReceiveCard', { reply: { code: 400, msg: '该礼品已被领取' } })
    reportChange()
    await page.back()
    expect([page.has('拆礼物'), page.has('礼品卡已失效')]).toEqual([true, false])
  })
})

it.each(['expiredGift', 'claimGift'] as const)('%s has a way out without a back key', async (name) => {
  await openExample(examples[name])
  await page.tap('返回首页')
  expect(page.path()).toBe('/pages/index/index')
})

describe('claiming a gift', () => {
  // Complete for a trade type that needs no identity. The name is a single space, which
  // `claimProblem` accepts because it looks for empty values only, and the empty phone number is
  // left to the server.
  const filled: GiftClaimForm = { id: 1, username: ' ', phone: '', province: 1, city: 2, district: 3, address: '路', id_card: '', id_card_front_img: '', id_card_back_img: '' }

  // Rows with two gaps fix the order of the checks: with name and address both empty, the name is
  // reported. Type 1 passes without an ID number, type 4 needs the number, type 5 both photos too.
  it.each([
    [2, { username: '', address: '' }, '请填写收货人姓名'],
    [2, { district: '', address: '' }, '请选择所在地区'],
    [2, { address: '' }, '请填写详细地址'],
    [1, {}, undefined],
    [4, {}, '请填写身份证号码'],
    [4, { id_card: '1' }, undefined],
    [5, { id_card: '1', id_card_back_img: 'b' }, '请上传身份证正面照片'],
    [5, { id_card: '1', id_card_front_img: 'f' }, '请上传身份证反面照片'],
  ] as const)('of trade type %i with %j', (trade, changes, text) => {
    expect(claimProblem({ ...filled, ...changes }, trade)).toBe(text)
  })

  it('keeps the form after a refusal, makes one order, and stores nothing', async () => {
    const { shop } = await openExample(examples.claimOverseasGift)
    const [front, back] = ['front.jpg', 'back.jpg'].map(name => new File(['x'], name, { type: 'image/jpeg' }))
    for (const [name, value] of [['收货人姓名', '陈新'], ['详细地址', '长安街1号'], ['身份证号码', '310115199205183421']]) await page.fill(name, value)
    await page.tap('所在地区')
    await page.tap('确定')
    await page.choose('身份证正面', front)
    await page.choose('身份证反面', back)
    // Takes away the back photo: the front is checked first, and the message asks for the back.
    await page.tap('删除图片1')
    await page.tap('立即领取')
    expect(page.toast()).toBe('请上传身份证反面照片')
    await page.choose('身份证反面', back)
    await page.tap('立即领取')
    expect(page.toast()).toBe('请填写正确的手机号码')

    await page.fill('手机号码', '13700137000')
    // The reply is held for 15 seconds with a second tap in between. The late answer must still
    // count as success, and the second tap must not claim again.
    const release = stallRequest('/giftCardToOrder')
    await page.tap('立即领取')
    await page.tap('立即领取')
    await page.wait(15_000)
    await release()
    expect([page.toast(), page.isDisabled('已领取'), page.has('内容可能不是最新')]).toEqual(['领取成功', true, false])
    expect(JSON.stringify(localStorage)).not.toMatch(/310115199205183421|uploads/)

    // Sends the accepted form once more as another person. The shop refuses it, so one gift cannot
    // become two orders.
    const form = shop.received.findLast(({ path }) => path.endsWith('giftCardToOrder'))!.params as unknown as GiftClaimForm
    expect((await apiClient(shop, shop.people.mei).send(claimGift, form)).msg).toBe('该礼品已被领取')
    const [{ receiver, idCard }] = shop.orders.of(shop.people.xin)
    expect([receiver.username, shop.files.at(idCard.front).name, shop.files.at(idCard.back).name]).toEqual(['陈新', front.name, back.name])
  })
})
