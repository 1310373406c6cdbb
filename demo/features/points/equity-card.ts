/*
 * Sells the membership card and gives its holders their prices, coupons and records. Two
 * activities carry the benefits: a lower price on `discounted` goods that members get and others
 * don't, and a sale of `exclusive` goods that refuses anyone without a card. Paying for a card
 * extends the membership, and from then on paid orders count towards what the member has saved and
 * earned. Those figures aren't stored but worked out from the orders on each request. Amounts are
 * kept in cents and converted only in the answers.
 */
import { sumBy } from '#demo/core/sum'
import { yuan } from '@/common/utils/money'
import { OrderStatus } from '@/orders/api'
import { equityCard, equityCardGoods, equityCardShop, memberRecord, openEquityCard, TermType } from '@/points/equity-card/api'
import { sameId } from '@/shell/schema'
import { priceCut } from '#demo/activities/price-cut'
import { clockTime } from '#demo/core/clock'
import type { Goods, Variant } from '#demo/core/goods'
import { path } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { CARD_RULES, OPENING_AGREEMENT, RENEWAL_NOTES } from './card-texts'
import type { Mall } from './mall'
import { couponReward, grant } from './rewards'

/**
 * Prices are in cents, so 9900 is shown as 99. The permanent card is simply a very long one of
 * 36,500 days, which spares the rest of the code a special case.
 */
const TERMS = [
  { id: 1, type: TermType.year, price: 9900, days: 365 },
  { id: 2, type: TermType.month, price: 1290, days: 30 },
  { id: 3, type: TermType.permanent, price: 39_900, days: 36_500 },
]

/** `exclusive` goods are sold to members only; `discounted` ones cost members less. */
export function createEquityCard(shop: Demo, mall: Mall, exclusive: Goods[], discounted: Goods[]) {
  const { on, members, payments, activities } = shop
  // One shared object that is also returned. The card page copies it into each answer, so a change
  // made from outside shows on the next request.
  const face = { background_type: 1, equity_card_background: '' }
  // Written in yuan and turned into cents: 20 off from 159 becomes 2000 and 15900. A minimum of 0
  // means no threshold.
  const coupons = [[10, 0], [20, 159], [30, 299], [60, 599]].map(([money, minimum]) => couponReward(shop, '权益卡专属礼券', money * 100, minimum * 100))

  for (const goods of discounted) members.discounted.add(goods)
  // Falsy for a visitor or a shopper without a card, in which case the activity offers no price.
  const memberPrice = (goods: Goods, variant: Variant, shopper?: Shopper) => members.record(shopper) && members.price(goods, variant)
  activities.add({
    kind: 'rights_goods',
    price: ({ goods, variant }, shopper) => memberPrice(goods, variant, shopper),
    offer: (goods, variant, shopper) => memberPrice(goods, variant, shopper) ? { price: members.price(goods, variant)! } : undefined,
  })
  activities.add(priceCut(shop, {
    kind: 'equity_card_goods',
    goods: exclusive,
    // Seven tenths of the price, rounded down to whole yuan: 15990 × 0.007 is 111.93, which gives
    // 11100 cents.
    price: ({ price }) => Math.floor(price * 0.007) * 100,
    // The price is visible to everybody; it's this check that keeps others from buying.
    check: (shopper) => { if (!members.record(shopper)) refuse('此商品为权益用户专享商品，请先开通权益卡再购买') },
    details: () => ({ is_reach_monthly_consume_amount: 1 }),
  }))

  const tile = ({ id, name, pictures }: Goods) => ({ goods_id: id, goods_name: name, image_url: pictures[0] })
  // The seeded member goods come first and aren't part of `exclusive`, so their price comes from
  // whatever promotion the activities find. It may be undefined.
  const exclusiveGoods = () => [shop.seeds.goods.memberGoods, ...exclusive].map(goods => ({ ...tile(goods), marketing_goods_price: activities.promotionOf(goods)?.promotional_goods_price }))
  // Prices are those of the first variant. The `!` relies on the goods having been added to
  // `members.discounted` above.
  const discountedRow = (goods: Goods) => ({ ...tile(goods), equity_card_price: yuan(members.price(goods, goods.variants[0])!), goods_price: yuan(goods.variants[0].price) })

  /** What each paid order since the card was opened has saved and earned. */
  const benefitsOf = (shopper: Shopper) => shop.orders.of(shopper)
    .filter(({ payment, status }) => payment && status !== OrderStatus.cancelled && payment.at >= (members.record(shopper)?.since ?? Infinity))
    .sort((a, b) => b.created - a.created)
    .map(({ id, no, lines, payment }) => ({
      row: { id, order_no: no, create_time: clockTime(payment!.at) },
      saved: sumBy(lines.filter(({ activity }) => ['rights_goods', 'equity_card_goods'].includes(activity?.kind ?? '')), ({ variant, price, num }) => (variant.price - price) * num),
      earned: payment!.earned,
    }))
  // Uses the same rows that the member's record lists, so totals and rows agree. An order counts
  // only if it was paid after the card was opened and not cancelled; without a card the start is
  // Infinity and the sum is 0. Two pieces at 9000 instead of 10000 save 2000 cents.
  const totalOf = (shopper: Shopper, what: 'saved' | 'earned') => sumBy(benefitsOf(shopper), benefit => benefit[what])

  // Open to visitors who aren't signed in, who see a guest name, no end date and savings of 0.
  on(equityCard, (_, { visitor }) => ({
    userEquityCardData: { avatar: visitor?.avatar, username: visitor?.username ?? '游客', end_time: members.record(visitor)?.until ?? null, accumulated_save: yuan(visitor ? totalOf(visitor, 'saved') : 0) },
    equityCardData: {
      ...face,
      is_renew: 1,
      is_consumption_discount: 1,
      consumption_discount: 9,
      is_order_rebate: 1,
      is_integral_feedback: 1,
      is_send_coupon: 1,
      send_coupon: 1,
      renewal_description: RENEWAL_NOTES,
      opening_agreement: OPENING_AGREEMENT,
    },
    goodsData: { exclusiveGoods: exclusiveGoods(), equityCardGoods: discounted.slice(0, 6).map(discountedRow) },
    equityCardCouponData: coupons.map(({ offer }) => ({ coupon_id: offer.id, money: offer.amount / 100, threshold: offer.minimum ? 1 : 0, threshold_money: offer.minimum / 100 })),
    pointsMallGoods: mall.goodsItems.slice(0, 4).map(mall.record),
    equityCardTermList: TERMS.map(({ id, type, price }) => ({ id, type, amount: price / 100 })),
    equityCardRule: CARD_RULES,
  }))

  on(openEquityCard, ({ code, type }, { shopper }) => {
    if (!code) refuse('微信授权失败，请重试')
    // The card is chosen by its type, and both price and days come from the table, not from the
    // request.
    const { price, days } = TERMS.find(term => term.type === type) ?? refuse('该权益卡已下架')
    return payments.wechatParams(payments.openTrade(price, () => {
      // Must run before `extend`. Once the membership exists this test fails, so a first card
      // would bring no coupons; a renewal is meant to skip them.
      if (!members.record(shopper)) coupons.forEach(coupon => grant(shop, shopper, coupon, '开卡礼'))
      members.extend(shopper, days)
      return true
    }))
  })

  on(memberRecord, (paging, { shopper }) => {
    const { since } = members.record(shopper) ?? refuse('您还没有开通权益卡')
    // An order can appear in both lists below, in one of them or in neither, as rows with nothing
    // saved or nothing earned are left out.
    const benefits = benefitsOf(shopper)
    return {
      avatar: shopper.avatar,
      username: shopper.username,
      create_time: since,
      moneySum: yuan(totalOf(shopper, 'saved')),
      integralSum: totalOf(shopper, 'earned'),
      moneyList: paginate(benefits.filter(({ saved }) => saved), paging, 'limit').map(({ row, saved }) => ({ ...row, desc: '权益价立省', amount: yuan(saved) })),
      integralList: paginate(benefits.filter(({ earned }) => earned), paging, 'limit').map(({ row, earned }) => ({ ...row, desc: '购物得积分', amount: earned })),
    }
  })

  // Goods may sit deep in the category tree, while the page's tabs are the shop's own list of
  // categories, so goods are compared by the root of their path.
  const topCategory = (goods: Goods) => path(goods.category)[0]
  on(equityCardShop, () => ({ exclusiveGoods: exclusiveGoods(), goodsCategory: [{ id: 0, name: '推荐' }, ...shop.goods.categories.map(({ id, name }) => ({ id, name }))] }))
  // The recommended tab ignores the category and shows all discounted goods.
  on(equityCardGoods, ({ category_id, is_recommend, ...paging }) =>
    paginate(discounted.filter(goods => Number(is_recommend) === 1 || sameId(topCategory(goods).id, category_id)), paging, 'limit').map(discountedRow))

  return { exclusive, discounted, face }
}
