/*
 * Lists the showcase pages as named examples, each with a route, the input the page needs and a
 * text it shows. Input is mostly given as functions of the shop, because ids of groups, selections
 * and banners exist only once a shop has been built. Small helpers cover the two big families, the
 * block lists and the everyday list; the remaining pages are written out. Examples of empty or
 * closed areas first change the shop through their `shop` function.
 */
import type { Path } from '@/kit/route'
import { overseasColumns } from '@/showcases/overseas/api'
import { todaysRush } from '@/showcases/subsidy/api'
import { HOUR } from '#demo/core/clock'
import { refuse } from '#demo/core/router'
import type { Demo } from '#demo/index'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'
import showcases from '.'
import { idsOf } from './sources'
import { RULES } from './subsidy'

/**
 * Calling `use` with the showcases feature gives access to what it returned, so the examples point
 * at the same banners, floors and icon areas that its handlers serve.
 */
const landings = (shop: Demo) => shop.use(showcases).landings
/**
 * Taken from another group than `someGoods`, so examples by group and examples by goods ids don't
 * draw on the same group.
 */
const groupId = (shop: Demo) => shop.goods.groups[0].id
const someGoods = (shop: Demo) => shop.goods.groups[1].goods

/**
 * The block list pages share one expected text, so an example adds just its route and query.
 */
const blockList = (route: Path, query: Example['query']): Example => ({ route, query, shows: '热销指数:' })
/**
 * Goods type 1 names a group by its id and leaves finding the goods to the shop, whereas type 2
 * stands for a chosen set of goods.
 */
const ofGroup = (shop: Demo) => ({ goods_type: 1, activity_group_id: groupId(shop) })
/**
 * The goods are first stored with `addSelection`, and its result goes into the query in place of
 * the goods ids. The key varies because the advert list reads `ad_id` where the others read `id`.
 * Each evaluation of the query calls `addSelection` again, so it isn't free of side effects.
 */
const ofSelection = (key: 'id' | 'ad_id') => (shop: Demo) => ({ goods_type: 2, [key]: landings(shop).addSelection(someGoods(shop)) })
/**
 * One page plays several lists, and the `from…` flag in the query tells it which one. A new
 * example of this kind needs such a flag as well as its ids.
 */
const generic = (query: Example['query']): Example => ({ route: '/pages/everyday/everyday', query, shows: '立即购买' })

/**
 * Closed states are reached in two ways. Some examples override a reply, such as `overseas-none`
 * and `subsidy-none`. Others change the objects the showcases returned: setting a cut's `until` to
 * 0 puts its end in the past, and `shift` drops the first brand coupon so one remains.
 * `flash-sale-none` also passes the sale's id, because a closed sale is no longer announced by
 * `currentFlashSale`; asked for by id, it still answers, with no slots. `as` names the shopper for
 * pages shown signed in.
 */
export default defineExamples({
  'cube-list': blockList('/pages_cart/product_List/product_List', shop => ({ goods_type: 1, goods_data: groupId(shop) })),
  'cube-list-micro': blockList('/pages_microPage/product_List/product_List', shop => ({ goods_type: 2, goods_data: idsOf(someGoods(shop)) })),
  'picture-list': blockList('/pages_cart/product_List/Monograph_List', ofGroup),
  'picture-list-micro': blockList('/pages_microPage/product_List/Monograph_List', ofSelection('id')),
  'card-list': blockList('/pages_cart/product_List/imgtxt_list', ofSelection('id')),
  'card-list-micro': blockList('/pages_microPage/product_List/imgtxt_list', ofGroup),
  'activity-list': blockList('/pages_cart/product_List/actuve_list', ofGroup),
  'activity-list-micro': blockList('/pages_microPage/product_List/actuve_list', ofGroup),
  'floating-button-list': blockList('/pages_cart/product_List/floatBtnList', shop => ({ goods_type: 2, id: idsOf(someGoods(shop)) })),
  'hotspot-list': blockList('/pages_cart/product_List/hotspot_list', ofGroup),
  'advert-list': blockList('/pages_cart/product_List/classifybannerlist', ofSelection('ad_id')),
  'advert-list-micro': blockList('/pages_microPage/product_List/classifybannerlist', ofGroup),

  'flash-sale-list': generic({ fromsnapup: 1 }),
  'group-buy-list': generic({ fromgroup: 1, title: '拼团好货' }),
  'icon-list': generic(shop => ({ fromicon: 1, iconid: landings(shop).iconAreas[0].id, title: '大牌美妆' })),
  'coupon-list': generic(shop => ({ fromCoupon: 1, goods_category_id: shop.goods.categories[0].id, goods_category_level: 1, title: '限购优惠券' })),
  'sold-out-list': generic(shop => ({ fromGoodsCoupon: 1, goods_ids: idsOf([shop.seeds.goods.tea, shop.seeds.goods.cheese]), title: '商品优惠券' })),

  'new-user-list': {
    route: '/pages_cart/newUserMore/newUserMore',
    // This page gets its goods from storage, not from the query, so the rows must be complete
    // here. The promotional price is copied to `purchase_price`, which stays undefined for goods
    // without a promotion.
    storage: shop => ({ newUserGoods: [shop.seeds.goods.newUser].map(goods => ({ ...shop.goods.row(goods), purchase_price: shop.activities.promotionOf(goods)?.promotional_goods_price })) }),
    shows: '立即购买',
  },
  'todays-picks': { route: '/pages_microPage/todayRecommend/todayRecommend', storage: shop => ({ todayRecomendGoods: someGoods(shop).map(shop.goods.row) }), shows: '立即购买' },

  'floor': { route: '/pages_cart/floorPages/floorPages', query: shop => ({ id: landings(shop).floors[0].id }), as: 'lin', shows: '热销指数:' },
  'floor-micro': { route: '/pages_microPage/floorPages/floorPages', query: shop => ({ id: landings(shop).floors[1].id }), shows: '热销指数:' },
  'banner': { route: '/pages_cart/swiperInfo/swiperInfo', query: shop => ({ id: landings(shop).banners[1].id }), shows: '￥' },
  'banner-micro': { route: '/pages_microPage/swiperInfo/swiperInfo', query: shop => ({ id: landings(shop).banners[2].id, img_high: 180 }), shows: '￥' },
  'magic-cube': { route: '/pages_cart/swiperInfo/swiperInfo', query: shop => ({ id: landings(shop).cube.id, frommagic: 1 }), shows: '已售罄' },
  'icon-area': { route: '/pages_cart/adamas_area/adamas_area', query: shop => ({ iconid: landings(shop).iconAreas[0].id }), shows: '¥' },

  'overseas': { route: '/pages_cart/OverseasDirectMail/OverseasDirectMail', as: 'lin', shows: '加入购物车' },
  'overseas-none': { route: '/pages_cart/OverseasDirectMail/OverseasDirectMail', shop: shop => shop.override(overseasColumns, () => ({ topColumn: null })), shows: '暂未开启' },
  'overseas-hall': { route: '/pages_cart/OverseasDirectMail/VajraDistrict', query: shop => ({ id: shop.use(showcases).overseas.halls[0].id }), shows: '立即购买' },
  'overseas-hot-sale': { route: '/pages_cart/OverseasDirectMail/TopPublicity', shows: '立即购买' },
  'overseas-offers': { route: '/pages_cart/OverseasDirectMail/TimeSpecial', shows: '立即购买' },

  'flash-sale': { route: '/pages_cart/flashPages/flashPages', as: 'lin', shows: '立即抢' },
  'flash-sale-none': { route: '/pages_cart/flashPages/flashPages', shop: (shop) => { shop.use(showcases).flashSale.isOpen = false }, query: shop => ({ id: shop.use(showcases).flashSale.id }), shows: '暂无更多' },
  'flash-sale-banner': { route: '/pages_cart/flashPages/swiperInfo', query: shop => ({ id: shop.use(showcases).flashSale.banners[1].id }), shows: '已售罄' },
  'subsidy': { route: '/pages_cart/subsidy/subsidy', as: 'lin', shows: '补贴价' },
  'subsidy-preview': { route: '/pages_cart/subsidy/subsidy', as: 'lin', shop: (shop) => { shop.use(showcases).subsidy.startsIn = HOUR }, shows: '补贴价' },
  'subsidy-none': { route: '/pages_cart/subsidy/subsidy', shop: shop => shop.override(todaysRush, () => refuse('暂无活动')), shows: '暂无活动' },
  'subsidy-rules': { route: '/pages_cart/subsidy/subsidyContent', storage: { subsidycontent: RULES }, shows: '补贴说明' },
  'price-cuts': { route: '/pages_cart/lowPrice/lowPrice', shows: '今日限时购' },
  'price-cuts-none': { route: '/pages_cart/lowPrice/lowPrice', shop: (shop) => { shop.use(showcases).priceCut.until = 0 }, shows: '暂无数据' },
  'new-brands': { route: '/pages_cart/cuttingBrand/cuttingBrand', shows: '￥' },
  'own-brand': { route: '/pages_cart/ownBrand/ownBrand', as: 'lin', shows: '立即购买' },
  'own-brand-one-coupon': { route: '/pages_cart/ownBrand/ownBrand', as: 'lin', shop: shop => shop.use(showcases).brandCoupons.shift(), shows: '使用时间' },
  'special': { route: '/pages_microPage/specialActivities/specialActivities', shows: '去下单' },
  'half-price': { route: '/pages_cart/halfPrice/halfPrice', shows: '第2件半价' },
  'half-price-none': { route: '/pages_cart/halfPrice/halfPrice', shop: (shop) => { shop.use(showcases).halfPrice.until = 0 }, shows: '暂无商品' },
})
