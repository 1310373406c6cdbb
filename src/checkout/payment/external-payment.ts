import { reactive, ref } from 'vue'
import { useTimers } from '@/common/composables/use-timers'
import { RESEND_DELAY } from '@/common/utils/open-attempts'
import { explainUnknownResult } from '@/common/utils/unknown-result'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { quietly } from '@/shell/api'
import { untilSessionEnds } from '@/shell/session'
import type { Bill } from './bill'
import type { Outcome } from './pay-methods'
import { paymentStatus, pendingPayments } from './pending-payments'

interface Options {
  bill: () => Bill | undefined
  reload: () => Promise<unknown>
  /** The shop has confirmed this payment. It may be an earlier one, of other orders. */
  onPaid: (order_no: string) => unknown
}

/** Payments in another app or on a provider's page. Only the shop knows for certain how they ended. */
export function useExternalPayment({ bill, reload, onPaid }: Options) {
  const page = usePage()
  /** No timeout: the shopper may take long there. */
  const isAway = ref(false)

  async function pay(order_no: string, start: (onLeaving: () => boolean) => Promise<Outcome>) {
    let forget = () => {}
    function onLeaving() {
      // The shopper may have paid another way since, so nothing opens over another page.
      if (!page.isTop()) return false
      // An earlier payment of the same orders may still succeed, whatever becomes of this one.
      const isFirst = !pendingPayments.of(order_no).includes(order_no)
      pendingPayments.add(order_no)
      storage.set('isPay', true)
      // What the shopper accepted for an earlier payment doesn't cover this one.
      const doubt = doubts.get(order_no)
      doubts.delete(order_no)
      forget = () => {
        storage.remove('isPay')
        if (isFirst) pendingPayments.remove(order_no)
        if (doubt) doubts.set(order_no, doubt)
      }
      return true
    }
    isAway.value = true
    const outcome = await untilSessionEnds(start(onLeaving)).finally(() => { isAway.value = false })
    if (outcome === 'ended' || outcome === 'redirected') return
    if (outcome === 'returned') return ask()
    forget()
    if (outcome === 'paid') return onPaid(order_no)
    if (outcome === 'refused') await reload()
  }

  /** After the shopper was away: asks them once, then the shop. An order that the shop lists as paid needs no question. */
  async function ask() {
    const order = bill()
    if (!order || isAway.value || !page.isShown() || !storage.take('isPay')) return
    const isPaid = order.state === 'paid' && pendingPayments.of(order.order_no).length > 0
    if (!isPaid) await confirm({ text: '支付是否已经完成？', confirmText: '已支付', cancelText: '未支付' })
    await poll()
  }

  const isPolling = ref(false)
  const { after, clear } = useTimers()

  /** Repeats the question until the shop answers, without blocking the page. */
  async function poll() {
    clear()
    isPolling.value = true
    const order_no = pendingPayments.newest() ?? ''
    const status = await paymentStatus(order_no)
    isPolling.value = !status
    // It counts even if the shopper has left the page.
    if (status === 'paid') return onPaid(order_no)
    if (!page.isOpen()) return
    await quietly(reload)
    if (bill()?.state === 'paid') isPolling.value = false
    else if (status) toast('支付失败，请重新支付', { ms: 2000 })
    else after(1000, () => { if (page.isShown()) void poll() })
  }

  /** The payments that the shop couldn't be asked about, by their order numbers. */
  const doubts = new Map<string, { isOld: boolean, acceptsRepeat: boolean }>()
  // A timer, since the phone's clock may be set back.
  const aging = useTimers()

  /** As long as the shop can't be asked, only the shopper can decide. Without that, a failing query would lock the order for good. */
  async function mayRepeat(order_no: string): Promise<boolean> {
    const doubt = doubts.get(order_no) ?? { isOld: false, acceptsRepeat: false }
    if (!doubts.has(order_no)) aging.after(RESEND_DELAY, () => { doubt.isOld = true })
    doubts.set(order_no, doubt)
    if (doubt.acceptsRepeat || !page.isTop()) return doubt.acceptsRepeat
    if (!doubt.isOld) toast('支付结果尚未确认，请稍后再试', { ms: 2000 })
    else doubt.acceptsRepeat = await explainUnknownResult('支付', { resend: true }) === 'resend'
    return doubt.acceptsRepeat
  }

  /** Whether no earlier payment of any of these orders has succeeded meanwhile. */
  async function isStillUnpaid(order_no: string): Promise<boolean> {
    for (const earlier of pendingPayments.of(order_no)) {
      const status = await paymentStatus(earlier)
      if (status === 'unpaid' || (!status && await mayRepeat(earlier))) continue
      if (status === 'paid') await onPaid(earlier)
      return false
    }
    return true
  }

  onShow(() => void (isPolling.value ? poll() : ask()))

  return reactive({ pay, ask, isStillUnpaid, isAway, isPolling })
}
