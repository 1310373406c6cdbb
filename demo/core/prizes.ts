import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import type { Goods, Variant } from './goods'
import type { Order } from './orders'
import { now } from './clock'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import type { Shopper } from './shoppers'

/** Goods won in a game. Stock is taken at the win; it ships once the winner has claimed it with an address. */
interface Prize { id: number, goods: Goods, variant: Variant, wonAt: number, claimed?: { at: number, receiver: Order['receiver'] } }

export function createPrizes() {
  const of = perShopper<Prize[]>(() => [])
  const next = idSequence(150)

  /** A prize that is nobody's yet: a blind box is drawn before it is paid. */
  const draw = (goods: Goods, variant = goods.variants[0]): Prize => ({ id: next(), goods, variant, wonAt: now() })

  function award(shopper: Shopper, prize: Prize): Prize {
    if (!prize.variant.stock) refuse('奖品已发完')
    prize.variant.stock--
    of(shopper).unshift(prize)
    return prize
  }

  return {
    of,
    draw,
    award,
    give: (shopper: Shopper, goods: Goods, variant?: Variant) => award(shopper, draw(goods, variant)),
    claim(shopper: Shopper, id: Id | undefined, receiver: Order['receiver']) {
      const prize = of(shopper).find(prize => sameId(prize.id, id)) ?? refuse('奖品不存在')
      if (prize.claimed) refuse('奖品已领取，请勿重复领取')
      prize.claimed = { at: now(), receiver }
    },
  }
}
