/*
 * Sells the items of the points mall and keeps a list of exchanges for each shopper. A request
 * finds its item, is tested by `obstacle`, and then goes to `exchange`, either at once or, where
 * cash is due, after the payment. `exchange` takes the points, lowers the stock and hands out the
 * prize, except for goods, which wait to be claimed. The records and the points ledger are worked
 * out afresh for each request.
 */
import { sumAmounts } from '#demo/core/sum'
import type { PointsExchangeItem } from '@/points/mall/api'
import { exchangeItem, exchangePoints, exchangeRecords, ExchangeStatus, ExchangeType, pointsCategories, pointsCategoryGoods, pointsLedger, pointsMallHome } from '@/points/mall/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, DAY, now } from '#demo/core/clock'
import type { Coupon } from '#demo/core/coupons'
import type { Goods } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import type { Order } from '#demo/core/orders'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import type { Item } from './items'
import { seedItems } from './items'
import { grant } from './rewards'

/**
 * `coupon` is set when the prize is a coupon, as `grant` returns nothing for the other kinds. A
 * new exchange has no `order`.
 */
interface Exchange { id: number, item: Item, at: number, coupon?: Coupon, order?: Order }

const CLAIM_WITHIN = 30 * DAY

export function statusOf({ at, coupon, order }: Exchange) {
  // Tested before the time limit, so that something already claimed or spent doesn't turn into an
  // expired one after 30 days.
  if (order || coupon?.spent) return ExchangeStatus.claimed
  // The limit itself is outside: at exactly 30 days the exchange has expired.
  return now() >= at + CLAIM_WITHIN ? ExchangeStatus.expired : 1
}

const describe = ({ prize }: Item) => `<p>${prize.kind === 'goods' ? '兑换后请在30天内到“兑换记录”选择规格、填写地址并领取，逾期失效。规格差价和运费在领取时支付。' : '兑换后立即发放到你的账户。'}</p>
<p>积分一经兑换不予退还，数量有限，兑完即止。</p>${prize.kind === 'goods' ? prize.goods.description : ''}`

export function createMall(shop: Demo, goods: Goods[]) {
  const { on, wallets, payments } = shop
  // The categories hold the same item objects as `items`, so a lower `left` shows everywhere.
  const { items, goodsItems, couponItems, categories } = seedItems(shop, goods)
  const exchanges = perShopper<Exchange[]>(() => [])
  const nextId = idSequence(500)

  const itemOf = (id: Id) => items.find(item => sameId(item.id, id)) ?? refuse('兑换商品不存在或已下架')
  // Cash is kept in cents and sent in yuan: 990 becomes 9.9.
  const record = ({ id, title, image, points, cash }: Item): PointsExchangeItem => ({ id, title, images: image, need_integral: points, need_money: cash / 100 })
  // An empty string means that nothing stands in the way. Sold out is reported before a lack of
  // points.
  const obstacle = (shopper: Shopper, item: Item) => item.left < 1 ? '来晚了，已经兑完啦' : shopper.points < item.points ? '积分不足' : ''

  // Checks neither stock nor balance itself, so a request has to pass `obstacle` first.
  function exchange(shopper: Shopper, item: Item): Exchange {
    wallets.points(shopper, -item.points, `兑换${item.title}`)
    item.left--
    const made = { id: nextId(), item, at: now(), coupon: item.prize.kind === 'goods' ? undefined : grant(shop, shopper, item.prize, '积分兑换') }
    // The newest goes to the front; the seeds read the exchange they have just made from there.
    exchanges(shopper).unshift(made)
    return made
  }

  on(pointsMallHome, (_, { visitor }) => ({
    userIntegral: visitor?.points ?? 0,
    pointsMallSetting: { id: 1, promotional_pictures: banner({ hue: 28, tag: '签到购物都得积分', title: '积分当钱花', line: '礼券、好物每周上新', button: '0元兑好礼', things: ['wrapped-gift', 'coin', 'ticket', 'sparkles'] }) },
    pointsMallCoupon: couponItems.flatMap(item => item.prize.kind === 'coupon'
      ? [{ ...record(item), money: item.prize.amount / 100, threshold: item.prize.offer.minimum ? 1 : 0, threshold_money: item.prize.offer.minimum / 100 }]
      : []),
    pointsMallGoods: goodsItems.slice(0, 6).map(record),
  }))
  on(pointsCategories, (_, { visitor }) => ({ pointsMallCategory: categories.map(({ id, title }) => ({ id, title })), user_integral: visitor?.points ?? 0 }))
  // `category_id` is taken out so that only the paging fields reach `paginate`. An unknown
  // category is refused rather than shown empty.
  on(pointsCategoryGoods, ({ category_id, ...paging }) => paginate((categories.find(({ id }) => sameId(id, category_id)) ?? refuse('分类不存在')).items, paging, 'limit').map(record))
  on(exchangeItem, ({ id }) => ({ ...record(itemOf(id)), color: '', content: describe(itemOf(id)) }))

  // For an item with cash, `obstacle` is tested twice: before the trade is opened, and again when
  // it is paid, since the stock or the points may be gone by then. The callback then returns false
  // and takes no points.
  on(exchangePoints, ({ id }, { shopper }) => {
    const item = itemOf(id)
    if (obstacle(shopper, item)) refuse(obstacle(shopper, item))
    // With cash on top, the points are taken only once it has been paid.
    if (item.cash) return payments.wechatParams(payments.openTrade(item.cash, () => !obstacle(shopper, item) && Boolean(exchange(shopper, item))))
    exchange(shopper, item)
    return withMessage('兑换成功')
  })

  // A blank search matches every title, because each string includes the empty one.
  on(exchangeRecords, ({ title, ...paging }, { shopper }) => ({
    total: exchanges(shopper).length,
    list: paginate(exchanges(shopper).filter(({ item }) => item.title.includes(title.trim())), paging, 'limit').map(made => ({
      id: made.id,
      goods_id: made.item.id,
      title: made.item.title,
      need_integral: made.item.points,
      need_money: made.item.cash / 100,
      create_time: made.at,
      write_off_code: `JF${(made.id * 7919 + 60_466_176).toString(36).toUpperCase()}`,
      type: made.item.prize.kind === 'points' ? ExchangeType.balance : ExchangeType[made.item.prize.kind],
      status: statusOf(made),
    })),
  }))

  on(pointsLedger, ({ type, start_time, end_time, ...paging }, { shopper }) => {
    const { points } = wallets.ledger(shopper)
    // A seeded shopper starts with points that have no entry.
    const opening = { amount: shopper.points - sumAmounts(points), why: '历史积分结转', at: now() - 200 * DAY }
    // The opening entry makes the list add up to the balance: 500 points with entries of +20 and
    // -100 give an opening of 580. An opening of 0 is dropped by the test on `amount`. A missing
    // or zero start or end time leaves that side open. Sorting touches only the filtered copy, not
    // the wallet's ledger.
    const entries = [...points, opening]
      .filter(({ amount, at }) => amount && at >= (start_time || 0) && at <= (end_time || Infinity))
      .sort((a, b) => b.at - a.at)
    // Both totals cover the chosen period and not just the page. `type` picks the list by
    // position: 0 for everything, 1 for points added, 2 for points spent.
    const [added, spent] = [entries.filter(({ amount }) => amount > 0), entries.filter(({ amount }) => amount < 0)]
    return {
      user_integral: shopper.points,
      add_integral_record: sumAmounts(added),
      exchange_integral_record: -sumAmounts(spent),
      integral_record: paginate([entries, added, spent][type || 0], paging, 'limit').map(({ amount, why, at }) => ({ description: why, integral: amount, create_time: clockTime(at) })),
    }
  })

  return { items, goodsItems, couponItems, record, exchanges, exchange }
}
/**
 * Follows whatever `createMall` returns, so a change there reaches the users of this type.
 */
export type Mall = ReturnType<typeof createMall>
