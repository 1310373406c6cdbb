/*
 * Runs a flash sale whose slots are computed from the clock and not stored. A slot's number fixes
 * its times, its status and its goods, so the same number gives a consistent answer in the slot
 * list, the goods list and the reminders. Two price cuts follow the same alternation as the slots,
 * so prices and lists agree on which goods are on sale. Reminders are the one thing kept per
 * shopper, and the returned `sale` carries the switch that closes the area.
 */
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { cancelFlashReminder, currentFlashSale, flashSaleBanner, flashSaleGroup, setFlashReminder, slotGoods, SlotStatus } from '@/showcases/flash-sale/api'
import { allFlashSaleGoods } from '@/showcases/lists/api'
import { percent, priceCut } from '#demo/activities/price-cut'
import { clockTime, HOUR, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Demo } from '#demo/index'
import { heading } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'
import type { Sources } from './sources'
import { byId } from './sources'

const SLOT = 2 * HOUR
/** Slots are numbered from the epoch, so one is running whenever the shop is open. */
const runningSlot = () => Math.floor(now() / SLOT)

/** A new slot starts every two hours. Two sets of goods take turns; a third stays on sale after its rush has ended. */
export function serveFlashSale(shop: Demo, { group }: Sources, goods: Goods[]) {
  const { on, activities } = shop
  // The first 22 goods make the two turns; whatever remains is the set that stays on sale.
  const turns = [goods.slice(0, 11), goods.slice(11, 22)]
  const leftOver = goods.slice(22)

  for (const [turn, goods] of turns.entries()) {
    // Gives the running slot if it belongs to this turn, otherwise the next one. With slot 100
    // running, turn 0 starts at 100 and turn 1 at 101; once 101 runs, turn 0 moves on to 102. The
    // parity must match `turns[id % 2]` in `slot`.
    const start = () => (runningSlot() + (runningSlot() + turn) % 2) * SLOT
    activities.add(priceCut(shop, {
      kind: 'flash_sale',
      goods,
      price: percent(62),
      limit: 2,
      // A getter, so the start is worked out when `from` is read and not when this object is
      // built.
      get from() { return start() },
      details: () => ({ flash_sale: { start_time: start(), end_time: start() + SLOT, preheat_setting: 0, state: start() > now() ? SlotStatus.coming : SlotStatus.running } }),
    }))
  }
  activities.add(priceCut(shop, { kind: 'flash_sale', goods: leftOver, price: percent(75), details: () => ({ flash_sale: { preheat_setting: 0, state: SlotStatus.hot } }) }))

  function slot(id: number) {
    // Splits the formatted time at its non-digits and skips the year. `Number` also drops leading
    // zeros, so a month of 05 is shown as 5.
    const [, month, day, hour] = clockTime(id * SLOT).split(/\D/).map(Number)
    const status = id < runningSlot() ? SlotStatus.hot : id > runningSlot() ? SlotStatus.coming : SlotStatus.running
    const record = { id, status, flash_sale_start: id * SLOT, flash_sale_end: (id + 1) * SLOT, flash_sale_start_num: hour, flash_sale_start_date: `${month}月${day}日` }
    const turn = turns[id % 2]
    // Rotates the goods so that a turn doesn't open with the same ones each time. With 11 goods,
    // slot 100 starts at index 2 and slot 102 at index 6.
    const lead = id * 2 % turn.length
    // An ended slot shows the leftover goods, since its own turn may already be coming up again.
    return { id, record, goods: status === SlotStatus.hot ? leftOver : [...turn.slice(lead), ...turn.slice(0, lead)] }
  }
  // The coming slots that repeat the running one's goods are left out: their goods are on sale already.
  const slots = () => [-1, 0, 1, 3, 5, 7, 9].map(offset => slot(runningSlot() + offset))
  // Text that isn't a number becomes `NaN`, fails the comparison and is refused along with zero
  // and negative ids.
  const slotOf = (id: Id) => Number(id) > 0 ? slot(Number(id)) : refuse('该场次不存在')

  // Goods are given as functions, so the first banner follows the running slot. `toSpliced` puts
  // the cheese in fourth place in a copy and leaves the group itself unchanged.
  const banners = [
    { title: '大牌闪购', line: '每两小时一场 低至 6 折', hue: 352, things: ['alarm-clock', 'perfume', 'lipColor'], goods: () => [...slot(runningSlot()).goods, ...leftOver] },
    { title: '环球美食日', line: '产地直采 限时尝鲜', hue: 18, things: ['wine', 'bar', 'cheese-wedge'], goods: () => group('环球寻味').goods.toSpliced(3, 0, shop.seeds.goods.cheese) },
  ].map(({ goods, ...art }, i) => ({ id: 31 + i, title: art.title, goods, image_path: tile({ ...art, size: [702, 240], button: '马上抢', label: 'LANQIAO' }) }))

  // The handlers read `isOpen` on each request, so a caller can close the sale after set-up.
  const sale = { id: 21, isOpen: true, running: () => ({ record: slot(runningSlot()).record, rows: slot(runningSlot()).goods.map(shop.goods.row) }), banners }

  on(currentFlashSale, () => ({ flash_sale_id: sale.isOpen ? sale.id : null }))
  on(flashSaleGroup, ({ id }) => sameId(id, sale.id)
    ? {
        flashSaleInfo: { title: '限时抢购', images: heading('整点开抢', 'FLASH SALE', '#fff'), is_show_banner: 0, is_rounding: 0 },
        flashSaleBanner: banners.map(({ id, image_path }) => ({ id, image_path })),
        flashSaleTime: sale.isOpen ? slots().map(({ record }) => record) : [],
      }
    : refuse('活动不存在或已结束'))
  on(flashSaleBanner, ({ id, ...paging }) => {
    const { title, image_path, goods } = byId(banners, id, '轮播图不存在或已下线')
    return { bannerInfo: { title, image_path, publicity_map: '', publicity_map_icon: heading('限时好价', 'TODAY ONLY', '#b3162b') }, goodsList: paginate(goods(), paging, 'limit').map(shop.goods.row) }
  })
  on(allFlashSaleGoods, paging => ({ list: paginate(banners[0].goods(), paging, 'size').map(goods => ({ ...shop.goods.row(goods), pro_goods_price: shop.goods.row(goods).goods_price })) }))

  /** Reminder ids by slot and goods. */
  const reminders = perShopper(() => new Map<string, number>())
  const nextReminderId = idSequence(500)

  // The key must have the form that setting a reminder writes: slot id, a space, goods id. Guests
  // get null.
  on(slotGoods, ({ flash_sale_time_id, ...paging }, { visitor }) => paginate(slotOf(flash_sale_time_id).goods, paging, 'size')
    .map(goods => ({ ...shop.goods.row(goods), appointment_id: (visitor && reminders(visitor).get(`${flash_sale_time_id} ${goods.id}`)) ?? null })))

  on(setFlashReminder, ({ flash_sale_time_id, goods_id }, { shopper }) => {
    const { record, goods } = slotOf(flash_sale_time_id)
    if (record.status !== SlotStatus.coming) refuse('该场次已开始，快去抢购吧')
    // Looked up among this slot's goods, so a reminder can't be set for goods of another turn.
    const key = `${record.id} ${byId(goods, goods_id, '该商品不在本场次中').id}`
    // A repeated request is harmless: the first reply may have been lost.
    const id = reminders(shopper).get(key) ?? nextReminderId()
    reminders(shopper).set(key, id)
    return withMessage('预约成功，开抢前将提醒您', { id })
  })
  on(cancelFlashReminder, ({ id }, { shopper }) => {
    // Searches the shopper's own reminders by value, so an id belonging to somebody else is
    // refused as not found.
    const [key] = [...reminders(shopper)].find(([, reminder]) => sameId(reminder, id)) ?? refuse('预约记录不存在')
    reminders(shopper).delete(key)
    return withMessage('已取消提醒')
  })
  return sale
}
