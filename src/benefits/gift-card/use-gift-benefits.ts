import { computed, reactive, ref } from 'vue'
import { useCouponChoice, whyNoVoucher } from '@/checkout/coupon-choice'
import { useLoad } from '@/common/composables/use-load'
import { latestOnly } from '@/common/utils/latest-only'
import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { callWithTimeout } from '@/common/utils/timeout'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { GiftCardRedEnvelope } from './api'
import { applyGiftEnvelope, giftEnvelopes } from './api'

const NONE = { id: '' as Id, money: 0 }

export type GiftBenefits = ReturnType<typeof useGiftBenefits>

/** The coupon and the red envelope of a gift card. Both are granted on the unit price, whatever the quantity. Amounts are in cents. */
export function useGiftBenefits(goods: () => { goods_id: Id, goods_money: Amount }) {
  const choice = useCouponChoice(() => ({ goods_money: goods().goods_money, goods_ids: [goods().goods_id] }), { onApplied: toast, strictCode: true, firstPageOnly: true })
  const envelopes = useLoad(() => call(giftEnvelopes, { status: 0 }), { immediate: false })
  const envelope = ref(NONE)
  const isApplyingEnvelope = ref(false)
  const hasEnvelopeFailed = ref(false)
  const round = latestOnly()

  const afterCoupon = () => cents(goods().goods_money) - choice.coupon.money

  async function radioEnvelopeChange(id: Id) {
    const isNewest = round()
    envelope.value = { id, money: 0 }
    isApplyingEnvelope.value = true
    hasEnvelopeFailed.value = false
    const reply = await callWithTimeout(applyGiftEnvelope, { envelope_id: id, goodsMoney: goods().goods_money, goods_id: [goods().goods_id] })
    if (!isNewest()) return
    isApplyingEnvelope.value = false
    hasEnvelopeFailed.value = !reply.ok && reply.reason === 'offline'
    if (hasEnvelopeFailed.value) return
    const money = reply.ok ? cents(reply.data.envelope_money) : 0
    const isTooLarge = reply.ok && money > afterCoupon()
    envelope.value = reply.ok && !isTooLarge ? { id, money } : NONE
    toast(isTooLarge ? '该红包不可用' : reply.msg)
  }

  return reactive({
    choice,
    envelopes,
    envelope,
    /** Like the coupon's `problem`. */
    envelopeProblem: computed(() => {
      if (hasEnvelopeFailed.value) return '加载失败'
      return envelope.value.money || envelopes.data?.data.length ? '' : whyNoVoucher(envelopes)
    }),
    /** An amount is not known yet: don't send the order. */
    isApplying: computed(() => choice.isApplying || isApplyingEnvelope.value),
    /** No answer came about what is chosen: `applyAgain` or `drop` it before the order is sent. */
    hasFailed: computed(() => choice.hasFailed || hasEnvelopeFailed.value),
    fits: ({ denomination }: GiftCardRedEnvelope) => afterCoupon() > cents(denomination),
    radioEnvelopeChange,
    /** For a new price. The coupon comes first: the envelope has to fit into what it leaves. */
    async applyAgain() {
      if (choice.coupon.id) await choice.radioChange(choice.coupon)
      if (envelope.value.id) await radioEnvelopeChange(envelope.value.id)
    },
    drop() {
      if (choice.hasFailed) choice.noUse()
      if (hasEnvelopeFailed.value) envelope.value = NONE
      hasEnvelopeFailed.value = false
    },
  })
}
