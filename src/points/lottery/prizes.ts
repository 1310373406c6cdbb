import type { Winner } from '@/common/utils/winners'
import { sampleWinners } from '@/common/utils/winners'
import type { Prize, ShopWinner } from './api'
import { LotteryPrizeType } from './api'

const UNITS: Record<number, string | undefined> = {
  [LotteryPrizeType.balance]: '元现金余额',
  [LotteryPrizeType.coupon]: '元优惠券',
  [LotteryPrizeType.redEnvelope]: '元红包',
  [LotteryPrizeType.points]: '积分奖励',
}

/** Empty for an unknown kind. */
export function prizeText({ prize_type, prize_num }: Prize) {
  if (prize_type === LotteryPrizeType.none) return '谢谢惠顾'
  return UNITS[prize_type] ? prize_num + UNITS[prize_type] : ''
}

const SAMPLES = sampleWinners([1, 2, 3, 4, 4, 4, 2, 3, 4].map(prize_type => prizeText({ prize_type, prize_num: '12' })))

// Both leave a text that the server has masked as it is.
const maskName = ([first = '', ...rest]: string) => first + '*'.repeat(Math.min(2, rest.length))
const maskPhone = (phone: string) => phone && `${phone.slice(0, 3)}****${phone.slice(7)}`

/** The shop's winners, masked. Samples follow them while there are fewer than twenty. */
export function winnerLines(winners: ShopWinner[]): Winner[] {
  const real = winners.map(winner => ({ name: winner.user_name, phone: winner.user_phone, prize: prizeText(winner) }))
  return [...real, ...real.length < 20 ? SAMPLES : []].map(winner => ({ ...winner, name: maskName(winner.name), phone: maskPhone(winner.phone) }))
}
