import type { Amount } from '@/common/utils/money'
import { cents, yuan } from '@/common/utils/money'
import type { GoodsDetail } from './api'

/** An amount in the goods' second currency; "" unless it has one. */
export function foreignPrice({ exchange_rate }: Pick<GoodsDetail, 'exchange_rate'>, amount: Amount): string {
  const { target_code = 'CNY', rate = 0 } = exchange_rate ?? {}
  return target_code === 'CNY' ? '' : `约 ${target_code} ${yuan(cents(amount) * rate)}`
}
