/*
 * Describes ready-made views of the points mall, sign-in, lottery and membership card pages. An
 * example names a route and a text that the page shows, and may add a shopper, a query, stored
 * values or a change to the shop. Values that depend on seeded data are given as functions of the
 * shop, so they are looked up in the shop they receive and no generated id is written down here.
 */
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import { picture } from '#demo/media/pictures'
import { defineExamples } from '#demo/scenario'
import { CARD_RULES, OPENING_AGREEMENT, RENEWAL_NOTES } from './card-texts'
import points from './index'
import { SIGN_RULES } from './sign-in'

const MALL = '/pages_cart/pointShop'
const LOTTERY = '/pages_user/integral_draw/integral_draw'

/**
 * Passed as `as` without being called, since the shopper exists only inside a given shop.
 */
const member = (shop: Demo) => shop.use(points).member
/**
 * The index is a position in the mall's list of goods, so reordering that list changes which item
 * an example opens.
 */
const item = (index: number) => (shop: Demo) => ({ id: shop.use(points).mall.goodsItems[index].id })
/** The member's newest exchange of that goods. */
const exchangeOf = (index: number) => (shop: Demo) => {
  const { mall } = shop.use(points)
  // The `!` needs the seeded member to have exchanged this item. The examples below use positions
  // 0 and 2.
  return { id: mall.exchanges(member(shop)).find(({ item }) => item === mall.goodsItems[index])!.id }
}
/**
 * Changes the settings object of the shop it receives; the plain lottery example leaves the
 * template as it was set up.
 */
const layout = (template_type: 2 | 3) => (shop: Demo) => { shop.use(points).lottery.settings.template_type = template_type }
/**
 * Writes into the face object that the card's endpoint copies into its answers, so it must be
 * changed in place, not replaced. Type 1 is the default and needs no call.
 */
const cardFace = (background_type: 2 | 3, equity_card_background: string) => (shop: Demo) =>
  void Object.assign(shop.use(points).card.face, { background_type, equity_card_background })

/**
 * Some entries repeat figures held elsewhere and must be changed with them: `价值120.00元` matches
 * the four opening coupons, 10 + 20 + 30 + 60, and the stored terms 99 and 12.9 match the card
 * prices of 9900 and 1290 cents. Pages that read their text from storage get it through `storage`.
 * The sign-in guide takes the same rules as the rules page, but with the angle brackets escaped.
 */
export default defineExamples({
  'mall': { route: `${MALL}/pointShop`, as: member, shows: '累计签到:11次' },
  'mall-guest': { route: `${MALL}/pointShop`, shows: '精选好物' },
  'mall-goods': { route: `${MALL}/pointGoodsList`, as: 'lin', shows: '+9.9元' },
  'exchange': { route: `${MALL}/getPointGood`, as: member, query: item(1), shows: '（+9.9元）' },
  'exchanges': { route: `${MALL}/getHis`, as: member, shows: '兑换码：' },
  'no-exchanges': { route: `${MALL}/getHis`, as: 'xin', shows: '暂无数据' },
  'claim-gift': { route: `${MALL}/submitPointGoods`, as: member, query: exchangeOf(0), shows: '单件装' },
  'claim-cross-border': { route: `${MALL}/submitPointGoods`, as: member, query: exchangeOf(2), shows: '选择规格' },
  'ledger': { route: `${MALL}/myPoint`, as: member, shows: '每日签到' },
  'mall-rules': { route: `${MALL}/pointContent`, shows: '暂无内容' },

  'monthly-sign-in': {
    route: '/pages_cart/monthSign/monthSign',
    as: member,
    query: { logo: banner({ hue: 350, tag: '每日签到', title: '天天有惊喜', line: '逢8签到有好礼', button: '去签到', things: ['spiral-calendar', 'coin', 'wrapped-gift'] }) },
    shows: '签到立即 获得',
  },
  'sign-in-rules': { route: '/pages_cart/monthSign/signContent', storage: { signContent: SIGN_RULES }, shows: '不能补签' },
  'sign-in-guide': { route: '/pages_user/vipIndex/signContent', storage: { signContent: SIGN_RULES.replaceAll('<', '&lt;').replaceAll('>', '&gt;') }, shows: '不能补签' },

  'lottery': { route: LOTTERY, as: member, shows: '还有5次' },
  'lottery-yellow': { route: LOTTERY, as: member, shop: layout(2), shows: '立即分享' },
  'lottery-captioned': { route: LOTTERY, as: member, shop: layout(3), shows: '神秘好礼' },

  'card-offer': { route: '/pages_user/vipCard/vipCard', as: 'lin', shows: '价值120.00元' },
  'card': { route: '/pages_user/vipCard/vipCard', as: member, shows: '有效期至' },
  'card-coloured': { route: '/pages_user/vipCard/vipCard', as: member, shop: cardFace(2, 'linear-gradient(120deg, #16213e, #53354a)'), shows: '有效期至' },
  'card-pictured': { route: '/pages_user/vipCard/vipCard', as: 'lin', shop: cardFace(3, picture('crown', { hue: 42, w: 702, h: 320, scale: 0.4 })), shows: '开通省钱' },
  'card-rules': {
    route: '/pages_user/vipCard/vipContent',
    as: 'lin',
    query: { isvip: false },
    storage: { vipContent: CARD_RULES, equityCardTermList: [{ id: 1, type: 2, amount: 99 }, { id: 2, type: 3, amount: 12.9 }] },
    shows: '专属客服',
  },
  'opening-agreement': { route: '/pages_user/vipCard/openContent', storage: { vipContent: OPENING_AGREEMENT }, shows: '服务内容' },
  'renewal-notes': { route: '/pages_user/vipCard/renewContent', storage: { vipContent: RENEWAL_NOTES }, shows: '不会自动续费' },
  'savings': { route: '/pages_user/vipCard/saveMoney', as: member, shows: '权益价立省' },
  'card-shop': { route: '/pages_user/vipIndex/vipIndex', shows: '立即购买' },
  'new-arrivals': { route: '/pages_user/vipIndex/newArrivals', shows: '热销指数:' },
  'welfare': { route: '/pages_cart/welfare_month/welfare_month', as: member, shows: '点击领取' },
})
