import { cents } from '@/common/utils/money'
import type { Page } from '@/kit/page'
import { toast } from '@/kit/toast'
import type { Cost, ExchangeRecord, PointsExchangeItem } from './api'
import { ExchangeStatus, ExchangeType } from './api'

/** "+9.9元", or nothing for an item without cash on top. */
export const cashPart = ({ need_money }: Cost) => cents(need_money) > 0 ? `+${need_money}元` : ''

/** Opens an item unless the shopper is known to have too few points for it. */
export function openItem(page: Page, { id, need_integral }: PointsExchangeItem, points: number | undefined) {
  if (points !== undefined && need_integral > points) toast('积分不足')
  else page.navigateTo('/pages_cart/pointShop/getPointGood', { id })
}

/** What is left to do with an exchange. */
export function recordState({ type, status }: ExchangeRecord): { isSpent?: boolean, canCopy?: boolean, canClaim?: boolean, label?: string } {
  if (type === ExchangeType.redEnvelope || type === ExchangeType.balance) return { isSpent: true, label: '兑换成功' }
  if (type !== ExchangeType.goods && type !== ExchangeType.coupon) return {}
  const isGoods = type === ExchangeType.goods
  if (status === ExchangeStatus.expired) return { isSpent: true, canCopy: true, label: isGoods ? '已失效' : '' }
  if (status === ExchangeStatus.claimed) return { isSpent: true, label: isGoods ? '已领取' : '' }
  return { canCopy: true, canClaim: true }
}
