import { computed, reactive, ref, watch } from 'vue'
import { checkSession } from '@/common/api/session'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import type { CheckResult } from '@/common/composables/use-send-once'
import { useSendOnce } from '@/common/composables/use-send-once'
import { leaveWithToast } from '@/common/utils/guards'
import { mapReply } from '@/common/utils/map-reply'
import { withTimeout } from '@/common/utils/timeout'
import { onShow, usePage } from '@/kit/page'
import { formatQuery } from '@/kit/route'
import { toast } from '@/kit/toast'
import { config } from '@/shell/config'
import { getUserCenter } from '@/shell/loads'
import type { Id } from '@/shell/schema'
import { benefitFields, loadBill } from './bill'
import { useExternalPayment } from './external-payment'
import { expectPayment } from './late-payments'
import { keepVouchers } from './order-vouchers'
import { isKnownPaid, rememberPaid } from './paid-orders'
import { usePayPassword } from './pay-password'
import { usePayTypes } from './pay-types'
import { paymentStatus, pendingPayments } from './pending-payments'
import { resultQuery } from './result-query'

const RESULT = '/pages_user/pay_result/success'

/**
 * The payment of one order, or of several that were made together. Nothing is paid twice, because `canPay` lets a payment
 * start only when
 * - no charge of any of these orders is without a known result (`useSendOnce`),
 * - no payment of any of them that went on outside the app has succeeded (`pending-payments.ts`), and
 * - all of them are unpaid, for the shop and for this phone (`paid-orders.ts`).
 */
export function usePayment() {
  const page = usePage()
  const { query } = page

  if (query.fromPoint !== 'true') keepVouchers(query)
  const order = useLoad(() => withTimeout(loadBill(query)), { onRefused: toastRefusal() })
  const bill = computed(() => order.data)
  const types = usePayTypes(query, () => order.data)
  const password = usePayPassword()

  const orderIds = (query.order_id || query.order_ids || '').split(',')
  /** The server takes the money itself, from the balance or a card. The request is remembered by its order numbers. */
  const charge = useSendOnce<string, string>(orderIds.map(id => `payment:${id}`), {
    action: '支付',
    check,
    onSuccess: (order_no, msg) => onPaid(order_no, msg, types.method?.needs === 'password' ? 300 : 1000),
    onRefused({ msg }) {
      toast(msg)
      // The order may have been paid, closed or changed elsewhere. The next payment must not start before that is on screen.
      return order.load()
    },
  })
  const external = useExternalPayment({ bill: () => order.data, reload: order.load, onPaid })

  /** What became of a charge without a reply. Only an order that could be read counts as unpaid. */
  async function check(charged: string): Promise<CheckResult<string>> {
    const [status, read] = await Promise.all([paymentStatus(charged), withTimeout(loadBill(query))])
    if (status === 'paid') return { data: charged }
    if (!read.ok) return 'unknown'
    if (read.data.state === 'paid') return { data: read.data.order_no }
    order.data = read.data
    return status === 'unpaid' ? 'not-done' : 'unknown'
  }

  /** Paid on this page: the form stays on screen until the result page has opened. */
  const success = ref<'shown' | 'left'>()
  const state = computed(() => success.value ? (success.value === 'left' ? 'paid' : 'unpaid') : bill.value?.state)

  const checks = useBusy()
  const busy = computed(() => checks.busy.value || charge.busy.value || external.isAway || Boolean(success.value))

  async function canPay() {
    const { amount } = types
    const isFree = await charge.canSend() && await checks.run(() => external.isStillUnpaid(bill.value!.order_no))
    if (!isFree || bill.value!.state !== 'unpaid' || !page.isTop() || busy.value) return false
    // Another payment page may have learnt of it since this one read the order.
    if (isKnownPaid(bill.value!.order_no)) {
      await onPaid(bill.value!.order_no)
      return false
    }
    // The checks may have read the order again.
    if (types.amount !== amount) toast('支付金额已变化，请确认后再支付')
    return types.amount === amount
  }

  async function pay() {
    const { method, card_id } = types
    if (busy.value) return
    if (!method) return toast('暂不支持该支付方式，请选择其他方式')
    if (method.needs === 'card' && !card_id) return toast('请选择储值卡')
    if (!await canPay()) return
    if (method.needs === 'password') await checks.run(password.ask)
    else if (method.charge) await sendCharge(card_id!)
    else await external.pay(bill.value!.order_no, onLeaving => method.pay!({ ...beginPayment(), onLeaving }))
  }

  function beginPayment() {
    const { order_no, orders } = bill.value!
    expectPayment(orders)
    return {
      order_no,
      benefits: benefitFields(bill.value!),
      callback_url: `${config.webUrl}${RESULT}${formatQuery({ ...resultQuery(query, bill.value!, types.selectPay), isBuyItNow: undefined })}`,
    }
  }

  /** `input`: the password's digest, or the card's id. */
  function sendCharge(input: Id) {
    const sent = beginPayment()
    return charge.send(async () => mapReply(await types.method!.charge!(sent, input), () => sent.order_no), sent.order_no)
  }

  /** False after a refusal: the sheet clears the digits. An external payment may have succeeded while the sheet was open. */
  const payWithPassword = async (digest: string) => Boolean(success.value) || !await canPay() || await sendCharge(digest) !== 'refused'

  /** Every confirmed payment ends up here, also a late one of other orders, or of only some of these. */
  async function onPaid(order_no: string, msg = '', delay = 1000) {
    rememberPaid(order_no)
    pendingPayments.remove(order_no)
    // A late reply can reach a reopened page before its order does.
    if (!bill.value) await order.load()
    if (success.value) return
    if (!bill.value) return toast('支付成功')
    if (!isKnownPaid(bill.value.order_no)) {
      toast('上一笔订单已支付成功')
      return order.load()
    }
    success.value = 'shown'
    password.isAsking = false
    await leaveWithToast(page, msg || '支付成功', { delay, to: paySuccessCb })
  }

  function paySuccessCb() {
    // It may have been paid elsewhere.
    rememberPaid(bill.value!.order_no)
    if (page.navigateTo(RESULT, resultQuery(query, bill.value!, types.selectPay))) success.value = 'left'
  }

  if (!query.iSFromH5YeePay) void checkSession()
  void getUserCenter()
  watch(bill, (now, before) => {
    // Paid elsewhere while this page was open.
    if (now?.state === 'paid' && before) void onPaid(now.order_no)
    else void external.ask()
  })
  // Paid while the shopper was on another page.
  onShow(() => { if (success.value === 'shown') paySuccessCb() })

  return reactive({ order, bill, state, isPaid: computed(() => Boolean(success.value)), types, busy, pay, password, payWithPassword, isPolling: computed(() => external.isPolling), isUnknown: charge.isUnknown, recheck: charge.recheck, paySuccessCb })
}
