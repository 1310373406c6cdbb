/*
 * Sells blind boxes at a fixed price. Opening one draws a prize and starts a trade, and the
 * trade's callback then counts the box and awards the prize, after which the prize requests can
 * find it. The returned `event` is the object that the handlers read, so a changed limit applies
 * at once.
 */
import { blindBoxEvent, boxPrize, boxPrizes, openBox, PrizeStatus } from '@/games/blind-box/api'
import { sameId } from '@/shell/schema'
import { clockTime } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { cheapest } from '#demo/core/goods'
import { perShopper } from '#demo/core/per-shopper'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { banner } from '#demo/media/banners'
import { runningTimes } from './payouts'

const ID = 1
/**
 * In cents. The rule's picture and text state 39.9 yuan on their own, so a new price has to be
 * changed there as well.
 */
const PRICE = 3990
const RULE = `<p><img src="${banner({ hue: 250, tag: '39.9元/盒', title: '惊喜盲盒', line: '盒盒有奖 包邮到家', button: '开一盒', things: ['wrapped-gift', 'lipstick', 'teddy-bear', 'sparkles'] })}"></p>
<p>1. 每盒39.9元，必得一件进口好物。</p><p>2. 开盒后请在“我的奖品”中填写收货地址。</p><p>3. 盲盒一经开启，不支持退换。</p>`

export function blindBoxes({ on, prizes, payments }: Shop, pool: Goods[]) {
  /** `limit` 0: any number of boxes. */
  const event = { limit: 3, ...runningTimes() }
  const bought = perShopper(() => ({ count: 0 }))
  // With a limit of 3 and two boxes bought, 1 is left. A limit of 0 also gives 0 here, which is
  // why `mayOpen` tests for that case first.
  const left = (shopper?: Shopper) => Math.max(0, event.limit - (shopper ? bought(shopper).count : 0))
  const mayOpen = (shopper?: Shopper) => !event.limit || left(shopper) > 0

  on(blindBoxEvent, (_, { visitor }) => ({ id: ID, event_name: '环球惊喜盲盒', rule: RULE, start_time: event.start_time, end_time: event.end_time, is_access: { is_access: mayOpen(visitor), remaining_times: left(visitor) } }))

  on(openBox, ({ event_id }, { shopper }) => {
    if (!sameId(event_id, ID)) refuse('活动不存在')
    if (!mayOpen(shopper)) refuse('开启次数不足')
    const available = pool.filter(cheapest)
    // The shopper's count walks through the goods and starts again at the end: a count of 5 with
    // four available gives index 1. With none available the remainder is NaN, the lookup gives
    // undefined, and the box is refused as sold out.
    const goods = available[bought(shopper).count % available.length] ?? refuse('盲盒已售罄')
    const prize = prizes.draw(goods, cheapest(goods))
    // The limit and the stock are tested again in the callback, because several trades can be open
    // at once and each passed the first test.
    const trade = payments.openTrade(PRICE, () => {
      if (!mayOpen(shopper) || !prize.variant.stock) return false
      bought(shopper).count++
      prizes.award(shopper, prize)
      return true
    })
    return { ...payments.wechatParams(trade), prize_id: prize.id }
  })

  on(boxPrizes, (_, { shopper }) => prizes.of(shopper).map(({ id, goods, variant, wonAt, claimed }) =>
    ({ id, create_time: clockTime(wonAt), goods: { goods_name: goods.name }, spec_sku: variant.key, status: claimed ? PrizeStatus.claimed : PrizeStatus.unclaimed })))

  on(boxPrize, ({ id }, { shopper }) => {
    const { goods, variant } = prizes.of(shopper).find(prize => sameId(prize.id, id)) ?? refuse('奖品不存在')
    return { id, goods: { image_url: goods.pictures[0], goods_name: goods.name, spec_sku: variant.key } }
  })

  return event
}
