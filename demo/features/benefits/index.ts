/*
 * Sets up the benefits feature: it registers the endpoints for vouchers, gift cards, stored-value
 * cards and offers, then seeds two accounts and adds the links to the pages. The order matters,
 * because the seeds go through the same card store as the endpoints, and the links contain ids
 * that exist only after seeding. What it returns is what the examples reach through `shop.use`.
 */
import { defineFeature } from '#demo/core/features'
import { seedOrder } from '#demo/seeds/orders'
import { addAccount, addCrowd, avatar } from '#demo/seeds/people'
import { createGiftCards } from './gift-cards'
import { giftCardEndpoints } from './gift-endpoints'
import { servePackage, serveSharedOrders } from './offers'
import { seedGiftCards, seedStoredValue, seedVouchers } from './seeds'
import { serveShowcase } from './showcase'
import { CARD_CODES, storedValueEndpoints } from './stored-value'
import { voucherEndpoints } from './vouchers'

export default defineFeature((shop) => {
  const giftCards = createGiftCards(shop)
  const { writeOff } = voucherEndpoints(shop)
  giftCardEndpoints(shop, giftCards)
  storedValueEndpoints(shop)
  serveSharedOrders(shop)

  const role = `coupons, red envelopes, gift and stored-value cards (codes: LANQIAO for a coupon, ${CARD_CODES[0]} to …9 for a card)`
  const collector = addAccount(shop, role, { username: '温以宁', user_phone: '13514001400', avatar: avatar('tulip', 340) })
  const [friend] = addCrowd(shop, 1, 4)
  seedVouchers(shop, collector)
  // Writes off the second of the collector's offline coupons, which must have been seeded by then.
  writeOff(shop.coupons.of(collector).filter(({ offer }) => offer.offline)[1])
  seedStoredValue(shop, collector)
  const cards = seedGiftCards(shop, giftCards, collector, friend)
  // Belongs to the friend, who therefore cannot claim its coupons while other shoppers can.
  const sharedOrder = seedOrder(shop, friend, shop.seeds.goods.tea, { daysAgo: 1 })

  shop.decoration.addLinks(
    'tools',
    { title: '我的卡券', url: '/pages_user/my_env/my_env', icon: 'red-envelope', hue: 355 },
    { title: '礼品卡', url: '/pages_distribution/distribution/props/gift_card', icon: 'wrapped-gift', hue: 340 },
    { title: '储值卡', url: '/pages_microPage/storedValueCard/storedValueCard', icon: 'credit-card', hue: 40 },
  )
  // The recharge link names a card of the collector, so it serves no other visitor.
  shop.decoration.addLinks(
    'campaigns',
    { title: '美妆礼品', url: '/pages_user/beautyGifts/beautyGifts', icon: 'bouquet', hue: 340 },
    { title: '宠粉券包', url: '/pages_microPage/couponGift/couponGift', icon: 'admission-tickets', hue: 10 },
    { title: '好友送券', url: `/pages_cart/shareCoupon/shareCoupon?order_no=${sharedOrder.no}`, icon: 'love-letter', hue: 350 },
    { title: '拆礼物', url: `/pages_user/openGift/openGift?gift_card_id=${cards.bonded.id}`, icon: 'wrapped-gift', hue: 45 },
    { title: '储值卡充值', url: `/pages_microPage/storedValueCard/recharge?card_id=${shop.wallets.cards(collector).at(-1)!.id}`, icon: 'credit-card', hue: 220, serves: visitor => visitor === collector },
  )

  // The last two calls also register their endpoints, and return settings that can be changed
  // while the shop runs.
  return { collector, friend, cards, giftCards, sharedOrder, showcase: serveShowcase(shop), couponPackage: servePackage(shop) }
})
