/*
 * Runs a prize draw whose outcome is fixed by how often a shopper has drawn before, not by chance.
 * Each shopper has a counter of chances, fed by a free one per day and by three tasks with daily
 * limits, while all draws sit in one shared list. The endpoint checks and spends a chance and then
 * calls `draw`, which grants the prize and records it. The winners' list and a shopper's own
 * prizes are both read from that list.
 */
import { shoppingTask } from '@/checkout/payment/api'
import { hideMobile } from '@/common/utils/phone-number'
import { shareTask } from '@/goods/api'
import { buyChance, drawPrize, lotteryIndex, LotteryPrizeType, lotteryStatus, ownPrizes, shopWinners } from '@/points/lottery/api'
import { clockTime, DAY, dayOf, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { picture } from '#demo/media/pictures'
import type { Reward } from './rewards'
import { couponReward, figureOf, grant } from './rewards'

const CHANCE_PRICE = 100
/**
 * The keys must match the counters in `done`, because `isTaskOpen` looks up both with the same
 * task name.
 */
const DAILY_LIMITS = { share: 2, shopping: 2, integral: 5 }
const ICONS = { balance: 'money-bag', coupon: 'ticket', redEnvelope: 'red-envelope', points: 'coin' }

export function createLottery(shop: Demo) {
  const { on } = shop
  const settings = { template_type: 1 as 1 | 2 | 3 }
  /** A shopper's draws win these in turn; undefined wins nothing. */
  const prizes: (Reward | undefined)[] = [{ kind: 'points', amount: 88 }, couponReward(shop, '抽奖礼券', 800, 6900), undefined, { kind: 'redEnvelope', amount: 300 }, { kind: 'points', amount: 20 }, { kind: 'balance', amount: 150 }, undefined]
  /** The newest first. */
  const draws: { shopper: Shopper, prize?: Reward, at: number }[] = []
  // The empty `day` equals no real date, so the first call of `player` already brings the free
  // chance.
  const players = perShopper(() => ({ chances: 0, day: '', done: { share: 0, shopping: 0, integral: 0 } }))

  /** Each day brings one free chance, and the tasks start over. */
  function player(shopper: Shopper) {
    // The day changes lazily, on the first call of that day. Unused chances are kept, but days
    // without a call bring nothing: 2 chances left and three days away make 3, not 5.
    const state = players(shopper)
    if (state.day !== dayOf()) Object.assign(state, { chances: state.chances + 1, day: dayOf(), done: { share: 0, shopping: 0, integral: 0 } })
    return state
  }
  const isTaskOpen = (shopper: Shopper, task: keyof typeof DAILY_LIMITS) => player(shopper).done[task] < DAILY_LIMITS[task]
  function completeTask(shopper: Shopper | undefined, task: keyof typeof DAILY_LIMITS) {
    // A guest or a used-up limit is passed over silently, so sharing more often does no harm and
    // earns nothing.
    if (!shopper || !isTaskOpen(shopper, task)) return
    player(shopper).done[task]++
    player(shopper).chances++
  }

  const drawsOf = (shopper: Shopper) => draws.filter(draw => draw.shopper === shopper)
  // Leaves the chances alone, which lets the seeds draw freely; spending one is up to the caller.
  function draw(shopper: Shopper) {
    // Must count before the new draw is added. With no earlier draws the index is 0, and with
    // seven it is 7 % 7 = 0 again. Draws that win nothing are recorded too, or the shopper would
    // be stuck on the first undefined prize.
    const made = { shopper, prize: prizes[drawsOf(shopper).length % prizes.length], at: now() }
    if (made.prize) grant(shop, shopper, made.prize, '抽奖奖励')
    draws.unshift(made)
    return made
  }
  const prizeRecord = (prize?: Reward) => ({ prize_type: LotteryPrizeType[prize?.kind ?? 'none'], prize_num: prize ? figureOf(prize) : '' })

  on(lotteryStatus, () => ({ status: 1 }))
  on(lotteryIndex, (_, { shopper }) => {
    const { chances, done } = player(shopper)
    return {
      ...settings,
      title: '幸运九宫格',
      subtitle: `每天免费抽一次，${CHANCE_PRICE}积分再抽一次`,
      remain_time: chances,
      share_is_open: 1,
      share_num: DAILY_LIMITS.share,
      today_share_time: done.share,
      shopping_is_open: 1,
      shopping_num: DAILY_LIMITS.shopping,
      today_shopping_time: done.shopping,
      integral_is_open: 1,
      integral_num: DAILY_LIMITS.integral,
      today_integral_time: done.integral,
    }
  })
  on(drawPrize, (_, { shopper }) => {
    // Asking `player` first also credits the daily chance, so a shopper who draws without opening
    // the page still gets it.
    if (player(shopper).chances < 1) refuse('抽奖机会已用完')
    player(shopper).chances--
    const { prize } = draw(shopper)
    return { ...prizeRecord(prize), icon: picture(prize ? ICONS[prize.kind] : 'four-leaf-clover', { hue: 42, w: 300, h: 300, scale: 0.66 }) }
  })
  on(buyChance, (_, { shopper }) => {
    // The limit is tested before the points are taken, because `completeTask` would ignore a sixth
    // purchase without giving the points back.
    if (!isTaskOpen(shopper, 'integral')) refuse('今日兑换次数已用完')
    shop.wallets.points(shopper, -CHANCE_PRICE, '兑换抽奖机会')
    completeTask(shopper, 'integral')
    return withMessage('兑换成功，抽奖机会+1')
  })
  on(shareTask, (_, { visitor }) => completeTask(visitor, 'share'))
  on(shoppingTask, (_, { visitor }) => completeTask(visitor, 'shopping'))

  // The winners of the last days. Other shoppers' names and numbers never leave the shop in full.
  on(shopWinners, () => draws.filter(({ prize, at }) => prize && at > now() - 5 * DAY).slice(0, 30).map(({ shopper: { username, user_phone }, prize }) =>
    ({ ...prizeRecord(prize), user_name: username[0] + '*'.repeat(Math.min(2, username.length - 1)), user_phone: hideMobile(user_phone) })))
  // The filter keeps the order of `draws`, so a shopper sees the latest prizes first, including
  // the draws that won nothing.
  on(ownPrizes, (paging, { shopper }) => ({ data: paginate(drawsOf(shopper), paging, 'limit').map(({ prize, at }) => ({ ...prizeRecord(prize), create_time: clockTime(at) })) }))

  return { settings, player, draw }
}
