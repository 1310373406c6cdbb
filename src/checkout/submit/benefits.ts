import { until } from '@vueuse/core'
import { computed, reactive, ref } from 'vue'
import { callWithTimeout } from '@/common/utils/timeout'
import { cents, yuanNumber } from '@/common/utils/money'
import { latestOnly } from '@/common/utils/latest-only'
import { usePagedList } from '@/common/composables/use-paged-list'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { redeemCode, useCouponList } from '../coupon-choice'
import { applyCoupon, applyEnvelope, firstOrderReduction, fullReduction, pointsSetOff, usableEnvelopes } from './api'
import type { OrderPreview } from './preview'

/** A coupon or red envelope. */
interface Voucher {
  id: Id
  money: number
  /** The goods and total that `money` was calculated for. Absent: the shopper has just picked it. */
  order?: string
}
const NONE: Voucher = { id: 0, money: 0, order: '' }
const SILENT_REFUSAL = '找不到可使用的新人红包！'

/** Each step depends on those before it. */
const STEPS = ['couponList', 'coupon', 'envelopeList', 'envelope', 'full', 'first', 'points'] as const
type Step = typeof STEPS[number]

interface StepResult {
  /** No answer came, so the discount is unknown. */
  isLost?: boolean
  /** Applies the result, so that a superseded run changes nothing. */
  commit?: () => void
}
const isLost = (reply: Reply<unknown>) => !reply.ok && reply.reason !== 'refused'

/**
 * The discounts of an order, calculated by the server step by step. A step that it refuses takes off nothing;
 * one that it doesn't answer stops the calculation. Amounts are cents.
 */
export function useBenefits(preview: () => OrderPreview) {
  const params = () => ({ goods_money: yuanNumber(preview().total), goods_ids: preview().goods.map(({ goods_id }) => goods_id) })
  const coupons = useCouponList(params)
  const envelopes = usePagedList(usableEnvelopes, { limit: 10, immediate: false, via: callWithTimeout, params, rows: ({ can_use }) => can_use })

  const vouchers = { coupon: ref(NONE), envelope: ref(NONE) }
  const { coupon, envelope } = vouchers
  const full = ref(0)
  const first = ref(0)
  const points = ref({ money: 0, use_point: 0, isLost: false })
  const usesPoints = ref(false)
  const off = computed(() => coupon.value.money + envelope.value.money + full.value + first.value)
  let wantsCoupon = true

  const requests = {
    coupon: (id: Id) => callWithTimeout(applyCoupon, { id, ...params() }).then(reply => ({ ...reply, money: cents(reply.ok ? reply.data.coupon_money : 0) })),
    envelope: (id: Id) => callWithTimeout(applyEnvelope, { id, ...params() }).then(reply => ({ ...reply, money: cents(reply.ok ? reply.data.envelope_money : 0) })),
  }

  /** Tries the current voucher, then the server's best. A pick that is refused is not replaced. */
  async function applyVoucher(kind: keyof typeof vouchers, offered: readonly { id: Id }[]): Promise<StepResult> {
    const current = vouchers[kind].value
    const order = JSON.stringify(params())
    if (current.order === order && offered.some(({ id }) => sameId(id, current.id))) return {}
    let refusal = ''
    for (const id of new Set(current.order === undefined ? [current.id] : [current.id, offered[0]?.id])) {
      if (!id) continue
      const reply = await requests[kind](id)
      if (reply.ok) return { commit: () => { vouchers[kind].value = { id, money: reply.money, order } } }
      if (isLost(reply)) return { isLost: true, commit: () => { vouchers[kind].value = NONE } }
      refusal = reply.msg
    }
    return {
      commit() {
        vouchers[kind].value = NONE
        if (refusal !== SILENT_REFUSAL) toast(refusal)
      },
    }
  }

  async function loadList(list: typeof coupons | typeof envelopes): Promise<StepResult> {
    void list.refresh()
    // Not its promise: a reload may replace that request.
    await until(() => ['loading', 'slow'].includes(list.state)).toBe(false)
    // A refusal has a text.
    return { isLost: list.state === 'failed' && !list.error }
  }

  const steps: Record<Step, () => Promise<StepResult>> = {
    couponList: () => loadList(coupons),
    coupon: () => applyVoucher('coupon', wantsCoupon ? coupons.rows.filter(({ usable }) => usable) : []),
    envelopeList: () => loadList(envelopes),
    envelope: () => applyVoucher('envelope', envelopes.rows),
    async full() {
      const { goods, total } = preview()
      const goodsData = goods.map(({ goods_id, price, num }) => ({ goods_id, goods_money: yuanNumber(price * num) }))
      const reply = await callWithTimeout(fullReduction, { goodsData, amount: yuanNumber(total), coupon_money: yuanNumber(coupon.value.money + envelope.value.money) })
      return { isLost: isLost(reply), commit: () => { full.value = reply.ok ? cents(reply.data.preferential_amount) : 0 } }
    },
    async first() {
      const goods_spec_data = preview().goods.map(({ spec_sku, price, self_support, num }) => ({ spec_sku, goods_money: yuanNumber(price), self_support, buy_num: num }))
      const reply = await callWithTimeout(firstOrderReduction, { goods_ids: params().goods_ids, goods_spec_data })
      return { isLost: isLost(reply), commit: () => { first.value = reply.ok ? cents(reply.data.first_order_reduction) : 0 } }
    },
    async points() {
      const reply = await callWithTimeout(pointsSetOff, { amount: yuanNumber(preview().total + preview().freight - off.value) })
      const offer = reply.ok ? { money: cents(reply.data.set_off_amount), use_point: reply.data.use_point } : { money: 0, use_point: 0 }
      return {
        isLost: isLost(reply) && usesPoints.value,
        commit: () => { points.value = { ...offer, isLost: isLost(reply) } },
      }
    },
  }

  /** The index of the first step whose result is out of date. */
  const nextStep = ref(0)
  const hasAmounts = ref(false)
  const hasFailed = ref(false)
  const startRun = latestOnly()

  /** Supersedes a run in progress, and takes over the steps that it has not finished. `goOn`: a step without an answer takes off nothing. */
  async function recalculate(from: Step = 'couponList', { goOn = false } = {}) {
    const isLatest = startRun()
    hasFailed.value = false
    nextStep.value = Math.min(nextStep.value, STEPS.indexOf(from))
    while (nextStep.value < STEPS.length) {
      const { isLost, commit } = await steps[STEPS[nextStep.value]]()
      if (!isLatest()) return
      if (isLost && !goOn) {
        hasFailed.value = true
        hasAmounts.value = false
        return
      }
      commit?.()
      nextStep.value++
    }
    hasAmounts.value = true
  }

  return reactive({
    coupons,
    envelopes,
    coupon,
    envelope,
    full,
    first,
    /** `isLost`: the offer is unknown. Unless the shopper has ticked it, the order can go without. */
    points,
    usesPoints,
    /** Coupon, envelope and both reductions together. */
    off,
    /** What the selected points pay. */
    setOff: computed(() => usesPoints.value ? points.value.money : 0),
    /** All amounts are up to date. */
    isReady: computed(() => nextStep.value === STEPS.length),
    /** They have been up to date once, so a total can be shown. */
    hasAmounts,
    /** A step got no answer: the total is unknown until `resume`. */
    hasFailed,
    recalculate,
    /** Calculates the steps that are missing. */
    resume: (options?: { goOn: boolean }) => recalculate('points', options),
    radioChange({ id }: { id: Id }) {
      wantsCoupon = true
      coupon.value = { id, money: 0 }
      return recalculate('coupon')
    },
    radioEnvelopeChange({ id }: { id: Id }) {
      envelope.value = { id, money: 0 }
      return recalculate('envelope')
    },
    noUse() {
      wantsCoupon = false
      coupon.value = NONE
      return recalculate('full')
    },
    /** Redeems a coupon code; true when the shopper has the coupon now. */
    async getCoupon(write_off_code: string): Promise<boolean> {
      if (!await redeemCode(write_off_code)) return false
      wantsCoupon = true
      void recalculate()
      return true
    },
  })
}
export type Benefits = ReturnType<typeof useBenefits>

/** The amount due: at least one cent. */
export function payable({ total, freight }: Pick<OrderPreview, 'total' | 'freight'>, { off, setOff }: Pick<Benefits, 'off' | 'setOff'>, isPickUp: boolean) {
  return Math.max(1, total + (isPickUp ? 0 : freight) - off - setOff)
}
