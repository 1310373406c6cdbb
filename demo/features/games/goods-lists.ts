/*
 * Fills the shop with trial, watermark and wholesale goods and serves their list pages. Setup
 * registers price cuts and puts goods into the first trial event; the handlers then read the
 * catalogue, the promotions and the trial allowance on each request. The watermark and wholesale
 * lists are not stored but derived from the promotion that each goods has at that moment.
 */
import { yuan } from '@/common/utils/money'
import { LimitType, trialEvent, trialGoods, watermarkGoods, wholesaleGoods } from '@/games/goods-lists/api'
import { watermarkCut, wholesaleCut, wholesaleTiers } from '#demo/activities/campaign-cuts'
import { priceCut } from '#demo/activities/price-cut'
import type { Goods } from '#demo/core/goods'
import { cheapest } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'

const TRIAL_BANNER = banner({ hue: 160, tag: '只付邮费', title: '大牌免费试', line: '先试后买，喜欢再回购', button: '0元领取', things: ['package', 'lipstick', 'lotion-bottle', 'sparkles'] })
const WHOLESALE_BANNER = banner({ hue: 28, tag: '源头直采', title: '多买更便宜', line: '2件起批，低至6.8折', things: ['delivery-truck', 'package', 'coin', 'shopping-bags'] })

export function goodsLists(shop: Demo) {
  const { on, goods: catalogue, activities, promotions: { trials } } = shop
  const own = shop.seeds.goodsFor.games
  // A trial is free, whatever else the goods is on offer in.
  for (const cut of own.slice(0, 22).map((goods, i) => i % 2 ? watermarkCut(goods) : wholesaleCut(goods))) {
    // Even positions get a wholesale cut and odd ones a watermark cut, up to 11 of each. The
    // `terms` test switches the cut off for a trial, so the two offers do not mix.
    activities.add(priceCut(shop, { ...cut, goods: [cut.goods], terms: ({ trial }) => !trial }))
  }

  const [trial] = trials.events
  // Goods without a cheapest entry are dropped first, because the sort reads its price. `toSorted`
  // leaves the seed list in its order.
  trial.goods.push(...own.filter(cheapest).toSorted((a, b) => cheapest(a).price - cheapest(b).price).slice(0, 11))
  // Without a visitor there is no history to subtract, so the event's full allowance is shown.
  const left = (visitor?: Shopper, goods?: Goods) => visitor ? trials.left(visitor, trial, goods) : trial.times

  on(trialEvent, (_, { visitor }) => ({
    name: trial.name,
    img: TRIAL_BANNER,
    start_time: trial.from,
    end_time: trial.until,
    limit_type: trial.perGoods ? LimitType.perGoods : LimitType.perEvent,
    remainingTimesOfEvent: left(visitor),
    only_for_distributor: trial.distributorsOnly ? 1 : 0,
  }))
  on(trialGoods, (paging, { visitor }) => ({ data: paginate(trial.goods, paging, 'size').map(goods => ({ ...catalogue.row(goods), userRemainingTimesOfGoods: left(visitor, goods) })) }))

  // Goods without a price entry are left out here, which the wholesale handler relies on when it
  // reads `cheapest(goods).price`.
  const goodsIn = (kind: string) => catalogue.all.filter(goods => cheapest(goods) && activities.promotionOf(goods)?.promotional_goods_title === kind)
  on(watermarkGoods, paging => ({
    title: '周年庆特惠',
    data: paginate(goodsIn('watermark'), paging, 'size').map(catalogue.row),
  }))
  on(wholesaleGoods, paging => ({
    title: '批发专区',
    img: WHOLESALE_BANNER,
    data: paginate(goodsIn('shop_procurement'), paging, 'size').map((goods) => {
      // Only the first tier is shown, so `wholesaleTiers` has to return at least one.
      const [{ number, price }] = wholesaleTiers(cheapest(goods).price)
      return { ...catalogue.row(goods), number, spec_price: yuan(price) }
    }),
  }))

  return trial
}
