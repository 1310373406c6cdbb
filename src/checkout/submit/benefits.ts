import { computed, reactive, ref } from 'vue'
import { callWithTimeout as call } from '@/common/utils/timeout'
import { cents } from '@/common/utils/money'
import { latestOnly } from '@/common/utils/latest-only'
import { usePagedList } from '@/common/composables/use-paged-list'
import { toast } from '@/kit/toast'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { redeemCode, useCouponList } from '../coupon-choice'
import type { CheckoutCoupon } from './api'
import { applyCoupon, applyEnvelope, firstOrderReduction, fullReduction, pointsSetOff, usableEnvelopes } from './api'
import type { OrderPreview } from './preview'

/** The server reads amounts as yuan. */
const yuan = (amount: number) => amount / 100

/** A coupon or envelope as it was reckoned for one order; a changed order asks anew. */
interface Applied { id: Id, money: number, order: string }
const NONE: Applied = { id: 0, money: 0, order: '' }
const SILENT = '找不到可使用的新人红包！'

/**
 * What comes off an order, worked out by the shop in a fixed order, each step with what the one before has left:
 * coupon, red envelope, full reduction, first-order reduction, points. A step that is refused takes off nothing.
 */
export function useBenefits(preview: () => OrderPreview) {
  const asked = () => ({ goods_money: yuan(preview().total), goods_ids: preview().goods.map(({ goods_id }) => goods_id) })
  const coupons = useCouponList(asked)
  const envelopes = usePagedList(usableEnvelopes, { limit: 10, immediate: false, via: call, params: asked, rows: ({ can_use }) => can_use })

  const coupon = ref(NONE)
  const envelope = ref(NONE)
  const full = ref(0)
  const first = ref(0)
  const points = ref({ money: 0, use_point: 0 })
  const usesPoints = ref(false)
  /** The shopper wants no coupon, whatever the shop offers. */
  const declined = ref(false)
  const isReady = ref(false)
  const isKnown = ref(false)

  const kinds = {
    coupon: { applied: coupon, apply: async (id: Id) => call(applyCoupon, { id, ...asked() }).then(reply => ({ ...reply, money: reply.ok ? cents(reply.data.coupon_money) : 0 })) },
    envelope: { applied: envelope, apply: async (id: Id) => call(applyEnvelope, { id, ...asked() }).then(reply => ({ ...reply, money: reply.ok ? cents(reply.data.envelope_money) : 0 })) },
  }

  /** Keeps what holds for this order and is still offered, else tries the one the shopper has, then the best that the shop offers. */
  async function take(kind: keyof typeof kinds, offered: readonly { id: Id }[] = []): Promise<Applied> {
    const { applied, apply } = kinds[kind]
    const order = JSON.stringify(asked())
    if (applied.value.order === order && offered.some(({ id }) => sameId(id, applied.value.id))) return applied.value
    let refusal = ''
    for (const id of new Set([applied.value.id, offered[0]?.id])) {
      if (!id) continue
      const reply = await apply(id)
      if (reply.ok) return { id, money: reply.money, order }
      refusal = reply.msg
    }
    if (refusal !== SILENT) toast(refusal)
    return NONE
  }

  // Each step answers how to enter its result, so that an overtaken round enters nothing.
  const steps = [
    async () => {
      await coupons.refresh()
      const taken = declined.value ? NONE : await take('coupon', coupons.rows.filter(({ usable }) => usable))
      return () => { coupon.value = taken }
    },
    async () => {
      await envelopes.refresh()
      const taken = await take('envelope', envelopes.rows)
      return () => { envelope.value = taken }
    },
    async () => {
      const { goods, total } = preview()
      const goodsData = goods.map(({ goods_id, price, num }) => ({ goods_id, goods_money: yuan(price * num) }))
      const reply = await call(fullReduction, { goodsData, amount: yuan(total), coupon_money: yuan(coupon.value.money + envelope.value.money) })
      return () => { full.value = reply.ok ? cents(reply.data.preferential_amount) : 0 }
    },
    async () => {
      const { goods } = preview()
      const goods_spec_data = goods.map(({ spec_sku, price, self_support, num }) => ({ spec_sku, goods_money: yuan(price), self_support, buy_num: num }))
      const reply = await call(firstOrderReduction, { goods_ids: asked().goods_ids, goods_spec_data })
      return () => { first.value = reply.ok ? cents(reply.data.first_order_reduction) : 0 }
    },
    async () => {
      const reply = await call(pointsSetOff, { amount: yuan(preview().total + preview().freight - off.value) })
      return () => { points.value = reply.ok ? { money: cents(reply.data.set_off_amount), use_point: reply.data.use_point } : { money: 0, use_point: 0 } }
    },
  ]
  const FROM_ENVELOPE = 1
  const FROM_REDUCTIONS = 2

  const round = latestOnly()
  async function reckon(from = 0) {
    const isNewest = round()
    isReady.value = false
    for (const step of steps.slice(from)) {
      const enter = await step()
      if (!isNewest()) return
      enter()
    }
    isReady.value = isKnown.value = true
  }

  const off = computed(() => coupon.value.money + envelope.value.money + full.value + first.value)
  const setOff = computed(() => usesPoints.value ? points.value.money : 0)

  /** What the shopper picks from a list counts at once; a refused pick leaves none. */
  async function pick(kind: keyof typeof kinds, id: Id, next: number) {
    kinds[kind].applied.value = { ...NONE, id }
    const isNewest = round()
    isReady.value = false
    const taken = await take(kind)
    if (!isNewest()) return
    kinds[kind].applied.value = taken
    await reckon(next)
  }

  return reactive({
    coupons,
    envelopes,
    coupon,
    envelope,
    full,
    first,
    points,
    usesPoints,
    /** Coupon, envelope and both reductions together. */
    off,
    /** What the ticked points pay. */
    setOff,
    /** False while the shop is asked: the sums on screen are not the last word. */
    isReady,
    /** They have been the last word once: from then on new ones may replace them on screen. */
    isKnown,
    reckon,
    radioChange(chosen: Pick<CheckoutCoupon, 'id'>) {
      declined.value = false
      return pick('coupon', chosen.id, FROM_ENVELOPE)
    },
    radioEnvelopeChange: ({ id }: { id: Id }) => pick('envelope', id, FROM_REDUCTIONS),
    noUse() {
      declined.value = true
      coupon.value = NONE
      return reckon(FROM_REDUCTIONS)
    },
    /** Redeems the code of a coupon; true when the shopper has it now. */
    async getCoupon(write_off_code: string): Promise<boolean> {
      if (!await redeemCode(write_off_code)) return false
      declined.value = false
      void reckon()
      return true
    },
  })
}
export type Benefits = ReturnType<typeof useBenefits>

/** What is to be paid. Nothing is given away: a cent always remains. */
export function payable({ total, freight }: Pick<OrderPreview, 'total' | 'freight'>, { off, setOff }: Pick<Benefits, 'off' | 'setOff'>, isPickUp: boolean) {
  return Math.max(1, total + (isPickUp ? 0 : freight) - off - setOff)
}
