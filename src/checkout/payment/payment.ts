import { computed, reactive, ref, watch } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { withTimeout } from '@/common/utils/timeout'
import { useLoad } from '@/common/composables/use-load'
import { checkSession, shopperInfo } from '@/common/api/session'
import type { CheckResult } from '@/common/composables/use-send-once'
import { useSendOnce } from '@/common/composables/use-send-once'
import { useTimers } from '@/common/composables/use-timers'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import { formatQuery } from '@/kit/route'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { config } from '@/shell/config'
import { getUserCenter } from '@/shell/loads'
import { queryPayment, shoppingTask } from './api'
import { benefitFields, loadBill } from './bill'
import { usePayTypes } from './pay-types'
import type { Outcome, PaymentOrder } from './pay-methods'
import { resultQuery } from './result-query'

const RESULT = '/pages_user/pay_result/success'
const PASSWORD = '/pages_user/edit_msg/props/edit_passWord'

/**
 * The payment of one order, or of several that were made together. While the outcome of an earlier payment is unknown,
 * no other one starts, whatever its pay type.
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
  /** After a payment the form stays on screen until the result page opens. */
  const state = computed(() => isPaid.value ? (isHandedOver.value ? 'paid' : 'unpaid') : bill.value?.state)

  const types = usePayTypes(query, () => order.data)

  /** Whether the shopper has a payment password; undefined if that could not be loaded. */
  let hasPassword: Promise<boolean | undefined> = Promise.resolve(undefined)
  async function getPayPassword() {
    const reply = await withTimeout(call(shopperInfo))
    if (!reply.ok) toast(reply.msg)
    return reply.ok ? reply.data.pay_password : undefined
  }

  /** The outcome of earlier payments. Only an order that could be read counts as unpaid. */
  async function check(): Promise<CheckResult<unknown>> {
    const read = await withTimeout(loadBill(query))
    if (read.ok) order.data = read.data
    const status = bill.value && await paymentStatus(bill.value.order_no)
    if (status === 'paid' || bill.value?.state === 'paid') return { data: undefined }
    return status === 'unpaid' && read.ok && !read.data.isUnverified ? 'not-done' : 'unknown'
  }

  const orderIds = (query.order_id || query.order_ids || '').split(',')
  const charge = useSendOnce<unknown>(orderIds.map(id => `payment:${id}`), {
    action: '支付',
    check,
    onSuccess: (_, msg) => succeed(msg, types.method?.needs === 'password' ? 300 : 1000),
    onRefused({ msg }) {
      toast(msg)
      // The order may have been paid or closed elsewhere.
      void order.load()
    },
  })
  const checks = useBusy()
  /** No timeout: the shopper may take long at an external provider. */
  const isPayingExternally = ref(false)
  const busy = computed(() => checks.busy.value || charge.busy.value || isPayingExternally.value || isPaid.value)
  const showsPassword = ref(false)

  async function pay() {
    const { method, card_id } = types
    if (busy.value) return
    if (!method) return toast('暂不支持该支付方式，请选择其他方式')
    if (method.needs === 'card' && !card_id) return toast('请选择储值卡')
    if (!await charge.canSend() || !await checks.run(isStillUnpaid) || !page.isTop() || busy.value) return
    if (method.needs === 'password') await checks.run(askPassword)
    else if (method.charge) await charge.send(() => method.charge!(paymentOrder(), card_id!))
    else await payExternally(method.pay!)
  }

  /** An external payment may have succeeded without the app knowing. */
  async function isStillUnpaid() {
    if (storage.get('orderNo') !== bill.value!.order_no) return bill.value!.state === 'unpaid'
    const result = await check()
    if (result === 'unknown') toast('支付结果尚未确认，请稍后再试', { ms: 2000 })
    if (typeof result === 'object') await succeed()
    return result === 'not-done' && bill.value!.state === 'unpaid'
  }

  async function askPassword() {
    if (await hasPassword === undefined) hasPassword = getPayPassword()
    const has = await hasPassword
    if (has === false) await leaveWithToast(page, '请先设置支付密码', { delay: 300, to: () => page.navigateTo(PASSWORD) })
    else showsPassword.value = has === true
  }

  /** False after a refusal: the sheet clears the digits. */
  const payWithPassword = async (password: string) => isPaid.value || await charge.send(() => types.method!.charge!(paymentOrder(), password)) !== 'refused'

  const paymentOrder = (): PaymentOrder => ({
    order_no: bill.value!.order_no,
    benefits: benefitFields(query),
    callback_url: `${config.webUrl}${RESULT}${formatQuery({ ...resultQuery(query, bill.value!, types.selectPay), isBuyItNow: undefined })}`,
    onLeaving: () => storage.set('isPay', true),
  })

  async function payExternally(start: (order: PaymentOrder) => Promise<Outcome>) {
    storage.set('orderNo', bill.value!.order_no)
    isPayingExternally.value = true
    const outcome = await start(paymentOrder()).finally(() => { isPayingExternally.value = false })
    if (outcome === 'paid') await succeed()
    if (outcome === 'unpaid') storage.remove('isPay')
    if (outcome === 'returned') void askIfPaid()
    if (outcome === 'refused') {
      storage.remove('orderNo')
      void order.load()
    }
  }

  const { after, clear } = useTimers()
  const isPolling = ref(false)

  /** After an external payment page: polls until the server answers, without blocking the page. */
  async function getPayStatus() {
    clear()
    isPolling.value = true
    const order_no = storage.get('orderNo') ?? ''
    const [status] = await Promise.all([paymentStatus(order_no), order.load()])
    // The reloaded order may have shown the payment already.
    if (isPaid.value || !page.isOpen()) return
    if (!status) return void after(1000, () => { if (isPolling.value && page.isShown()) void getPayStatus() })
    isPolling.value = false
    if (status === 'unpaid') toast('支付失败，请重新支付', { ms: 2000 })
    // It may have been another order's payment that was left open.
    else if (order_no === bill.value?.order_no) await succeed()
    else toast('上一笔订单已支付成功')
  }

  /** After an external payment page: asks the shopper once, unless the loaded order is paid already. */
  async function askIfPaid() {
    if (!bill.value || !page.isShown() || !storage.take('isPay')) return
    if (bill.value.state === 'paid' && storage.get('orderNo') === bill.value.order_no) return succeed()
    await confirm({ text: '支付是否已经完成？', confirmText: '已支付', cancelText: '未支付' })
    await getPayStatus()
  }

  async function succeed(msg = '', delay = 1000) {
    // A late reply can reach a reopened page before its order does.
    if (!bill.value) await order.load()
    if (isPaid.value) return
    if (!bill.value) return toast('支付成功')
    isPaid.value = true
    isPolling.value = false
    showsPassword.value = false
    // The keys may belong to another order by now.
    if (storage.get('orderNo') === bill.value!.order_no) {
      storage.remove('isPay')
      storage.remove('orderNo')
    }
    void call(shoppingTask)
    await leaveWithToast(page, msg || '支付成功', { delay, to: paySuccessCb })
  }

  function paySuccessCb() {
    if (page.navigateTo(RESULT, resultQuery(query, bill.value!, types.selectPay))) isHandedOver.value = true
  }

  if (!query.iSFromH5YeePay) void checkSession()
  void getUserCenter()
  watch(bill, (now, before) => {
    // Paid elsewhere while this page was open.
    if (now?.state === 'paid' && before) void succeed()
    else if (!isPayingExternally.value) void askIfPaid()
  })
  onShow(() => {
    hasPassword = getPayPassword()
    // Paid while the shopper was on another page.
    if (isPaid.value && !isHandedOver.value) paySuccessCb()
    else if (isPolling.value) void getPayStatus()
    // The question waits until the external page has closed.
    else if (!isPayingExternally.value) void askIfPaid()
  })

  return reactive({ order, bill, state, isPaid, types, busy, pay, showsPassword, payWithPassword, forget: () => page.navigateTo(PASSWORD), isPolling, isUnknown: charge.isUnknown, recheck: charge.recheck, paySuccessCb })
}

/** Undefined when no reply came. Any reply but "SUCCESS" counts as unpaid. */
async function paymentStatus(order_no: string): Promise<'paid' | 'unpaid' | undefined> {
  const reply = await withTimeout(call(queryPayment, { order_no }))
  if (reply.ok) return reply.data.trade_state === 'SUCCESS' ? 'paid' : 'unpaid'
  return reply.reason === 'refused' ? 'unpaid' : undefined
}
