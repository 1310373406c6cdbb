import { toast } from '@/kit/toast'

/** The server has no request that recharges a card. Once it has one, order and pay it here, as `useWechatOrder` does. The amount is in cents. */
export function rechargeCard(_order: { card_id?: string, amount: number }) {
  toast('储值卡充值暂未开通', { ms: 2000 })
}
