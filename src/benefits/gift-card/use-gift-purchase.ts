import { computed, reactive, ref, watch } from 'vue'
import { acceptsFullPrice } from '@/checkout/coupon-choice'
import { forgetGiftCardPayment, keepGiftCardPayment, useWechatOrder } from '@/checkout/wechat-pay'
import { useLoad } from '@/common/composables/use-load'
import { leaveWithToast, requireLogin } from '@/common/utils/guards'
import { mapReply } from '@/common/utils/map-reply'
import { cents, yuan } from '@/common/utils/money'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { store } from '@/shell/store'
import type { GiftCardOrder } from './api'
import { buyGiftCard, giftCardOffer } from './api'
import { useGiftBenefits } from './use-gift-benefits'

const RECORDS = '/pages_distribution/distribution/props/gift_card'

/** The state of the gift-card purchase, from the offer to the payment. */
export function useGiftPurchase() {
  const page = usePage()
  const { goods_id = '' } = page.query

  if (storage.get('pid')) {
    storage.remove('sid')
    storage.remove('pid')
  }

  let wantedSpec = page.query.spec_sku ?? ''
  // The key is kept with its price: when a new specification fails to load, the one on screen is still the one ordered.
  const offer = useLoad(async () => {
    const spec_sku = wantedSpec
    return mapReply(await call(giftCardOffer, { goods_id, spec_sku }), data => ({ ...data, spec_sku }))
  }, { immediate: false })

  const form = reactive({ active: 0, buy_num: 1, congratulations: '', remark: '' })
  const benefits = useGiftBenefits(() => offer.data!.goodsInfo)
  const skin = computed(() => offer.data?.gift_coupon_template[form.active] ?? '')
  const payable = computed(() => yuan(Math.max(0, cents(offer.data?.goodsInfo.goods_money) * form.buy_num - benefits.choice.coupon.money - benefits.envelope.money)))

  // A guest has no benefits, and requesting them would end the visit.
  function getMyCoupon() {
    if (store.hasLogin && offer.data) void benefits.choice.coupons.restart()
  }
  onShow(() => {
    getMyCoupon()
    if (store.hasLogin) void benefits.envelopes.load()
  })

  async function getCardList(spec_sku = wantedSpec) {
    wantedSpec = spec_sku
    await offer.load()
    if (offer.state === 'failed' && offer.data) toast(offer.error)
  }
  void getCardList()
  // The offer also reloads by itself.
  watch(() => offer.data?.spec_sku, () => { form.active = 0 })
  watch(() => offer.data?.goodsInfo.goods_money, () => {
    getMyCoupon()
    void benefits.applyAgain()
  })

  /** This page makes one order only. */
  const isOrdered = ref(false)
  const { busy, isUnknown, buy } = useWechatOrder<GiftCardOrder & { money: string }>(`gift-card:${goods_id}`, {
    records: RECORDS,
    onPaid(order) {
      forgetGiftCardPayment(order.id)
      return leaveWithToast(page, '礼品卡购买成功', { delay: 300, to: () => page.navigateTo(RECORDS) })
    },
    async onUnpaid(order) {
      if (order && page.isTop() && await confirm({ text: '是否放弃支付？', confirmText: '继续支付', cancelText: '放弃支付' })) {
        page.navigateTo('/pages_user/payment/paymentCard', { id: order.id, money: order.money })
      }
      else { page.redirectTo(RECORDS) }
    },
  })

  const isPricing = computed(() => offer.state === 'loading' || benefits.isApplying)

  async function retryBenefits() {
    await benefits.applyAgain()
    if (benefits.hasFailed && await acceptsFullPrice(page)) benefits.drop()
  }

  async function submit() {
    if (benefits.hasFailed) return retryBenefits()
    if (!await requireLogin(page, '购买之前需要登录')) return
    const { buy_num, congratulations, remark } = form
    const ids = { coupon_id: benefits.choice.coupon.id || undefined, envelope_id: benefits.envelope.id || undefined }
    const order = { goods_id, spec_sku: offer.data!.spec_sku, skin: skin.value, buy_num, congratulations, remark, pay_type: 1 as const, ...ids }
    const money = payable.value
    // A reload must not bring another one that failed to load earlier.
    wantedSpec = order.spec_sku
    await buy(async (code) => {
      const reply = await call(buyGiftCard, { ...order, code })
      if (!reply.ok) return reply
      isOrdered.value = true
      // Before the sheet opens: the system may close the app while the shopper is in WeChat.
      if (reply.data) keepGiftCardPayment(reply.data.id, reply.data)
      return { ...reply, data: reply.data && { ...reply.data, money } }
    })
  }

  return { offer, form, benefits, skin, payable, getCardList, submit, isOrdered, isSending: busy, isPricing, isUnknown }
}
