/*
 * Lets a shopper republish the shop's goods as group buys on an external platform at a mark-up,
 * and plays the buyers there. Published groups are kept per shopper, newest first, and hold their
 * own orders. Creating a group checks the request, stores the group and schedules its first order;
 * the list handlers then derive status, prices and profit from what is stored. Set-up also
 * publishes groups for the cast's leader directly through `publish`, without the checks a request
 * goes through.
 */
import { cents, yuan } from '@/common/utils/money'
import type { KttGroupStatus } from '@/promotions/republish/api'
import { createKttGroup, kttEvent, kttGoodsList, kttGroupList, kttOrderList } from '@/promotions/republish/api'
import { sameId } from '@/shell/schema'
import { DAY, now } from '#demo/core/clock'
import type { Goods, Variant } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import type { Cast } from './cast'
import { setUpPlatformAccounts } from './platform-account'

interface PublishedGroup {
  id: number
  goods: Goods
  start_time: number
  end_time: number
  /** In cents. */
  markUp: (variant: Variant) => number
  orders: { no: string, variant: Variant, num: number }[]
}

/** Seconds until the first buyer on the external platform orders from a new group. */
export const FIRST_ORDER_TIME = 10

/**
 * Needs at least one price: with none, `Math.min` and `Math.max` give infinities.
 */
const rangeOf = (prices: number[]) => [Math.min(...prices), Math.max(...prices)].map(yuan)
/**
 * Worked out on each read, so a group moves on without any stored state changing. At exactly the
 * start or end time it still counts as going.
 */
const statusOf = ({ start_time, end_time }: PublishedGroup): KttGroupStatus => now() < start_time ? 'not_start' : now() > end_time ? 'end' : 'going'

/**
 * Items are matched to spec names by position, so a variant's items must be in the same order as
 * the goods' specs.
 */
const goodsRow = (goods: Goods) => ({
  goods_id: goods.id,
  goods_name: goods.name,
  image_url: goods.pictures[0],
  goods_price: yuan(goods.variants[0].price),
  price_range: rangeOf(goods.variants.map(variant => variant.price)),
  skus: goods.variants.map(({ key, items, pieces, stock, price }) => ({
    spec_sku: key,
    attr: items.map((item, i) => ({ spec_name: goods.specs[i].name, spec_item_name: item.name })),
    spec_quantity: pieces,
    spec_stock: stock,
    sale_price: { spec_total_price: yuan(price) },
  })),
})

export const groupRow = ({ id, goods, start_time, end_time, markUp }: PublishedGroup) => ({
  id,
  activity_no: `KT${id}`,
  start_time,
  end_time,
  groupGoods: [{ goods_name: goods.name, goodsImages: { image_url: goods.pictures[0] }, price_range: rangeOf(goods.variants.map(variant => variant.price + markUp(variant))) }],
})

/** The shop's goods as group buys on the external platform, at the shopper's own mark-up. */
export function setUpRepublishing(shop: Demo, cast: Cast) {
  const { isBound } = setUpPlatformAccounts(shop, cast)
  const event = { id: 1, event_name: '好物一键开团', start_time: now() - DAY, end_time: now() + 120 * DAY }
  const offered = [shop.seeds.goods.mask, shop.seeds.goods.redWine, ...cast.goods.chains, ...cast.goods.packages]
  const groupsOf = perShopper<PublishedGroup[]>(() => [])
  const nextId = idSequence(86_000)

  // Returns the stored object itself, so orders added to it later show up in the shopper's list.
  function publish(shopper: Shopper, fields: Omit<PublishedGroup, 'id' | 'orders'>) {
    groupsOf(shopper).unshift({ ...fields, id: nextId(), orders: [] })
    return groupsOf(shopper)[0]
  }
  // The number of orders so far decides the new one. With id 86005 and two orders it gets number
  // P86005102, the variant at index 2 (wrapping round if there are fewer) and quantity 1; the next
  // order gets quantity 2.
  function addOrder({ id, goods, orders }: PublishedGroup) {
    orders.unshift({ no: `P${id % 100_000}${100 + orders.length}`, variant: goods.variants[orders.length % goods.variants.length], num: 1 + orders.length % 2 })
  }

  shop.on(kttEvent, () => event.end_time > now() ? event : null)
  shop.on(kttGoodsList, ({ keywords, ...paging }) => paginate(offered.filter(goods => [goods.name, goods.sku].some(text => text.includes(keywords.trim()))), paging, 'size').map(goodsRow))
  shop.on(createKttGroup, ({ event_id, start_time, end_time, goods_list }, { shopper }) => {
    // Takes just the first entry of `goods_list`, so a group holds one goods.
    const [[goodsId, { add_price }]] = Object.entries(goods_list)
    const goods = offered.find(goods => sameId(goods.id, goodsId)) ?? refuse('该商品不在活动中')
    if (!isBound(shopper)) refuse('未授权，请先授权')
    if (!sameId(event.id, event_id) || event.end_time <= now()) refuse('活动已结束')
    if (end_time <= now()) refuse('结束时间不能早于当前时间')
    // Written as a negated comparison so that a missing or non-numeric mark-up is refused too; `<
    // 0` would let both through. Zero is allowed.
    if (goods.variants.some(variant => !(add_price[variant.key] >= 0))) refuse('请检查加价金额')
    const group = publish(shopper, { goods, start_time, end_time, markUp: variant => cents(add_price[variant.key]) })
    // Counts from the start for a group that hasn't begun, and from now for one that has.
    shop.scheduler.at(Math.max(start_time, now()) + FIRST_ORDER_TIME, () => addOrder(group))
    return withMessage('创建成功')
  })
  shop.on(kttGroupList, ({ status, ...paging }, { shopper }) => paginate(groupsOf(shopper).filter(group => !status || statusOf(group) === status), paging, 'size').map(groupRow))
  shop.on(kttOrderList, ({ ktt_group_id, ...paging }, { shopper }) => {
    // Amounts are summed in cents and converted last: two pieces at 5000 with a mark-up of 600
    // come to 11200, of which 1200 is profit.
    const { orders, markUp } = groupsOf(shopper).find(group => sameId(group.id, ktt_group_id)) ?? refuse('团购不存在')
    return paginate(orders, paging, 'size').map(({ no, variant, num }) => ({
      order: { order_no: no, goods_amount: yuan((variant.price + markUp(variant)) * num), goods_specification: variant.items.map(item => item.name).join() || '默认', goods_number: num, profit: yuan(markUp(variant) * num) },
    }))
  })

  // Published in reverse because `publish` puts each group on top, which leaves `offered[0]`
  // first. At `i` 11 the group began a day ago, at 10 it begins in three days and has no orders,
  // and at 9 it began nine days ago and ended two days ago. The second reversal brings 11 and 10
  // to the front as `running` and `upcoming`, so this needs twelve offered goods.
  const [running, upcoming] = offered.slice(0, 12).toReversed().map((goods, i) => {
    const start_time = now() + (i === 10 ? 3 : (i - 11) * 4 - 1) * DAY
    const group = publish(cast.leader, { goods, start_time, end_time: start_time + 7 * DAY, markUp: variant => 600 * variant.pieces })
    for (let left = i === 10 ? 0 : i + 3; left; left--) addOrder(group)
    return group
  }).toReversed()
  return { event, running, upcoming, firstGoods: goodsRow(offered[0]) }
}
