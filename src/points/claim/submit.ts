/*
 * Checks the claim form, sends it and opens the page that comes next. `submit` reads the shared
 * claim state, and a problem ends in a toast instead of a request. An identity problem also opens
 * the identity sheet, so that the next attempt can pass. After a success the reply decides between
 * the payment page and the order list.
 */
import { watch } from 'vue'
import { forgetPurchase } from '@/checkout/purchase'
import { useSendOnce } from '@/common/composables/use-send-once'
import { yuanNumber } from '@/common/utils/money'
import { regionIds } from '@/common/utils/regions'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { ClaimedOrder } from './api'
import { claimGoods } from './api'
import type { Claim } from './claim'

const ORDERS = '/pages_user/order_list/order_list'

export function useClaimSubmission(id: Id, claim: Claim) {
  const page = usePage()

  // Even the default identity counts only once the shopper has seen it in the sheet.
  let hasSeenIdentities = false
  watch(() => claim.sheets.identity, () => { hasSeenIdentities = true })

  function identityProblem() {
    const { addressType, realNames: { realCert } } = claim
    if (addressType && !(hasSeenIdentities && realCert)) return '请选择实名认证信息！'
    if (addressType === 2 && !(realCert?.id_card_front_img && realCert.id_card_back_img)) return '请完善身份证正反面信息！'
  }

  const { busy, isUnknown, send } = useSendOnce<ClaimedOrder | undefined>(`points-claim:${id}`, {
    records: ORDERS,
    onSuccess(order) {
      toast('已提交')
      // A reply without an order id has nothing that could be paid, so it leads to the orders like
      // status 0.
      if (!order?.order_id || order.order_status === 0) return page.navigateTo(ORDERS)
      // The result page must not offer what was in an earlier checkout.
      forgetPurchase()
      const { coupon, isApplying } = claim.choice
      // `coupon.money` is in cents, so 2000 is passed on as 20. No coupon id goes along while one
      // is being applied.
      page.navigateTo('/pages_user/payment/payment', { order_id: order.order_id, coupon_id: isApplying ? '' : coupon.id, coupon_money: yuanNumber(coupon.money), fromPoint: true, address_type: claim.addressType })
    },
  })

  function submit() {
    // Read once here, so replacing a value in the form later doesn't alter the claim being sent.
    const { goods, address, spec, remark, realNames: { realCert } } = claim
    if (!goods) return toast('没有可领取的商品')
    const problem = identityProblem()
    if (problem) {
      // Opening the sheet sets `hasSeenIdentities` through the watcher, so the same message
      // doesn't return once an identity is selected.
      claim.sheets.identity = true
      return toast(problem)
    }
    if (!address) return toast('请添加收货地址！')
    if (!spec) return toast('请选择规格！')
    void send(() => call(claimGoods, {
      address: address.address,
      goods_id: goods.goods_id,
      address_id: address.id,
      ...regionIds(address.area_path),
      user_id: address.user_id,
      username: address.username,
      phone: address.phone,
      id: goods.id,
      spec_sku: spec.key,
      id_card: realCert?.id_card,
      id_card_back_img: realCert?.id_card_back_img,
      id_card_front_img: realCert?.id_card_front_img,
      buy_num: 1,
      goods_sku: goods.goods_sku,
      collage: 0,
      remark,
    }))
  }

  return { busy, isUnknown, submit, openOrders: () => page.navigateTo(ORDERS, { lookup: 1 }) }
}
