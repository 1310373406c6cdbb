import { computed, shallowRef } from 'vue'
import type { Refusal } from '@/common/composables/use-request'
import { useSendOnce } from '@/common/composables/use-send-once'
import { callWithTimeout } from '@/common/utils/timeout'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import type { QueryInput } from '@/kit/route'
import { host } from '@/kit/services/host'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import { keepVouchers } from '../payment/order-vouchers'
import type { Purchase } from '../purchase'
import { lastPurchase } from '../purchase'
import type { OrderCreated } from './api'
import { buyNow, channelsOrder, orderCart } from './api'
import type { OrderTrace } from './lost-order'
import { findOrders, unpaidOrders } from './lost-order'
import type { OrderChoices } from './order-form'
import { cartOrder, forgetSharer, goodsOrder, packageTerms, paymentQuery } from './order-form'

const ORDERS = '/pages_user/order_list/order_list'
const PAY_LATER = '订单已提交，请到我的订单中支付'

/** Enough to find a sent order and to open its payment, also from a reopened page. */
interface SentOrder extends OrderTrace { isCart: boolean, payment: QueryInput }

interface Options {
  /** What is on screen now. */
  choices: () => OrderChoices
  onRefused: (refusal: Refusal) => void
}

/** Sends the order once and opens its payment, even if the reply is late or lost. */
export function usePlaceOrder(purchase: Purchase, { choices, onRefused }: Options) {
  const page = usePage()
  const isCart = purchase.cartId.length > 0
  const isPackage = isCart && 'promotion_id' in packageTerms(page.query)

  const lastSent = shallowRef<{ order: SentOrder, choices: string }>()
  /** The order exists. `payment` is absent if its id is unknown; `isOnScreen` is false if it was sent with other choices. */
  const placed = shallowRef<{ payment?: QueryInput, isOnScreen: boolean }>()
  let earlier: Id[] | undefined

  const once = useSendOnce<OrderCreated | undefined, SentOrder>(attemptKeys(purchase, page.query), {
    action: '下单',
    records: ORDERS,
    onRefused,
    async check(order) {
      const found = await findOrders(order)
      return typeof found === 'string' ? found : { ...found, data: { order_id: '', orderIds: found.data } }
    },
    async onSuccess(created, _, order) {
      const isOnScreen = lastSent.value?.order === order && lastSent.value.choices === fingerprint(choices())
      placed.value = { isOnScreen }
      if (!order.isCart) forgetSharer(order.goods)
      const payment = await paymentOf(order, created)
      placed.value = { isOnScreen, payment }
      if (payment) keepVouchers(payment)
      if (payment && page.isTop()) await openPayment()
      else toast(PAY_LATER, { ms: 3000 })
    },
  })

  /** In the background, so that it never holds up an order. */
  async function noteEarlierOrders() {
    const unpaid = await unpaidOrders(isPackage, { nullIsEmpty: true })
    // An order that was sent meanwhile may be among them.
    if (!lastSent.value) earlier = unpaid?.map(order => order.order_id) ?? earlier
  }
  onShow(() => { if (!lastSent.value) void noteEarlierOrders() })

  function send() {
    const current = choices()
    const goods = current.preview.goods.map(({ goods_id, spec_sku, num }) => ({ goods_id, spec_sku, num }))
    const order: SentOrder = { goods, isPackage, earlier, isCart, payment: paymentQuery(current) }
    return once.send(() => {
      lastSent.value = { order, choices: fingerprint(current) }
      return isCart ? call(orderCart, cartOrder(current)) : call(buyNow, goodsOrder(current))
    }, order)
  }

  async function paymentOf(order: SentOrder, created?: OrderCreated): Promise<QueryInput | undefined> {
    const ids = idsOf(created) ?? await findOrders(order).then(found => typeof found === 'string' ? undefined : found.data)
    if (!ids) return undefined
    const channels = store.isChannels && !order.isCart && page.isOpen() ? await registerWithChannels(ids[0]) : {}
    return { ...channels, ...order.payment, ...ids.length > 1 ? { order_ids: ids.join() } : { order_id: ids[0] } }
  }

  async function openPayment() {
    const { payment, isOnScreen } = placed.value!
    const pays = payment && (isOnScreen || await confirm({ text: '之前提交的订单已生成，地址和金额以该订单为准', confirmText: '去支付', cancelText: '查看订单' }))
    if (pays) page.reLaunch('/pages_user/payment/payment', payment)
    else page.redirectTo(ORDERS)
  }

  return {
    send,
    openPayment,
    recheck: once.recheck,
    busy: once.busy,
    isUnknown: once.isUnknown,
    isPlaced: computed(() => Boolean(placed.value)),
    /** The page shows an order that is under way or made, so nothing on it may change. */
    isLocked: computed(() => Boolean(placed.value) || once.busy.value || (once.isUnknown.value && Boolean(lastSent.value))),
  }
}

/** What is being bought. A temporary cart line has a new id each time, so its goods names it. */
function attemptKeys({ cartId, buyGoodsInfo }: Purchase, { isbsgoods }: { isbsgoods?: string }) {
  const goods = isbsgoods ? lastPurchase().lines[0] : buyGoodsInfo
  return goods ? [`order:${goods.goods_id}:${goods.spec_sku}`] : cartId.map(id => `order:cart:${id}`)
}

const idsOf = (created?: OrderCreated) => created?.orderIds.length ? created.orderIds : created?.order_id ? [created.order_id] : undefined

const fingerprint = (choices: OrderChoices) => JSON.stringify([choices.purchase.cartId.length ? cartOrder(choices) : goodsOrder(choices), paymentQuery(choices)])

/** For a shopper who came from WeChat Channels. The order is paid even if this fails. */
async function registerWithChannels(order_id: Id) {
  const trace = await host.channelsTrace()
  if (!trace.ok) return {}
  const reply = await callWithTimeout(channelsOrder, { order_id, trace_id: trace.value })
  if (reply.ok) return { ccorder_id: reply.data?.order_id, out_order_id: reply.data?.out_order_id }
  toast(reply.msg)
  return {}
}
