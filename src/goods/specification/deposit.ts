import { useWechatOrder } from '@/checkout/wechat-pay'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { bookPreSale } from '@/promotions/pre-sale/api'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { Specification } from './specification'

interface Booked { goods_id: Id, spec_sku: string, quantity: number }

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The deposit that was just paid, for the pre-sale orders: the shop may still list it as unpaid. */
    paidDeposit: Booked
  }
}

/** Books pre-sale goods with a deposit, then opens the pre-sale orders, where the balance is paid. */
export function useDeposit() {
  const page = usePage()
  const records = '/pages_microPage/goodsPreSale/orderList'
  let booked: Booked | undefined
  const { busy, buy } = useWechatOrder('pre-sale-deposit', {
    records,
    onPaid() {
      storage.set('paidDeposit', booked)
      return leaveWithToast(page, '支付成功', { delay: 1000, to: () => page.navigateTo(records) })
    },
  })
  function buyPreGoods({ goods, spec_sku, buy_num }: Specification) {
    const event_id = goods.promotional_data?.pre_sale?.event.id
    if (!event_id) return toast('活动暂未开启')
    return buy((code) => {
      booked = { goods_id: goods.goods_id, spec_sku, quantity: buy_num }
      return call(bookPreSale, { ...booked, event_id, code })
    })
  }
  return { busy, buyPreGoods }
}
