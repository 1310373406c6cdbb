/*
 * Answers with the layout of the user centre and with the order counts beside it. The layout is a
 * list of pairs of component name and content, numbered by position. Contents that depend on
 * `styles` are built by functions at request time, so a change of style shows at the next request,
 * while the fixed ones are constants. The menus join fixed service links with links that the
 * decoration core gathers from the features.
 */
import type { Assets, EquityCard, Orders, PictureAds, Profile, Recommended, Tools } from '@/decoration/user-centre/api'
import { orderNum, userCentreLayout } from '@/decoration/user-centre/api'
import { OrderStatus } from '@/orders/api'
import type { BlockContent, MenuLink } from '#demo/core/decoration'
import { SORTS } from '#demo/core/goods'
import type { Shop } from '#demo/core/shop'
import { cutout, glyph } from '#demo/media/pictures'
import { tile } from '#demo/media/tiles'
import { listedOrders } from '#demo/records/order'

/**
 * Spread this first in a block's style, so that the values written after it win.
 */
const CARD = { background_color: '', top_margin: 10, about_margin: 12, bottum_margin: 0, component_background_color: '#fff', top_fillet: 10, bottum_fillet: 10 }
/**
 * Must equal the `component_id` that the layout hands out to `vip_com`. That block is second in
 * the list, index 1 plus 1, so moving it means changing this number too.
 */
const EQUITY_CARD_ID = 2

/** They come before the links that the features add: these are what a shopper looks for first. */
const SERVICES: MenuLink[] = [
  { title: '地址管理', url: '/pages_user/address/address_list', icon: 'round-pushpin', hue: 0 },
  { title: '实名认证', url: '/pages_user/realCert/realCert', icon: 'identification-card', hue: 210 },
  { title: '店铺设置', url: '/pages_user/shopSet/shopSet', icon: 'convenience-store', hue: 30 },
  { title: '联系客服', url: '/pages_user/service/service', icon: 'headphone', hue: 200 },
  { title: '意见反馈', url: '/pages_user/advice_feedback/advice_feedback', icon: 'memo', hue: 45 },
  { title: '帮助中心', url: '/pages_user/aboutMe/aboutMe', icon: 'light-bulb', hue: 50 },
  { title: '账号设置', url: '/pages_user/edit_msg/edit_msg', icon: 'gear', hue: 220 },
]

/**
 * The entries of `count` carry keys and names but no amounts. The card has no margin or rounding
 * at its top, unlike the others that use `CARD`.
 */
const assets: BlockContent<typeof Assets> = {
  AssetInformationComponentInfo: {
    goods_collect_icon: glyph('heart', 350),
    goods_collect_title: '商品收藏',
    browse_records_icon: glyph('history', 210),
    browse_records_title: '浏览记录',
    my_wallet_icon: glyph('gift-card', 20),
    my_wallet_title: '我的红包',
    count: [{ key: 'user_integral', name: '积分' }, { key: 'coupon', name: '优惠券' }, { key: 'group_envelope', name: '补贴红包' }, { key: 'user_money', name: '余额' }, { key: 'my_wallet', name: '我的钱包' }],
  },
  AssetInformationComponentStyle: { ...CARD, top_margin: 0, top_fillet: 0 },
}

/**
 * `type` comes from the position, from 1 for 待付款 to 5 for 退款/售后. An entry put in the middle would
 * renumber those after it.
 */
const orders: BlockContent<typeof Orders> = {
  OrderComponentInfo: {
    component_title: '我的订单',
    button_title: '全部订单',
    list: [['待付款', 'wallet'], ['待发货', 'package'], ['待收货', 'truck-delivery'], ['已完成', 'clipboard-check'], ['退款/售后', 'receipt-refund']]
      .map(([title, icon], i) => ({ type: i + 1, status: 1, title, icon: glyph(icon, 8) })),
  },
  OrderComponentStyle: CARD,
}

/**
 * Serves both the everyday menu, whose layout follows `styles.tools`, and the further menus, which
 * are given layout 1. Each link's icon name and hue become a picture here.
 */
const menu = (component_title: string, links: MenuLink[], layout: number): BlockContent<typeof Tools> => ({
  ServiceComponentInfo: { component_title, list: links.map(({ title, url, icon, hue }) => ({ title, url, icon: cutout(icon, hue), status: 1 })) },
  ServiceComponentStyle: { ...CARD, layout },
})

export function composeUserCentre(shop: Shop) {
  const { on, goods, decoration } = shop
  /** The merchant's choice between the styles of each block. */
  const styles = { background_type: 1, tools: 1, ads: 1, recommended: 1 }

  const profile = (): BlockContent<typeof Profile> => ({
    UserInfoComponentInfo: { background_type: styles.background_type, background_image: tile({ size: [750, 404], hue: 345, vivid: true }), avatar_type: '', avatar: '' },
  })
  // Can be a constant, since nothing in it depends on `styles`.
  const card: BlockContent<typeof EquityCard> = {
    VipComponentInfo: { equity_entrance: 1, background_type: 1, welfare_privilege_type: 1, equity_goods_type: 1, exclusive_discount_type: 1, component_id: EQUITY_CARD_ID },
  }
  // The second picture links to whichever goods come first in the shop when the request arrives.
  // There must be at least one, as the id of `all[0]` is read without a check.
  const ads = (): BlockContent<typeof PictureAds> => ({
    PictureAdvertisementComponentList: { top_margin: 10, about_margin: 12, bottom_margin: 0, background_color: '', fillet_number: 10, selected_color: '#fff', indicator_position: 4, indicator_type: 2 },
    PictureAdvertisementComponentStyle: {
      layout: styles.ads,
      list: [
        { id: 1, url_type: 1, url: '/pages_user/inviting/inviting', icon: tile({ size: [702, 200], hue: 352, vivid: true, title: '邀好友 领好礼', line: '好友注册，你们都有奖励', things: ['wrapped-gift', 'red-envelope', 'coin'] }) },
        { id: 2, url_type: 3, goods_id: shop.goods.all[0].id, icon: tile({ size: [702, 200], hue: 265, title: '本周明星单品', line: '一瓶焕亮，保税仓直发', things: ['serum', 'cherry-blossom', 'sparkles'], label: 'VÉGA' }) },
      ],
    },
  })
  // `toSorted` returns a copy, which keeps the shared list in its own order; `ads` relies on the
  // first place of that list. Fewer than ten goods are simply all shown. `goods.row` is passed as
  // a bare function, so it has to work without `this`.
  const recommended = (): BlockContent<typeof Recommended> => ({
    recommendedComponents: { show_style: styles.recommended, title_words: '为你推荐', words_color: '#22252b', font_size: 16, goods_title_show: 1, goods_title_color: '#22252b', goods_price_show: 1, goods_price_color: '#ff2d3b' },
    recommendedComponentsStyle: { bottom_background: '', top_padding: 4, side_padding: 12, bottom_padding: 0, components_background: '', goods_padding: 8, top_border_radius: 10, bottom_border_radius: 10 },
    recommendedGoodsData: goods.all.toSorted(SORTS.sold).slice(0, 10).map(goods.row),
  })

  // The first section becomes the everyday menu, so the order of these keys matters. The sections
  // are fetched once, but `links(visitor)` runs at each request and can depend on who is looking.
  const [everyday, ...otherMenus] = decoration.sections('tools', { 常用功能: ['orders'], 卡券与会员: ['benefits', 'points'], 我的活动: [], 推广赚钱: ['affiliate'] })

  // The ids follow the final order: the picture advertisement is sixth and gets 6, and the further
  // menus continue from 7. Several blocks are named `service_com`, so the id is what distinguishes
  // them.
  on(userCentreLayout, (_, { visitor }) => ([
    ['user_info_com', profile()],
    ['vip_com', card],
    ['Asset_information', assets],
    ['order_com', orders],
    ['service_com', menu(everyday.title, [...SERVICES, ...everyday.links(visitor)], styles.tools)],
    ['picture_advertisement', ads()],
    ...otherMenus.map(({ title, links }) => ['service_com', menu(title, links(visitor), 1)] as const),
    ['person_recommended_com', recommended()],
  ] as const).map(([component_name, component_data], i) => ({ component_id: i + 1, component_name, component_data })))

  on(orderNum, (_, { visitor }) => {
    // `listedOrders` turns one record into a list, and the count is of those listed orders rather
    // than of the records. Without a visitor the result is 0.
    const count = (status: OrderStatus) => visitor ? shop.orders.of(visitor).flatMap(listedOrders).filter(order => order.status === status).length : 0
    return {
      pendingPayment: count(OrderStatus.unpaid),
      toBeShipped: count(OrderStatus.toShip),
      toBeReceived: count(OrderStatus.shipped),
      afterSale: visitor ? decoration.orderCounts.afterSale(visitor) : 0,
    }
  })

  // `Object.assign` changes the object in place, which the functions above depend on: replacing it
  // would leave them reading the old one. The caller can also set a single style through `styles`.
  return { styles, useOtherStyles() { Object.assign(styles, { background_type: 2, tools: 2, ads: 2, recommended: 3 }) } }
}
