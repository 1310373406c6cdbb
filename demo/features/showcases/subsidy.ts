/*
 * Runs a daily rush at 80 percent of the price, with a preview of the next day and reminders. The
 * offers are built once and registered as activities, and each request turns them into rows for a
 * given day and visitor. Start time and preview hang on the `rush` object, which the handlers read
 * live and the caller receives, so a change to it shows in the next answer. Reminders are kept by
 * day and goods, so those for one day never count for another.
 */
import { cents, yuan } from '@/common/utils/money'
import { setSubsidyReminder, todaysRush, tomorrowsRush } from '@/showcases/subsidy/api'
import { percent, priceCut } from '#demo/activities/price-cut'
import { DAY, HOUR, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { tile } from '#demo/media/tiles'
import { avatar } from '#demo/seeds/people'
import type { Sources } from './sources'
import { byId } from './sources'

/**
 * The text promises one piece per person, which the `limit: 1` of the offers carries out, so the
 * two have to change together.
 */
export const RULES = `<h3>一、活动时间</h3><p>每天定时开抢，当日 24:00 结束，售完即止。</p>
<h3>二、补贴说明</h3><p>补贴由岚桥商城承担，下单时按补贴价结算，无需领券。活动结束后恢复原价。</p>
<p><img src="${tile({ size: [640, 220], hue: 8, title: '官方补贴', line: '正品保障 买贵必赔', things: ['money-bag', 'coin', 'red-envelope'], vivid: true })}" alt=""></p>
<h3>三、购买限制</h3><p>每件补贴商品每人限购 1 件。订单取消后，名额自动退回。</p>
<h3>四、开抢提醒</h3><p>点击“提醒我”，我们会在开抢前通过消息通知您。</p>`

/** Each day's rush has the day's number as its id. */
const today = () => Math.floor((now() + 8 * HOUR) / DAY)

/** The daily rush at subsidised prices. It has always begun this hour, unless an example sets `startsIn`. */
export function serveSubsidy(shop: Demo, { group }: Sources, share: Goods[]) {
  const { on, activities } = shop
  const rush = { startsIn: 0, hasPreview: true }
  // The time is cut down to the full hour: at 10:25 it gives 10:00, and with `startsIn` at one
  // hour 11:00. As it follows the clock, the start never falls further behind than the current
  // hour.
  const start = () => now() - now() % HOUR + rush.startsIn

  const offers = [shop.seeds.goods.officialSubsidy, ...share].map((goods, i) => {
    // Quotas vary between 20 and 49. The remainder is taken before the sum, so the first goods
    // gets 20, the second 27 and the sixth 20 + 35 % 30 = 25.
    const quota = 20 + i * 7 % 30
    // The third one is gone for today.
    const { cut } = activities.add(priceCut(shop, { kind: 'official_subsidy', goods: [goods], price: percent(80), limit: 1, left: i === 2 ? 0 : quota, get from() { return start() } }))
    // A made-up number of interested people, steady for each goods: id 12 gives 86 + 444 % 400 =
    // 130.
    return { id: goods.id, goods, quota, cut, interest: 86 + goods.id * 37 % 400 }
  })

  /** Who asked to be reminded, by day and goods. */
  const reminders = new Map<string, Shopper[]>()
  const remindersOf = (day: number, goods: Goods) => reminders.get(`${day} ${goods.id}`) ?? []

  // Day and visitor are fixed first, which leaves a function that fits `map`. The stock is what is
  // left of the cut for today, but the full quota for another day, so the goods sold out today is
  // available in tomorrow's list. Without a visitor, `appointment` is null.
  const rowOn = (day: number, visitor?: Shopper) => ({ goods, quota, cut, interest }: typeof offers[number]) => {
    const row = shop.goods.promotedRow(goods)
    const price = row.promotional_data?.promotional_goods_price
    return {
      ...row,
      subsidy_price: price,
      subsidy_money: yuan(cents(row.goods_price) - cents(price)),
      subsidy_stock: day === today() ? cut.left : quota,
      appoint_num: interest + remindersOf(day, goods).length,
      appointment: visitor && remindersOf(day, goods).includes(visitor) ? { official_item_id: day } : null,
    }
  }

  on(todaysRush, (paging, { visitor }) => ({
    officialSubsidy: { title: '官方补贴', subtitle: '大牌好物 天天补贴', preheating_setting: Number(rush.hasPreview), header_main_type: 1, list_background_type: 1, activity_rules: RULES },
    officialItem: { id: today(), time_node: start(), popular_recommendation_type: 1, popular_recommendation_data: group('本周精选').id, popular_level: 1 },
    people: 2386,
    official_user_portrait: ['cat-face', 'panda', 'fox', 'sunflower', 'koala'].map((face, i) => avatar(face, i * 67)),
    officeGoodsList: paginate(offers, paging, 'limit').map(rowOn(today(), visitor)),
  }))
  // The offers are reversed on a copy, so tomorrow's list opens with different goods while today's
  // order stays.
  on(tomorrowsRush, (paging, { visitor }) => ({
    officialItem: { id: today() + 1 },
    officeGoodsList: paginate(offers.toReversed(), paging, 'limit').map(rowOn(today() + 1, visitor)),
  }))
  on(setSubsidyReminder, ({ goods_id, official_item_id }, { shopper }) => {
    const day = Number(official_item_id)
    // Tomorrow can be reserved at any time, but today only while `startsIn` is set, because
    // otherwise the rush has already begun. Days change at midnight eight hours ahead of UTC, as
    // `today` adds those hours before dividing.
    if (day !== today() + 1 && !(day === today() && rush.startsIn)) refuse('该场次已开始或已结束')
    const { goods } = byId(offers, goods_id, '该商品不在本场次中')
    // A second request is refused, so `appoint_num` counts each shopper once per day and goods.
    if (remindersOf(day, goods).includes(shopper)) refuse('您已预约过此商品')
    reminders.set(`${day} ${goods.id}`, [...remindersOf(day, goods), shopper])
    return withMessage('预约成功')
  })
  // This must be the same object that `start` and the handlers read; a copy would cut off later
  // changes.
  return rush
}
