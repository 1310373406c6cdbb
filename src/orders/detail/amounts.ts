import type { Amount } from '@/common/utils/money'
import { cents, sum } from '@/common/utils/money'
import type { OrderDetail } from '../api'
import { ReducedMoneyType } from '../api'

type Money = Pick<OrderDetail, 'reducedMoney' | 'goods_money' | 'deliver_money' | 'real_total_money' | 'random_reduce' | 'pay_time'>

const { coupon, envelope, full, firstOrder, postageTrial, points } = ReducedMoneyType

/** Of several entries of one type the last counts. */
export const reduction = (order: Pick<Money, 'reducedMoney'>, type: number): Amount => order.reducedMoney.findLast(entry => entry.type === type)?.reduced_amount

/** The lines above the amount paid, with the digits that the server sent. */
export function amountLines(order: Money): [label: string, amount: string][] {
  const always: [string, Amount][] = [['优惠券:', reduction(order, coupon)], ['红包:', reduction(order, envelope)], ['满减金额:', reduction(order, full)]]
  const ifAny: [string, Amount][] = [
    ['首单立减:', reduction(order, firstOrder)],
    ['随机减:', order.random_reduce],
    ['付邮试用:', reduction(order, postageTrial)],
    ['积分抵现:', reduction(order, points)],
  ]
  return [
    ['商品总价:', `￥${order.goods_money || '0.00'}`],
    ['运费:', `+￥${order.deliver_money || '0.00'}`],
    ...[...always, ...ifAny.filter(([, amount]) => cents(amount) > 0)].map(([label, amount]): [string, string] => [label, `-￥${cents(amount) ? amount : '0.00'}`]),
  ]
}

/** In cents. A payment is at least one cent. A trial's reduction is not part of the total, so it is not subtracted. */
export function amountPaid(order: Money): number {
  if (!order.pay_time) return 0
  const reductions = [coupon, envelope, full, firstOrder, points].map(type => reduction(order, type))
  return Math.max(1, cents(order.real_total_money) - sum([...reductions, order.random_reduce]))
}
