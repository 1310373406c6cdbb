/*
 * Runs the points claim form in a simulated shop, from opening an example to the order that the
 * shop has stored. Small helpers add addresses and pick specifications or coupons, and `due` reads
 * the price on screen. Tests lose or hold back single requests, then check that the form locks,
 * recovers or sends no second claim. Faults for the first load go into the options of
 * `openExample`, while later ones are set right before the step that they hit.
 */
import { beforeEach, expect, it } from 'vitest'
import { findRegion } from '#demo/core/regions'
import points from '#demo/features/points'
import examples from '#demo/features/points/examples'
import { simulateHost } from '#demo/host'
import type { Demo } from '#demo/index'
import { UserAddress } from '@/checkout/address/api'
import { applyCoupon, usableCoupons } from '@/checkout/submit/api'
import { navigateTo } from '@/kit/stack'
import { OrderStatus } from '@/orders/api'
import { parse } from '@/shell/schema'
import { claimInfo } from './api'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

const CLAIM = '/api/v2/buyGoodsOtherScene'
const memberOf = (shop: Demo) => shop.use(points).member
const lastOrder = (shop: Demo) => shop.orders.of(memberOf(shop))[0]
const due = () => page.element().querySelector('.payable')!.textContent

const addAddress = (shop: Demo, path: string, isDefault = false) =>
  shop.addresses.add(memberOf(shop), { username: '沈妈妈', phone: '13900001111', region: findRegion(path), street: '人民路9号', label: 2, isDefault })

async function chooseSpec(name: string) {
  await page.tapElement('.cards .chip')
  await page.tap(name)
  await page.tap('确定')
  await page.wait(400)
}
async function tickCoupon(label: string) {
  await page.tap('优惠券')
  await page.tap(label)
}

beforeEach(simulateHost)

it('claims with address, specification, identity and coupon, and pays what the form said', async () => {
  // Left behind by an unfinished checkout. It must be gone by the end, or the result page would
  // offer 再来一单 for other goods.
  const abandoned = { buyAgainGoods: { goods_id: 1005, spec_sku: '1', goods_sku: 'S', buy_num: 2 }, buyAgainGoodsId: 1005, buyAgainGoodsName: '面膜' }
  const { shop } = await openExample(examples['claim-cross-border'], { storage: abandoned, shop: shop => void addAddress(shop, '460000_460100_460105') })
  await page.tap('优惠券')
  expect(page.toast()).toBe('请先选择规格!')
  // The identity is asked for before the specification, and the preset one counts only after the
  // sheet has been shown.
  await page.tap('提交订单')
  expect(page.toast()).toBe('请选择实名认证信息！')
  await page.tap('确认')
  await page.tap('提交订单')
  expect(page.toast()).toBe('请选择规格！')

  await chooseSpec('两件装')
  expect(due()).toBe('￥184.00')
  await page.tap('南京西路')
  await page.tap('人民路9号')
  await page.wait(400)
  // The other region costs 10 more in freight, 184 + 10 = 194, and the default mark goes with the
  // default address.
  expect([page.has('默认'), due()]).toEqual([false, '￥194.00'])
  await tickCoupon('满129减20元优惠券 20元')
  await page.tap('确定')
  await page.fill('建议留言前先跟客服沟通确认', '周末送')
  // The discount comes off the sum with freight: 194 - 20 = 174.
  expect(due()).toBe('￥174.00')

  await page.tap('提交订单')
  const order = lastOrder(shop)
  const [{ id_card, id_card_front_img, id_card_back_img }] = shop.realNames.of(memberOf(shop))
  expect(order).toMatchObject({ remark: '周末送', receiver: { street: '人民路9号' }, idCard: { number: id_card, front: id_card_front_img, back: id_card_back_img } })
  expect(page.query()).toMatchObject({ order_id: String(order.id), coupon_money: '20', fromPoint: 'true', address_type: '2' })
  await page.tapElement('footer button')
  await page.wait(400)
  await page.tap('确认支付')
  // In cents: the 174.00 that the form showed.
  expect([order.payment?.amount, Boolean(order.purchase.coupon?.spent)]).toEqual([17_400, true])
  await page.wait(1000)
  expect([page.has('支付成功'), page.has('再来一单')]).toEqual([true, false])
})

it('sends a claim once, and opens the orders when nothing is left to pay', async () => {
  const { shop } = await openExample(examples['claim-gift'])
  // Holding the reply back keeps the first claim pending during the second tap.
  const release = stallRequest(CLAIM)
  await page.tap('提交订单')
  await page.tap('提交订单')
  await release()
  expect([sentTo(shop, CLAIM).length, page.path(), lastOrder(shop).status]).toEqual([1, '/pages_user/order_list/order_list', OrderStatus.toShip])
  navigateTo('/pages_cart/pointShop/submitPointGoods', { id: String(sentTo(shop, CLAIM)[0].id) })
  await page.settle()
  expect(page.text()).toContain('该福利已领取，请勿重复领取')
})

it('applies the coupon again to a new specification, and drops one that no longer fits', async () => {
  const { shop } = await openExample(examples['claim-cross-border'])
  await chooseSpec('两件装')
  await tickCoupon('满129减20元优惠券 20元')
  await page.tap('确定')
  // The new price makes the form apply the coupon again, and that request gets lost. The amount is
  // then unknown, so a retry takes the place of the submit button.
  shop.fail('/api/v2/useCoupon', { lost: true })
  await chooseSpec('单件装')
  expect([page.has('优惠加载失败'), page.has('提交订单')]).toEqual([true, false])
  await page.tap('重新加载')
  // The retry is answered with a refusal, as the price is now below 129, so the amount is shown
  // without the 20.
  expect([page.toast(), due()]).toEqual(['该优惠券不满足使用条件', '￥58.00'])
})

it('ignores the discount of a coupon that is no longer chosen, and never shows less than nothing', async () => {
  const { shop } = await openExample(examples['claim-gift'])
  shop.override(applyCoupon, () => ({ coupon_money: 15 }))
  // The reply is held until the shopper has gone back to no coupon; if it still counted, 15 would
  // come off.
  const release = stallRequest('/api/v2/useCoupon')
  await tickCoupon('5元无门槛优惠券 5元')
  expect(page.isDisabled('提交订单')).toBe(true)
  await page.tap('不使用优惠券')
  await release()
  expect(due()).toBe('￥0.00')
  await page.wait(400)
  await tickCoupon('5元无门槛优惠券 5元')
  // 15 off a total of 0 is negative, which the page shows as ￥0. The earlier ￥0.00 stood for no
  // coupon, so the two cases can be told apart.
  expect(due()).toBe('￥0')
})

it('says "none" only of coupons that it has loaded, and lists unusable ones that have no id', async () => {
  const { shop } = await openExample(examples['claim-gift'], { shop: shop => shop.fail('/api/v2/useCouponList', { lost: true }) })
  expect(page.text()).toMatch(/优惠券 ?加载失败/)
  // Replaces the reply after the failed first load, so only the retry gets it. The coupon has
  // neither an id nor an amount.
  shop.override(usableCoupons, () => ({ cant_use: [{ title: '大额券' }] }))
  await page.tap('优惠券')
  await page.tap('重新加载')
  await page.tap('不可用')
  expect(page.text()).toMatch(/无可用.*大额券/)
})

it('says why the form is locked after a lost reply, and leads to the orders', async () => {
  // With `replyLost` the form can't tell whether the claim was made, so it leads to the orders
  // instead of sending again.
  await openExample(examples['claim-gift'], { shop: shop => shop.fail(CLAIM, { replyLost: true }) })
  await page.tap('提交订单')
  await page.wait(400)
  await page.tap('我知道了')
  await page.tap('查看订单')
  expect(page.path()).toBe('/pages_user/order_list/order_list')
})

it('asks for the photos of an identity for direct mail', async () => {
  // The identity loses only one photo, so the first submission stops at the unseen sheet and the
  // second at the missing photo.
  await openExample(examples['claim-cross-border'], { shop: (shop) => { shop.realNames.of(memberOf(shop))[0].id_card_back_img = '' } })
  await page.tap('提交订单')
  await page.tap('确认')
  await page.tap('提交订单')
  expect(page.toast()).toBe('请完善身份证正反面信息！')
  await page.tap('添加实名认证')
  expect(page.path()).toBe('/pages_user/realCert/newRealCert')
})

it('sends nothing once undeliverable goods have been removed', async () => {
  const { shop } = await openExample(examples['claim-cross-border'], { shop: shop => void addAddress(shop, '650000_650100_650102', true) })
  expect(page.text()).toMatch(/该地区暂不发货.*该商品该地区暂不发货/)
  await page.tapElement('[aria-label^=移除]')
  await page.tap('提交订单')
  expect([page.has('￥00.00'), page.toast(), sentTo(shop, CLAIM)]).toEqual([true, '没有可领取的商品', []])
})

it('follows a correction in the address book, freight included', async () => {
  const { shop } = await openExample(examples['claim-cross-border'])
  await chooseSpec('两件装')
  const before = due()
  await page.tap('南京西路')
  const [address] = shop.addresses.of(memberOf(shop))
  // Changed in the shop directly, since the test fills in only the street in the edit form.
  address.region = findRegion('460000_460100_460105')
  await page.tap('编辑')
  await page.fill('详细地址:', '人民路9号')
  await page.tap('确认')
  await page.wait(1000)
  const release = stallRequest('/api/v2/showPointsExchangeGoods')
  await page.back()
  expect(page.isDisabled('提交订单')).toBe(true)
  await release()
  expect([page.has('默认'), page.has('人民路9号'), before, due()]).toEqual([true, true, '￥184.00', '￥194.00'])
})

it('returns to the default address when the chosen one is deleted, and to its freight', async () => {
  const { shop } = await openExample(examples['claim-gift'], { shop: shop => void addAddress(shop, '460000_460100_460105') })
  await page.tap('南京西路')
  await page.tap('人民路9号')
  expect(page.has('默认')).toBe(false)
  await page.tap('人民路9号')
  shop.addresses.remove(memberOf(shop), shop.addresses.of(memberOf(shop))[1].id)
  // The chosen address can't be read again on return, so its deletion comes to light only with the
  // retry.
  shop.fail('/api/v2/AddressController', { lost: true })
  await page.back()
  await page.tap('重新加载')
  expect([page.has('默认'), page.has('人民路9号')]).toEqual([true, false])
  await page.tap('提交订单')
  expect(lastOrder(shop).receiver.street).toContain('南京西路')
})

it('takes an address that was just added, also when the address book can not be read again', async () => {
  const { shop } = await openExample(examples['claim-gift'])
  await page.tap('南京西路')
  await page.back()
  // Added behind the form's back, between two visits to the address book.
  addAddress(shop, '460000_460100_460105', false)
  await page.tap('南京西路')
  shop.fail('/api/v2/AddressController', { lost: true })
  await page.tap('人民路9号')
  expect(page.has('人民路9号')).toBe(true)
})

it('is not sent before the freight to the new address is on screen', async () => {
  const { shop } = await openExample(examples['claim-cross-border'], { shop: shop => void addAddress(shop, '460000_460100_460105') })
  await chooseSpec('两件装')
  await page.tap('南京西路')
  // The address is read again after the choice, and then its freight.
  const releases = [stallRequest('/api/v2/goodsFreight'), stallRequest('/api/v2/goodsFreight')]
  await page.tap('人民路9号')
  await page.wait(400)
  // The old total stays on screen while the new freight is pending, so the button has to be
  // locked.
  expect([due(), page.isDisabled('提交订单')]).toEqual(['￥184.00', true])
  shop.fail('/api/v2/goodsFreight', { lost: true }, { lost: true })
  // Both answers are lost, so the retry has to fetch the freight again: 184 + 10 = 194.
  for (const release of releases) await release()
  await page.tap('重新加载')
  expect([due(), page.isDisabled('提交订单')]).toEqual(['￥194.00', false])
})

it('drops an address that another page left behind, even if that could not be read again', async () => {
  // The record's default address has to win over this one, although the address list gives no
  // answer.
  const selectAddress = parse(UserAddress, { id: 7, address: '旧街7号', area_path: '1_2_3' })
  const { shop } = await openExample(examples['claim-gift'], { storage: { selectAddress }, shop: shop => shop.fail('/index/UserAddressList', { lost: true }) })
  await page.tap('提交订单')
  expect(lastOrder(shop).receiver.street).toContain('南京西路')
})

it('opens without a price while no specification is chosen', async () => {
  // The record has neither a specification nor an address, and its empty price has to count as 0.
  await openExample(examples['claim-cross-border'], { shop: ({ override, seeds: { goods } }) => override(claimInfo, ({ id }) => ({ id, goods_id: goods.redWine.id, goods_name: '保湿乳', spec_total_price: '' })) })
  expect([page.has('保湿乳'), due()]).toEqual([true, '￥0.00'])
})
