import { useWechatOrder } from '@/checkout/wechat-pay'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { bookPreSale } from '@/promotions/pre-sale/api'
import { call } from '@/shell/api'
import type { Specification } from './specification'

/** Books pre-sale goods with a deposit, then opens the pre-sale orders, where the balance is paid. */
export function useDeposit() {
  const page = usePage()
  const records = '/pages_microPage/goodsPreSale/orderList'
  const { busy, buy } = useWechatOrder('pre-sale-deposit', { records, onPaid: () => leaveWithToast(page, '支付成功', { delay: 1000, to: () => page.navigateTo(records) }) })
  function buyPreGoods({ goods, spec_sku, buy_num }: Specification) {
    const event_id = goods.promotional_data?.pre_sale?.event.id
    if (!event_id) return toast('活动暂未开启')
    return buy(code => call(bookPreSale, { goods_id: goods.goods_id, spec_sku, event_id, quantity: buy_num, code }))
  }
  return { busy, buyPreGoods }
}
