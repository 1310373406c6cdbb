/*
 * Registers three price cuts and serves the page of each: price drops in columns, specials listed
 * by variant, and a second piece at half price. Each function adds its activity for its share of
 * the goods, answers from it and returns the cut. The handlers read that same object on each
 * request, so a caller can end an area by changing `until`. A cut without `until` doesn't expire.
 */
import { cents, yuan } from '@/common/utils/money'
import { sameId } from '@/shell/schema'
import { halfPriceActivity, halfPriceGoods } from '@/showcases/half-price/api'
import { priceCutGoods, priceCuts } from '@/showcases/price-cut/api'
import { specialGoods } from '@/showcases/special/api'
import { percent, priceCut, secondAtHalf } from '#demo/activities/price-cut'
import { DAY, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { SORTS } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Demo } from '#demo/index'
import { heading, hero } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'
import type { Sources } from './sources'
import { byId, idsOf } from './sources'

// Three areas that each list the goods of one price cut. Setting a cut's `until` to the past ends its activity.
const isOver = ({ until = Infinity }: { until?: number }) => until <= now()

export function servePriceCuts(shop: Demo, { group, ofIds }: Sources, share: Goods[]) {
  const { cut } = shop.activities.add(priceCut(shop, { kind: 'low_price_explosive', goods: share, price: percent(70) }))
  // The seeded goods is listed here but isn't among those given to the cut above.
  const all = [...share, shop.seeds.goods.lowPrice]
  // Goes by the first variant, with the limit at 200 yuan. Goods at exactly 200 count as big
  // brands.
  const isCheap = ({ variants }: Goods) => variants[0].price < 20_000
  // Columns get ids 41 to 43 and hold goods ids fixed at set-up. The ratio of 30 goes with the
  // cut's 70 percent price, so the two must change together.
  const columns = Object.entries({ 今日必抢: all, 平价好物: all.filter(isCheap), 大牌直降: all.filter(goods => !isCheap(goods)) })
    .map(([title, goods], i) => ({ id: 41 + i, title, goods_type: 2, goods_data: idsOf(goods), reduction_ratio: 30 }))
  const art = { color: '#dc2f28', textColor: '#fff4d6' }

  shop.on(priceCuts, () => isOver(cut)
    ? null
    : {
        explosiveDetail: {
          explosive_name: '低价爆款',
          bg_color: art.color,
          publicity_map_url: hero({ ...art, hue: 30, kicker: 'PRICE DROP', title: '爆款直降', line: '不用凑单 · 一件就降', backdrop: 'rays', things: ['headset', 'flacon', 'tote', 'coin', 'fire'], label: 'LANQIAO' }),
          selected_area_icon: heading('精选爆款', 'BEST SELLERS', art.textColor),
          selected_area_type: 1,
          selected_area_data: group('本周精选').id,
        },
        explosiveColumn: columns,
      })
  // Subtracts in cents to avoid fractions: 100 yuan cut to 70 gives a `low_price` of 30. A row
  // without a promotion is compared with its own price and gives 0.
  shop.on(priceCutGoods, ({ id, ...paging }) => paginate(ofIds(byId(columns, id, '栏目不存在').goods_data), paging, 'limit').map(shop.goods.promotedRow).map(row => ({ ...row, low_price: yuan(cents(row.goods_price) - cents(row.promotional_data?.promotional_goods_price ?? row.goods_price)) })))
  return cut
}

export function serveSpecial(shop: Demo, share: Goods[]) {
  const { cut } = shop.activities.add(priceCut(shop, { kind: 'shop_special', goods: share, price: percent(82) }))
  // One row for each variant, with its item names added to the goods' name. Paging therefore
  // counts variants: goods with three of them take up three rows.
  const rows = () => share.flatMap(goods => goods.variants.map(variant => ({
    ...shop.goods.row(goods),
    goods_name: [goods.name, ...variant.items.map(item => item.name)].join(' '),
    spec_sku: variant.key,
    spec_price: yuan(cut.price(variant, 1)),
  })))
  const img = tile({ size: [702, 300], hue: 268, title: '店长特价日', line: '指定规格 8.2 折', things: ['shopping-bags', 'label', 'wrapped-gift'], vivid: true })
  shop.on(specialGoods, paging => isOver(cut) ? [] : { title: '店铺特价', img, data: paginate(rows(), paging, 'size') })
  return cut
}

export function serveHalfPrice(shop: Demo, share: Goods[]) {
  // This cut has an end from the start, three days after set-up, which the page receives as
  // `end_time`.
  const { cut } = shop.activities.add(priceCut(shop, { kind: 'half_price', goods: share, price: secondAtHalf, until: now() + 3 * DAY }))
  const all = [shop.seeds.goods.halfPrice, ...share]
  const id = 51
  shop.on(halfPriceActivity, () => isOver(cut) ? [] : { id, title: '第二件半价', poster_type: 1, poster_url: '', end_time: cut.until })
  shop.on(halfPriceGoods, ({ half_price_id, keywords, order, ...paging }) => {
    if (!sameId(half_price_id, id) || isOver(cut)) refuse('活动已结束')
    const found = all.filter(goods => goods.name.toLowerCase().includes(keywords.trim().toLowerCase()))
    // `filter` has made a new array, so sorting in place leaves `all` as it was. Order 2 sorts by
    // sales, higher values by newest, and lower ones keep the listed order. A blank keyword
    // matches everything.
    if (order > 1) found.sort(order === 2 ? SORTS.sold : SORTS.newest)
    return paginate(found, paging, 'limit').map(shop.goods.row)
  })
  return cut
}
