/*
 * Serves a page of four coupons and some hot goods, hands those coupons to members, and lists new
 * goods. The coupon offers are made once at start-up, and both the page and the claim go by that
 * same list.
 */
import { yuan } from '@/common/utils/money'
import { cardWelfare, claimWelfareCoupon, weeklyNewGoods } from '@/points/equity-card/api'
import { sameId } from '@/shell/schema'
import type { Goods } from '#demo/core/goods'
import { inStock, SORTS } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import { couponReward } from './rewards'

/** The members' welfare page and the week's new goods. Anybody may look; only members may claim. */
export function createWelfare(shop: Demo, hotGoods: Goods[]) {
  const { on, coupons, goods: catalogue } = shop
  // The amounts add up to 5 + 15 + 40 + 80 = 140 yuan, the sum the banner's button promises.
  const offers = [[5, 0], [15, 129], [40, 399], [80, 799]].map(([money, minimum]) => couponReward(shop, '会员月度礼券', money * 100, minimum * 100).offer)
  // Returned to the caller and read on each request, so a later change shows at once.
  const settings = { isOpen: true, goods_type: 2, goods_type_id: catalogue.categories[0].id }

  on(cardWelfare, (_, { visitor }) => {
    if (!settings.isOpen) refuse('本月福利活动已结束')
    return {
      title: '会员福利月',
      background_color: '#fdeee4',
      advertise_image: banner({ hue: 22, tag: '权益卡会员专享', title: '会员福利月', line: '先领券，再享权益价', button: '领140元礼券', things: ['crown', 'ticket', 'wrapped-gift', 'sparkles'] }),
      coupon_list: offers.map((offer) => {
        const owned = visitor && coupons.of(visitor).find(coupon => coupon.offer === offer)
        // Null means not yet claimed, 1 claimed and unspent, 0 spent. Guests get null as well.
        return { id: offer.id, money: offer.amount / 100, threshold: offer.minimum ? 1 : 0, threshold_money: offer.minimum / 100, status: owned ? Number(!owned.spent) : null }
      }),
      hot_goods_list: hotGoods.map(({ id, name, pictures, variants, brand, origin, sold }) =>
        ({ goods_id: id, goods_name: name, image_url: pictures[0], spec_price: yuan(variants[0].price), title: `${origin.name} · ${brand.name}`, sub_title: `${sold}人已入手` })),
      goods_type: settings.goods_type,
      goods_type_id: settings.goods_type_id,
    }
  })
  on(claimWelfareCoupon, ({ id }, { shopper }) => {
    // Limits this endpoint to the four offers; other coupon ids end here, before membership is
    // looked at.
    if (!offers.some(offer => sameId(offer.id, id))) refuse('优惠券不存在')
    if (!shop.members.record(shopper)) refuse('开通权益卡后即可领取')
    coupons.receive(shopper, id)
    return withMessage('领取成功')
  })

  // `filter` makes a new array, so the sort leaves the catalogue's order alone. The cut to 24
  // comes before the paging and limits all pages together.
  on(weeklyNewGoods, paging => paginate(catalogue.all.filter(inStock).sort(SORTS.newest).slice(0, 24), paging, 'size').map(catalogue.row))

  return settings
}
