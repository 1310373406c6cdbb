import { computed, reactive, ref } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { withTimeout } from '@/common/utils/timeout'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { announce, onAnnounced } from '@/shell/events'
import { goodsToBuyAgain } from '@/goods/api'
import { addToCart } from '@/cart/api'
import { buyGoods, forgetPurchase, lastPurchase } from '../purchase'
import { groupOfOrder, paymentGift } from './api'
import { earnedPoints, isKnownPaid, rememberPaid } from './paid-orders'
import { paymentStatus } from './pending-payments'

/** The rewards of a paid order, and the result page's actions. */
export function usePayResult() {
  const page = usePage()
  const { query } = page
  const order_no = query.order_no ?? ''
  const isSeveral = query.fromcart === '1'
  const isGroupBuy = query.collage === '1' && query.direct_purchase === '2'

  // The claims below would have it read again at once.
  const gift = useLoad(() => withTimeout(call(paymentGift, { order_no })), { immediate: false, reloads: false })
  async function loadGift() {
    const done = loading('请稍候')
    await gift.load()
    done()
  }
  const points = ref<number>()
  const gifts = loadGift()
  const showPoints = () => { points.value = earnedPoints(order_no) }
  showPoints()
  onAnnounced('pointsEarned', showPoints)
  void confirmPaid(order_no)
  const group = isGroupBuy ? withTimeout(call(groupOfOrder, { order_id: query.order_id ?? '' })).then(reply => reply.ok ? reply.data.group_activity_id : undefined) : undefined
  announce('reflashIndex', true)

  const opening = useBusy()
  let hasShownRebateGroup = false
  /** Opens the page for this kind of order, once the kind is known. */
  const toOrder = () => opening.run(async () => {
    await gifts
    const order = { order_id: query.order_id, order_no, fromSuccess: 1 }
    if (gift.data?.promotion_type === 4) {
      hasShownRebateGroup = true
      return page.navigateTo('/pages_microPage/groupRebate/groupRebateInfo', { group_id: gift.data.promotion_id })
    }
    // Back from all others leads to the user tab, never to this page again.
    if (Number(query.isBuyItNow)) return page.redirectTo('/pages_microPage/buyItNow/buyItNowOrderDetail', order)
    if (isSeveral) return page.redirectTo('/pages_user/order_list/order_list', { fromSuccess: 1 })
    const collage_id = await group
    if (collage_id) return page.redirectTo('/pages_user/pages_collage/collage_detail', { collage_id, code: 2, fromSuccess: 1 })
    page.redirectTo('/pages_user/order_detail/order_detail', order)
  })
  /** Back from a rebate group leads here, so opening it again would trap the shopper. */
  const leave = () => hasShownRebateGroup ? page.switchTab('/pages/user/user') : toOrder()

  const last = lastPurchase()
  const { busy, run } = useBusy()
  const buyAgain = () => run(async () => {
    const done = loading()
    await (last.info ? buyGoodsAgain() : fillCart())
    done()
  })

  /** Goods that have joined an activity since have another price, so their detail page opens first. */
  async function buyGoodsAgain() {
    const { info, goods } = last
    const reply = await call(goodsToBuyAgain, { id: goods!.goods_id })
    if (!reply.ok) return toast(reply.msg)
    if (reply.data.promotional_data) page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id: reply.data.goods_id })
    else buyGoods(page, info!, goods!)
  }
  async function fillCart() {
    const replies = await Promise.all(last.lines.map(line => call(addToCart, line)))
    const failed = replies.filter(reply => !reply.ok)
    toast(failed[0]?.msg ?? '')
    // Nothing was added: stay, so the shopper can retry.
    if (failed.length && failed.length === replies.length) return
    forgetPurchase()
    page.switchTab('/pages/cart/cart')
  }

  return reactive({
    query,
    gift,
    loadGift,
    points,
    last,
    toOrder,
    leave,
    buyAgain,
    busy,
    canBuyAgain: computed(() => isSeveral || Boolean(last.info) || last.lines.length > 0),
  })
}

/** A payment provider's page may have opened the result, whether or not it was paid. */
async function confirmPaid(order_no: string) {
  if (!isKnownPaid(order_no) && await paymentStatus(order_no) === 'paid') rememberPaid(order_no)
}
