/*
 * Runs three prize games on one shared engine. `createGame` keeps a game's plays in a single list,
 * newest first, and derives the daily allowance, the next outcome and the win lists from it.
 * `prizeGames` makes an instance for each game and translates its results into the reply that each
 * page expects, since their prize codes and their ways to report a loss differ.
 */
import type { PrizeRecords } from '@/games/api'
import { eggsEvent, eggsWinners, myEggsPrizes, NOT_WON, smashEgg } from '@/games/eggs/api'
import { flipCard, flipEvent, myFlipPrizes } from '@/games/flip/api'
import type { RewardKind } from '@/games/rewards'
import { drawScratchCard, myScratchPrizes, scratchEvent, scratchWinners } from '@/games/scratch/api'
import { clockTime, DAY, HOUR, now } from '#demo/core/clock'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { cutout } from '#demo/media/pictures'
import type { Reward } from './payouts'
import { cash, coupon, figure, isToday, payOut, points, runningTimes } from './payouts'

/** Every shopper's plays go through these in turn, so that each outcome is soon seen. */
const OUTCOMES = [points(50), undefined, coupon(1000, 9900), cash(188), undefined]
/**
 * Title, unit and picture for each kind of reward.
 */
const LOOKS = { cash: ['现金红包', '元', 'red-envelope'], points: ['积分奖励', '积分', 'coin'], coupon: ['优惠券', '元券', 'ticket'] }

interface Play { shopper: Shopper, at: number, reward?: Reward }
type Win = Required<Play>

function createGame(shop: Shop, name: string, winners: Shopper[]) {
  // Only the winning outcomes 0, 2 and 3 are used. The plays start a full day back, so they leave
  // today's allowance untouched.
  const plays = winners.map((shopper, i): Play => ({ shopper, at: now() - DAY - i * 5 * HOUR, reward: OUTCOMES[[0, 2, 3][i % 3]] }))
  // Without a shopper nothing matches, so a visitor who is not signed in sees the full allowance
  // and no wins.
  const playsOf = (shopper?: Shopper) => plays.filter(play => play.shopper === shopper)
  const game = {
    name,
    isOpen: true,
    /** 0: no limit. */
    perDay: 5,
    // This is also 0 when `perDay` is 0, so `play` tests `perDay` before it asks.
    left: (shopper?: Shopper) => Math.max(0, game.perDay - playsOf(shopper).filter(play => isToday(play.at)).length),
    wins: (among = plays) => among.filter((play): play is Win => Boolean(play.reward)),
    winsOf: (shopper?: Shopper): Win[] => game.wins(playsOf(shopper)),
    rules: (): string => `1. 每人每天有${game.perDay || '不限'}次机会，次日零点重置。\n2. 奖品有现金红包、积分和优惠券，中奖后自动发放到账户。\n3. 现金红包计入余额，优惠券7天内有效。\n4. 以不正当方式获得的奖品将被收回。`,
    play(shopper: Shopper) {
      if (!game.isOpen) refuse('活动未开启')
      if (game.perDay && !game.left(shopper)) refuse('今日次数已用完，明天再来吧')
      // Counts all the shopper's plays, not just today's, and must come before the new play is
      // added. A newcomer gets 50 points first, then nothing, then a coupon; a shopper with three
      // seeded wins starts at index 3, the cash.
      const reward = OUTCOMES[playsOf(shopper).length % OUTCOMES.length]
      plays.unshift({ shopper, at: now(), reward })
      if (reward) payOut(shop, shopper, reward, name)
      return reward
    },
  }
  return game
}

export function prizeGames(shop: Shop, winners: Shopper[]) {
  const { on } = shop
  const [eggs, scratch, flip] = ['砸金蛋', '刮刮乐', '翻牌'].map(name => createGame(shop, name, winners))

  // `codes` is a parameter because cash is 1 for the eggs but 3 for the scratch cards.
  function serveRecords(game: typeof eggs, all: PrizeRecords, mine: PrizeRecords, codes: Record<RewardKind, number>) {
    const row = ({ shopper: { username, user_phone }, at, reward }: Win) => ({ username, user_phone, prize_type: codes[reward.kind], prize_data: String(figure(reward)), create_time: clockTime(at) })
    on(all, () => ({ list: game.wins().map(row) }))
    on(mine, (_, { visitor }) => ({ list: game.winsOf(visitor).map(row) }))
  }

  serveRecords(eggs, eggsWinners, myEggsPrizes, { cash: 1, points: 2, coupon: 3 })
  on(eggsEvent, (_, { visitor }) => eggs.isOpen ? { title: '金蛋砸不停', surplus_number: eggs.left(visitor), day_num: eggs.perDay, activity_description: eggs.rules() } : [])
  on(smashEgg, (_, { shopper }) => {
    // A loss is reported as a refusal with its own code. The play is already recorded by then, so
    // it still uses up a turn.
    const reward = eggs.play(shopper) ?? refuse('很遗憾，未中奖', NOT_WON)
    const [prize_title, unit, icon] = LOOKS[reward.kind]
    // Cash of 188 cents reads "1.88元", and the coupon "10元券".
    return { prize_title, prize_name: figure(reward) + unit, prize_image: cutout(icon) }
  })

  serveRecords(scratch, scratchWinners, myScratchPrizes, { coupon: 1, points: 2, cash: 3 })
  on(scratchEvent, (_, { visitor }) => scratch.isOpen ? { name: '天天刮好礼', surplus_number: scratch.left(visitor), activity_description: scratch.rules() } : {})
  on(drawScratchCard, (_, { shopper }) => {
    const reward = scratch.play(shopper)
    // The outcome travels in the message alone, for a win as well as a loss.
    return withMessage(reward ? `恭喜获得${figure(reward)}${reward.kind === 'points' ? '积分' : `元${LOOKS[reward.kind][0]}`}` : '谢谢参与，再接再厉')
  })

  const times = runningTimes()
  // A coupon's figure goes into `voucher`, any other into `prize_value`.
  const flipPrize = (reward: Reward) => ({ prize_type: { cash: 1, coupon: 2, points: 3 }[reward.kind], ...reward.kind === 'coupon' ? { voucher: { money: figure(reward) } } : { prize_value: figure(reward) } })
  on(flipEvent, () => flip.isOpen ? { id: 1, name: '好运翻翻乐', rule: flip.rules(), ...times } : [])
  on(flipCard, (_, { shopper }) => {
    const reward = flip.play(shopper)
    return reward ? flipPrize(reward) : null
  })
  on(myFlipPrizes, (_, { shopper }) => flip.winsOf(shopper).map(({ reward, at }) => ({ ...flipPrize(reward), create_time: clockTime(at) })))

  return { eggs, scratch, flip }
}
