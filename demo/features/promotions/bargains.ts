/*
 * Connects the bargain endpoints to the shop's bargains and seeds one bargain for each state worth
 * showing. An event sets the terms for a goods, and an own bargain is one shopper's attempt at it,
 * with its cuts. Most answers are built from the same row helpers, which turn prices into yuan.
 * Seeding comes last, and its bargains are returned to the caller.
 */
import { yuan } from '@/common/utils/money'
import type { HaggleProgress } from '@/promotions/bargain/api'
import { HaggleBuyType, HaggleEventStatus, haggleGoodsList, haggleRecordList, HaggleStatus, helpHaggle, shareHaggleGoods, showHaggleGoods, sponsorHaggle } from '@/promotions/bargain/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { BargainEvent, OwnBargain } from '#demo/activities/bargain'
import { HOUR } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { variantName } from '#demo/records/variant-name'
import { percent } from '#demo/activities/price-cut'
import { seedOrder } from '#demo/seeds/orders'
import type { Cast } from './cast'

export function setUpBargains(shop: Shop, cast: Cast) {
  const { bargains } = shop.promotions
  const buyType = (event: BargainEvent) => event.anyPrice ? HaggleBuyType.anyPrice : HaggleBuyType.bottomPrice
  // 0 stands for no order; `helpHaggle` relies on its being falsy.
  const orderId = (bargain: OwnBargain) => bargains.isDone(bargain) ? bargain.order!.id : 0
  const variantRow = ({ goods, floor }: BargainEvent, variant = goods.variants[0]) => ({
    goods_id: goods.id,
    goods_sku: goods.sku,
    goods_name: goods.name,
    image_url: goods.pictures[0],
    spec_sku: variant.key,
    spec_sku_name: variantName(goods, variant),
    goods_price: yuan(variant.price),
    minimum_price: yuan(floor(variant)),
  })
  const state = (bargain: OwnBargain) => ({ ...variantRow(bargain.event, bargain.variant), status: bargains.status(bargain), order_id: orderId(bargain), now_goods_price: yuan(bargain.price) })
  const cutRow = ({ shopper, amount, at }: OwnBargain['cuts'][number]) => ({ username: shopper.username, avatar: shopper.avatar, haggle_time: at, haggle_money: yuan(amount) })

  // An event counts as ended once it is no longer listed, even if a bargain on it still exists.
  const progress = (event: BargainEvent, bargain?: OwnBargain): Sent<typeof HaggleProgress> => ({
    haggle: { status: bargains.events.includes(event) ? HaggleEventStatus.open : HaggleEventStatus.ended, buy_type: buyType(event) },
    haggleActivity: bargain ? { ...state(bargain), id: bargain.id, end_time: bargain.until } : null,
    haggleGoodsInfo: event.goods.variants.map(variant => variantRow(event, variant)),
    haggleRecord: bargain?.cuts.map(cutRow) ?? [],
  })
  const find = (id: Id) => bargains.all.find(bargain => sameId(bargain.id, id)) ?? refuse('砍价不存在')
  // The order of the two fields matters: the cut is made first, so the second reads the price
  // after it and gives what is still left above the floor.
  const cut = (bargain: OwnBargain, shopper: Shopper) => ({ haggle_money: yuan(bargains.cut(bargain, shopper)), not_yet_money: yuan(bargain.price - bargain.event.floor(bargain.variant)) })

  shop.on(haggleGoodsList, paging => paginate(bargains.events, paging, 'limit').map(event => variantRow(event)))
  shop.on(showHaggleGoods, ({ haggle_id, goods_id }, { visitor }) => {
    // The events of existing bargains are searched too, so an ended event can still be opened by
    // its link if somebody has bargained on it.
    const event = [...bargains.events, ...bargains.all.map(bargain => bargain.event)].find(event => sameId(event.id, haggle_id) && sameId(event.goods.id, goods_id)) ?? refuse('砍价活动不存在')
    const own = bargains.all.filter(bargain => bargain.event === event && bargain.shopper === visitor)
    // With three tries allowed, a second failure leaves 2 < 3 and the page offers a fresh start;
    // after the third, the failed bargain stays on show.
    const last = own.at(-1)
    // A failed bargain gives way to a new one while the shopper has tries left.
    const isOver = last && bargains.status(last) === HaggleStatus.failed && own.length < event.times
    return progress(event, isOver ? undefined : last)
  })
  shop.on(shareHaggleGoods, ({ haggle_activity_id }, { visitor }) => {
    const bargain = find(haggle_activity_id)
    const own = bargain.cuts.find(cut => cut.shopper === visitor)
    return { ...progress(bargain.event, bargain), userHaggleRecord: own ? cutRow(own) : [] as const }
  })
  shop.on(sponsorHaggle, ({ goods_id, spec_sku }, { shopper }) => {
    const goods = shop.goods.get(goods_id)
    const variant = goods.variants.find(variant => variant.key === spec_sku) ?? refuse('请选择商品规格')
    // The starter makes the first cut at once, and the answer reports that cut.
    return cut(bargains.start(shopper, goods, variant), shopper)
  })
  shop.on(helpHaggle, ({ haggle_activity_id }, { shopper }) => {
    const bargain = find(haggle_activity_id)
    return orderId(bargain) ? refuse('砍价已结束') : cut(bargain, shopper)
  })
  shop.on(haggleRecordList, ({ status, ...paging }, { shopper }) => {
    // A missing or zero status lists every bargain of the shopper.
    const own = bargains.all.filter(bargain => bargain.shopper === shopper && (!status || bargains.status(bargain) === Number(status)))
    return paginate(own.toSorted((a, b) => b.until - a.until), paging, 'limit')
      .map(bargain => ({ ...state(bargain), haggle_id: bargain.event.id, buy_type: buyType(bargain.event), start_time: bargain.until - bargain.event.hours * HOUR }))
  })

  return seed(shop, cast)
}

function seed(shop: Shop, { regular, crowd, goods }: Cast) {
  const { bargains } = shop.promotions
  const nextId = idSequence(0)
  const eventFor = (goods: BargainEvent['goods'], i: number): BargainEvent =>
    ({ id: nextId(), goods, floor: percent(45 + i * 2), hours: 24, times: i === 4 ? 1 : 3, cuts: i % 2 ? 3 : 5, anyPrice: i % 2 === 0, joined: 180 + i * 97 })
  const events = goods.bargains.map(eventFor)
  const past = { ...eventFor(goods.chains[6], 0), times: 1 }
  // `past` has to be last, because the `pop` at the end takes it off again. It is listed meanwhile
  // since `bargains.start` is given only the goods, not the event.
  bargains.events.push(...events, past)

  function start(event: BargainEvent, friends: number, hoursAgo: number) {
    const bargain = bargains.start(regular, event.goods, event.goods.variants[0])
    for (const shopper of [regular, ...crowd.slice(0, friends)]) bargains.cut(bargain, shopper)
    // Moves the end along with the start: a 24-hour bargain begun 30 hours ago ended 6 hours ago,
    // one begun 2 hours ago has 22 left.
    bargain.until -= hoursAgo * HOUR
    // The first entry lands one hour after the start, and each further one 613 seconds earlier.
    // With at most three cuts that is 1226 seconds, so none falls before the start.
    for (const [i, cut] of bargain.cuts.entries()) cut.at -= (hoursAgo - 1) * HOUR + i * 613
    return bargain
  }
  // These began at least 72 hours ago and are over, so `events[5]` can be started again below.
  // Older bargains come first because the page takes a shopper's last one as current.
  for (const [i, event] of events.slice(5).entries()) start(event, i % 2, 72 + i * 24)
  const ordered = start(events[5], 2, 9)
  seedOrder(shop, regular, ordered.event.goods, { terms: { bargain: true } })
  // The number of friends decides the outcome: `events[1]` gets two of its three cuts and lacks
  // one, while `events[3]` gets all three.
  const seeded = {
    ordered,
    anyPrice: start(events[0], 2, 2),
    lastCut: start(events[1], 1, 3),
    succeeded: start(events[3], 2, 5),
    failed: start(events[4], 1, 30),
    eventEnded: start(past, 2, 240),
  }
  // Only the listing goes; the bargain on `past` remains and now shows its event as ended.
  bargains.events.pop()
  return seeded
}
