/*
 * Sets up the showcase lists of the demo shop and the links to its themed pages. The look-ups in
 * `sources` come first, because the landing pages and several promotions find their groups and
 * categories through them. The goods set aside for showcases are then dealt out to the promotions,
 * and the object returned at the end is the state that `use` hands to other code, such as
 * `shop.use(showcases).flashSale` in the price tests.
 */
import { defineFeature } from '#demo/core/features'
import { serveNewBrands, serveOwnBrand } from './brands'
import { serveHalfPrice, servePriceCuts, serveSpecial } from './discounts'
import { serveFlashSale } from './flash-sale'
import { serveLandings } from './landings'
import { serveOverseas } from './overseas'
import { serveSources } from './sources'
import { serveSubsidy } from './subsidy'

/** The lists that blocks open, and the themed areas. */
export default defineFeature((shop) => {
  // This must run before the links are added: two links need the id of a group, and the gift link
  // needs `landings.cube.id`.
  const sources = serveSources(shop)
  const landings = serveLandings(shop, sources)

  shop.decoration.addLinks(
    'campaigns',
    { title: '低价爆款', url: '/pages_cart/lowPrice/lowPrice', icon: 'fire', hue: 10 },
    { title: '第二件半价', url: '/pages_cart/halfPrice/halfPrice', icon: 'label', hue: 335 },
    { title: '店铺特价', url: '/pages_microPage/specialActivities/specialActivities', icon: 'shopping-cart', hue: 268 },
    { title: '自有品牌', url: '/pages_cart/ownBrand/ownBrand', icon: 'package', hue: 25 },
    { title: '心意礼遇', url: `/pages_cart/swiperInfo/swiperInfo?frommagic=1&id=${landings.cube.id}`, icon: 'ribbon', hue: 290 },
    { title: '秒杀清单', url: '/pages/everyday/everyday?fromsnapup=1', icon: 'high-voltage', hue: 45 },
    { title: '拼团好货', url: '/pages/everyday/everyday?fromgroup=1&title=拼团好货', icon: 'handshake', hue: 20 },
    { title: '出行装备', url: `/pages_microPage/product_List/actuve_list?goods_type=1&activity_group_id=${sources.group('出行装备').id}`, icon: 'luggage', hue: 190 },
    { title: '全家健康', url: `/pages_microPage/product_List/classifybannerlist?goods_type=1&activity_group_id=${sources.group('全家健康').id}`, icon: 'green-apple', hue: 120 },
  )

  // Each goods goes to one promotion. The special prices are for single specifications.
  const special = shop.seeds.goodsFor.showcases.filter(goods => goods.variants.length > 1).slice(0, 6)
  const rest = shop.seeds.goodsFor.showcases.filter(goods => !special.includes(goods))
  // `splice` removes what it returns, so each call continues where the last one stopped. When
  // `rest` runs short, the later callers get fewer goods or none.
  const take = (count: number) => rest.splice(0, count)

  // The properties are evaluated from top to bottom, so their order decides which goods each
  // promotion gets: the first 26 for the flash sale, the next 10 for the subsidy, then 12 and 10.
  // Moving a line reshuffles them.
  return {
    landings,
    flashSale: serveFlashSale(shop, sources, take(26)),
    subsidy: serveSubsidy(shop, sources, take(10)),
    priceCut: servePriceCuts(shop, sources, take(12)),
    halfPrice: serveHalfPrice(shop, take(10)),
    special: serveSpecial(shop, special),
    overseas: serveOverseas(shop, sources),
    brandVideos: serveNewBrands(shop, sources),
    brandCoupons: serveOwnBrand(shop, sources),
  }
})
