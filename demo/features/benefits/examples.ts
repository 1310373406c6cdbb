/*
 * Lists example pages of the benefits feature, each with a route, the shopper who opens it and a
 * text under `shows`, and some with a query. Ids and card deadlines exist only in a running shop,
 * so they are read through functions that take the shop and call `shop.use(benefits)`. The helpers
 * at the top build the entries that share a page and differ in the card or the visitor.
 */
import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'
import benefits from './index'

const as = (shop: Demo) => shop.use(benefits).collector
/**
 * Derived from what the feature's setup returns, so renaming a seeded card there makes the
 * examples that use it fail to compile.
 */
type CardName = keyof ReturnType<typeof benefits.setup>['cards']
const card = (shop: Demo, name: CardName) => shop.use(benefits).cards[name]

const SHOWCASE = '/pages_user/beautyGifts/beautyGifts'
const CARDS = '/pages_microPage/storedValueCard/storedValueCard'
/**
 * Spread into two entries that differ in the visitor: the friend, who placed the order, and
 * another shopper, who can claim from it.
 */
const sharedOrder = { route: '/pages_cart/shareCoupon/shareCoupon', query: (shop: Demo) => ({ order_no: shop.use(benefits).sharedOrder.no }) } as const
/**
 * The deadline is read from the card when the query is built, since `until` changes when a card is
 * paid.
 */
const detail = (name: CardName) => ({ route: '/pages_distribution/distribution/props/gift_cardDetail', as, query: (shop: Demo) => ({ id: card(shop, name).id, expire_time: card(shop, name).until }) }) as const
// The receiver's two pages have no back button: a link at their foot leads home.
const open = (name: CardName) => ({ route: '/pages_user/openGift/openGift', as: 'xin', query: (shop: Demo) => ({ gift_card_id: card(shop, name).id }), deadEnd: true }) as const
/**
 * This page takes the card's id as `id`, while the unwrapping page above takes it as
 * `gift_card_id`.
 */
const claim = (name: CardName) => ({ route: '/pages_user/openGift/getGift', as: 'xin', query: (shop: Demo) => ({ id: card(shop, name).id }), deadEnd: true }) as const

export default defineExamples({
  hub: { route: '/pages_user/my_env/my_env', as, shows: '新人红包' },
  envelopes: { route: '/pages_user/my_env/myRedEnv', as, shows: '限购分组' },
  coupons: { route: '/pages_user/my_env/coupon', as, shows: '门店通用券' },
  noCoupons: { route: '/pages_user/my_env/coupon', as: 'xin', shows: '暂无优惠券' },
  subsidies: { route: '/pages_user/my_env/subsideEnv', as, shows: '活动名称：' },
  package: { route: '/pages_microPage/couponGift/couponGift', as: 'xin', shows: '一键领取' },
  sharedOrder: { ...sharedOrder, as: 'xin', shows: '立即领取' },
  ownSharedOrder: { ...sharedOrder, as: shop => shop.use(benefits).friend, shows: '不可领取' },

  showcase: { route: SHOWCASE, as, shows: '卡券' },
  cartShowcase: { route: SHOWCASE, as: 'xin', query: { title: '礼遇专场' }, shop: shop => Object.assign(shop.use(benefits).showcase, { ordersType: 2, windowSetting: 1 }), shows: '轻享心意' },
  buyGiftCard: { route: '/pages_user/newGiftCard/newGiftCard', as, query: ({ seeds: { goods: { cream } } }) => ({ goods_id: cream.id, spec_sku: cream.variants[0].key }), shows: '温泉水保湿面霜' },
  giftCards: { route: '/pages_distribution/distribution/props/gift_card', as, shows: '未送出' },
  giftCard: { ...detail('received'), shows: '顺丰速运' },
  unpaidGiftCard: { ...detail('unpaid'), shows: '未支付' },
  openGift: { ...open('bonded'), shows: '拆礼物' },
  expiredGift: { ...open('expired'), shows: '礼品卡已失效' },
  claimGift: { ...claim('bonded'), shows: '身份证号码' },
  claimOverseasGift: { ...claim('overseas'), shows: '身份证正面' },

  storedValueCards: { route: CARDS, as, shows: '有效期至：长期' },
  exchangeCard: { route: CARDS, as: 'xin', query: { index: 2 }, shows: '卡密兑换储值卡' },
  recharge: { route: '/pages_microPage/storedValueCard/recharge', as, query: shop => ({ card_id: shop.wallets.cards(as(shop))[0].id }), shows: '充值金额' },
})
