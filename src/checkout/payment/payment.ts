import { computed, reactive, ref, watch } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { withTimeout } from '@/common/utils/timeout'
import { useLoad } from '@/common/composables/use-load'
import { yuan } from '@/common/utils/money'
import { same } from '@/common/utils/same'
import { checkSession, shopperInfo } from '@/common/api/session'
import { useTimers } from '@/common/composables/use-timers'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import type { Query, QueryInput } from '@/kit/route'
import { formatQuery } from '@/kit/route'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { config } from '@/shell/config'
import { getUserCenter } from '@/shell/loads'
import type { Id } from '@/shell/endpoint'
import { queryPayment, shoppingTask } from './api'
import type { Bill } from './bill'
import { loadBill, namedBenefits } from './bill'
import { usePayTypes } from './pay-types'
import type { Outcome } from './ways'

const RESULT = '/pages_user/pay_result/success'
const PASSWORD = '/pages_user/edit_msg/props/edit_passWord'

/**
 * Orders on their way to being paid. An order is paid once: whoever is not sure what became of an attempt
 * asks the shop before the next one, and an answer that comes late still counts.
 */
export function usePayment() {
  const page = usePage()
  const { query } = page

  const order = useLoad(async () => {
    const reply = await withTimeout(loadBill(query))
    if (!reply.ok) toast(reply.msg)
    return reply
  })
  const bill = computed(() => order.data)
  const isPaid = ref(false)
  const isHandedOver = ref(false)
  /** A payment that has just been made keeps its page until the result opens. */
  const state = computed(() => isPaid.value ? (isHandedOver.value ? 'paid' : 'unpaid') : bill.value?.state)

  const types = usePayTypes(query, () => order.data)

  /** Undefined until the shop has said whether the shopper has a payment password. */
  let hasPassword: Promise<boolean | undefined> = Promise.resolve(undefined)
  async function getPayPassword() {
    const reply = await withTimeout(call(shopperInfo))
    if (!reply.ok) toast(reply.msg)
    return reply.ok ? reply.data.pay_password : undefined
  }

  const { busy, run } = useBusy()
  const asksPassword = ref(false)

  const pay = () => run(async () => {
    if (isPaid.value) return
    const { way, card_id } = types
    if (!way) return toast('暂不支持该支付方式，请选择其他方式')
    if (way.asks === 'password') {
      if (await hasPassword === undefined) hasPassword = getPayPassword()
      const has = await hasPassword
      if (has === false) return leaveWithToast(page, '请先设置支付密码', { delay: 300, to: () => page.navigateTo(PASSWORD) })
      asksPassword.value = has === true
      return
    }
    if (way.asks === 'card' && !card_id) return toast('请选择储值卡')
    await send(String(card_id ?? ''))
  })

  /** True: the password was taken, whatever became of the payment. */
  const payWithPassword = async (password: string) => await run(() => send(password)) !== 'refused'

  async function send(given: string): Promise<Outcome['state'] | undefined> {
    const { order_no } = bill.value!
    if (same(storage.get('orderNo'), order_no) && await settledBefore()) return
    storage.set('orderNo', order_no)
    const outcome = await types.way!.pay({
      order_no,
      benefits: namedBenefits(query),
      callback_url: `${config.webUrl}${RESULT}${formatQuery({ ...resultQuery(query, bill.value!, types.selectPay), isBuyItNow: undefined })}`,
      leaving: () => storage.set('isPay', true),
      late: (outcome) => { if (outcome.state === 'paid') void succeed(outcome) },
    }, given)
    if (outcome.state === 'paid') await succeed(outcome)
    if (outcome.state === 'unpaid') storage.remove('isPay')
    if (outcome.state === 'visited') void askShopper()
    if (outcome.state === 'unclear') void getPayStatus()
    if (outcome.state === 'refused') {
      storage.remove('orderNo')
      // The order may have been paid or closed elsewhere.
      void order.load()
    }
    return outcome.state
  }

  /** Nothing is sent while the shop can't say what became of the attempt before. */
  async function settledBefore() {
    const was = await whatBecame(bill.value!.order_no)
    if (was === 'paid') await succeed()
    return was !== 'unpaid'
  }

  const { after, clear } = useTimers()
  let retry: ReturnType<typeof after> | undefined
  const isAsking = ref(false)

  async function whatBecame(order_no: string): Promise<'paid' | 'unpaid' | undefined> {
    const [reply] = await Promise.all([withTimeout(call(queryPayment, { order_no })), order.load()])
    if ((reply.ok && reply.data?.trade_state === 'SUCCESS') || (bill.value?.state === 'paid' && same(order_no, bill.value.order_no))) return 'paid'
    return reply.ok || reply.reason === 'refused' ? 'unpaid' : undefined
  }

  /** Asks until the shop answers. Meanwhile the page stays free. */
  async function getPayStatus() {
    if (retry) clear(retry)
    isAsking.value = true
    const order_no = storage.get('orderNo') ?? ''
    const was = await whatBecame(order_no)
    // The payment's own answer may have come first.
    if (isPaid.value || !page.isOpen()) return
    if (!was) {
      retry = after(1000, () => { if (isAsking.value && page.isShown()) void getPayStatus() })
      return
    }
    isAsking.value = false
    if (was === 'unpaid') toast('支付失败，请重新支付', { ms: 2000 })
    // It may have been another order's payment that was left open.
    else if (same(order_no, bill.value?.order_no)) await succeed()
    else toast('上一笔订单已支付成功')
  }

  /** The shopper is back from a payment page: asked once, as soon as the order is there, and only if that doesn't tell. */
  async function askShopper() {
    if (!bill.value || !page.isShown() || !storage.take('isPay')) return
    if (bill.value.state === 'paid' && same(storage.get('orderNo'), bill.value.order_no)) return succeed()
    await confirm({ text: '支付是否已经完成？', confirmText: '已支付', cancelText: '未支付' })
    await getPayStatus()
  }

  async function succeed({ text, ms } = { text: '支付成功', ms: 1000 }) {
    if (isPaid.value) return
    isPaid.value = true
    isAsking.value = false
    asksPassword.value = false
    // By now it may stand for another order.
    if (same(storage.get('orderNo'), bill.value!.order_no)) {
      storage.remove('isPay')
      storage.remove('orderNo')
    }
    void call(shoppingTask)
    if (page.isShown()) await leaveWithToast(page, text, { delay: ms, to: paySuccessCb })
  }

  function paySuccessCb() {
    if (page.navigateTo(RESULT, resultQuery(query, bill.value!, types.selectPay))) isHandedOver.value = true
  }

  if (!query.iSFromH5YeePay) void checkSession()
  void getUserCenter()
  watch(bill, (now, before) => {
    // Paid in another way while this page was open.
    if (now?.state === 'paid' && before) void succeed()
    else if (!busy.value) void askShopper()
  })
  onShow(() => {
    hasPassword = getPayPassword()
    // Paid while the shopper was on another page.
    if (isPaid.value && !isHandedOver.value) paySuccessCb()
    else if (isAsking.value) void getPayStatus()
    // While a payment page is still open, the question waits.
    else if (!busy.value) void askShopper()
  })

  return reactive({ order, bill, state, isPaid, types, busy, pay, asksPassword, payWithPassword, forget: () => page.navigateTo(PASSWORD), isAsking, paySuccessCb })
}

/** What the result page is told of the payment. */
function resultQuery(query: Query, { order_no, total, coupon, envelope, is_assemble }: Bill, payType: Id): QueryInput {
  const { order_id, order_ids = '', collage, direct_purchase, delivery_type, isBuyItNow } = query
  const paid = { payType, payMoney: yuan(Math.max(0, total - coupon - envelope)) }
  const event = Number(isBuyItNow) ? isBuyItNow : undefined
  return order_id
    ? { order_id, collage, direct_purchase, is_assemble, order_no, ...paid, delivery_type, isBuyItNow: event }
    : { order_id: order_ids.split(',')[0], collage, direct_purchase, is_assemble: query.is_assemble, order_no, fromcart: 1, ...paid, isBuyItNow: event }
}
