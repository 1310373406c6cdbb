import { buyGoods, forgetPurchase, lastPurchase, rememberGoods } from '@/checkout/purchase'
import { openGoods } from '@/common/utils/open-goods'
import type { GoodsDetail } from '@/goods/api'
import { goodsToBuyAgain, identityNeeded } from '@/goods/api'
import { confirm } from '@/kit/dialog'
import type { Page } from '@/kit/page'
import { stack } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { OrderListItem } from './api'
import { confirmReceiptOrder } from './api'

type Bought = Pick<OrderListItem, 'order_id' | 'goods_id' | 'goods_num' | 'goods_type' | 'spec_sku' | 'group_activity_id'>

const purchaseOf = ({ spec_sku, goods_id, goods_num }: Bought, goods: GoodsDetail): Parameters<typeof rememberGoods> => [
  { spec_sku, goods_id, goods_sku: goods.goods_sku, buy_num: goods_num },
  { goods_id: goods.goods_id, goods_name: goods.goods_name, image_url: goods.getGoodsImages.image_url },
]

const PAYMENT = '/pages_user/payment/payment'

/** Opens the payment page at once. The pay result offers the goods again if its record has arrived by then. */
export async function payOrder(page: Page, order: Bought) {
  const isOpened = page.navigateTo(PAYMENT, {
    address_type: identityNeeded(order.goods_type),
    order_id: order.order_id,
    ...order.group_activity_id ? { collage: 1, direct_purchase: 2 } : {},
  })
  if (!isOpened) return
  forgetPurchase()
  const reply = await call(goodsToBuyAgain, { id: order.goods_id })
  // A late reply must not replace the records of a later purchase.
  const { info, lines } = lastPurchase()
  const isPaying = stack.some(({ path, query }) => path === PAYMENT && sameId(query.order_id, order.order_id))
  if (reply.ok && isPaying && !info && !lines.length) rememberGoods(...purchaseOf(order, reply.data))
}

/** Goods that are in a promotion by now are shown first, since their price has changed. */
export async function buyAgain(page: Page, order: Bought) {
  const reply = await call(goodsToBuyAgain, { id: order.goods_id })
  if (!reply.ok) return toast(reply.msg)
  if (!page.isTop()) return
  const [info, goods] = purchaseOf(order, reply.data)
  if (!reply.data.promotional_data) return void buyGoods(page, info, goods)
  rememberGoods(info, goods)
  openGoods(page, goods)
}

/** Asks the shopper, then tells the server. True once the receipt is confirmed. */
export async function confirmReceipt(order_id: Id): Promise<boolean> {
  if (!await confirm({ text: '是否确认收货?', confirmText: '确认' })) return false
  const done = loading('确认收货中...', { blocks: false })
  const reply = await call(confirmReceiptOrder, { order_id })
  done()
  toast(reply.ok ? '操作成功' : reply.msg)
  return reply.ok
}
