import type { Amount } from '@/common/utils/money'
import { cents, sum } from '@/common/utils/money'
import type { OrderDetail } from '../api'
import { ReducedMoneyType } from '../api'

type Reduced = Pick<OrderDetail, 'reducedMoney'>
type Money = Reduced & Pick<OrderDetail, 'goods_money' | 'deliver_money' | 'coupon_money' | 'envelope_money' | 'reduced_amount' | 'first_reduced_amount' | 'real_total_money' | 'random_reduce' | 'pay_time'>

const { coupon, envelope, full, firstOrder, postageTrial, points } = ReducedMoneyType

/** Of several entries of one type the last counts. */
export const reduction = (order: Reduced, type: number): Amount => order.reducedMoney.findLast(entry => entry.type === type)?.reduced_amount

/** What the amount below the lines is less: the amount paid, or the amount due, which knows no points and no pay type yet. */
const reductions = (order: Money): Record<'coupon' | 'envelope' | 'full' | 'firstOrder' | 'random' | 'points', Amount> => order.pay_time
  ? {
      coupon: reduction(order, coupon),
      envelope: reduction(order, envelope),
      full: reduction(order, full),
      firstOrder: reduction(order, firstOrder),
      random: order.random_reduce,
      points: reduction(order, points),
    }
  : { coupon: order.coupon_money, envelope: order.envelope_money, full: order.reduced_amount, firstOrder: order.first_reduced_amount, random: 0, points: 0 }

/** The lines above the amount paid, with the digits that the server sent. */
export function amountLines(order: Money): [label: string, amount: string][] {
  const off = reductions(order)
  const always: [string, Amount][] = [['优惠券:', off.coupon], ['红包:', off.envelope], ['满减金额:', off.full]]
  const ifAny: [string, Amount][] = [['首单立减:', off.firstOrder], ['随机减:', off.random], ['付邮试用:', reduction(order, postageTrial)], ['积分抵现:', off.points]]
  return [
    ['商品总价:', `￥${order.goods_money || '0.00'}`],
    ['运费:', `+￥${order.deliver_money || '0.00'}`],
    ...[...always, ...ifAny.filter(([, amount]) => cents(amount) > 0)].map(([label, amount]): [string, string] => [label, `-￥${cents(amount) ? amount : '0.00'}`]),
  ]
}

/** In cents. A payment is at least one cent. A trial's reduction is not part of the total, so it is not subtracted. */
export const amountPaid = (order: Money): number => order.pay_time ? Math.max(1, cents(order.real_total_money) - sum(Object.values(reductions(order)))) : 0
