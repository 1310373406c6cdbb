/*
 * Runs the order page from pricing to payment. Showing the page requests a price preview; its
 * arrival settles the delivery type, looks up stores if pick-up is possible and recalculates the
 * benefits. One button leads through `pay`, which picks the step that the current state calls for:
 * open the payment, reload, retry the benefits, or check and send. Checking and sending both read
 * the page through `choices`, so they work from the same sources. Once an order is under way or
 * made, showing the page again leaves a loaded preview alone.
 */
import { computed, reactive, ref } from 'vue'
import { checkSession } from '@/common/api/session'
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { choose, confirm } from '@/kit/dialog'
import { onShow, onUnload, usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { id, list, optional, parse } from '@/shell/schema'
import { store } from '@/shell/store'
import { acceptsFullPrice } from '../coupon-choice'
import { closeCheckout, deleteTemporaryLine, openedPurchase } from '../purchase'
import { useRealNames } from '../real-names'
import { payable, useBenefits } from './benefits'
import type { OrderChoices } from './order-form'
import { validate } from './order-form'
import { usePickUp } from './pick-up'
import { usePlaceOrder } from './place-order'
import type { OrderedGoods } from './preview'
import { Delivery, deliveryTypesOf, identityFor, undeliverableLast } from './preview'
import { usePricing } from './pricing'

/**
 * Compared word for word with the server's message. With another wording the shopper would get a
 * plain toast and no way to upload.
 */
const NEEDS_ID_PHOTOS = '请在地址设置中上传身份证正反面照片'

/** The state of the order page. Every show prices the order again; the shopper's choices stay. */
export function useSubmission() {
  const page = usePage()
  const { query } = page
  const purchase = openedPurchase(query)
  const isCart = purchase.cartId.length > 0
  // Read on opening, so that unloading still names the shopper whose cart line it was, even if the
  // session has ended by then.
  const { id: shopper } = store.userInfo

  const pricing = usePricing(purchase, query, { onPriced, onFailed })
  const { preview, addressChoice, address, cantdel } = pricing
  const benefits = useBenefits(() => preview.value!)
  const realNames = useRealNames()
  const pickUp = usePickUp()
  const goods = computed(() => preview.value?.goods ?? [])
  const deliveryTypes = computed(() => deliveryTypesOf(goods.value))
  const delivery_type = ref<Delivery>(Delivery.courier)
  const isPickUp = computed(() => delivery_type.value === Delivery.pickUp)
  // In a cart, an address with `is_deliver` 0 marks no single line in `cantdel`, so the address is
  // tested here too. Pick-up makes both irrelevant.
  const isUndeliverable = computed(() => !isPickUp.value && (cantdel.value.length > 0 || address.value?.is_deliver === 0))
  const identity = computed(() => identityFor(goods.value))
  /** Also of the identity, where the order needs one. */
  const state = computed(() => pricing.state.value === 'ended' && identity.value > 0 && !isPickUp.value ? realNames.state : pricing.state.value)
  /** What is on screen is final. */
  const isReady = computed(() => state.value === 'ended' && benefits.isReady)
  const remark = ref('')
  const lacksIdentity = ref(false)
  const showsIdPhotos = ref(false)

  function onPriced() {
    // A new preview can withdraw the chosen type. If [1, 2] becomes [1], pick-up falls back to
    // courier; if it stays [1, 2], the shopper's choice of 2 is kept.
    if (!deliveryTypes.value.includes(delivery_type.value)) delivery_type.value = deliveryTypes.value[0]
    if (deliveryTypes.value.includes(Delivery.pickUp)) void pickUp.findStores()
    void benefits.recalculate()
  }
  async function onFailed(text: string) {
    if (text !== NEEDS_ID_PHOTOS) toast(text)
    else if (page.isTop()) showsIdPhotos.value = await confirm({ text, confirmText: '去上传' })
  }

  // Needs a loaded preview. The cart ids come from pricing and not from the purchase, or lines
  // removed on this page would be ordered after all.
  const choices = (): OrderChoices => ({
    purchase: { ...purchase, cartId: pricing.cartId.value },
    query,
    benefits: { ...benefits },
    preview: preview.value!,
    delivery: delivery_type.value,
    address: address.value,
    realCert: realNames.realCert,
    store: pickUp.pickUpInfo.value,
    pickUpUser: pickUp.pickUpUser.value,
    remark: remark.value,
  })

  const placing = usePlaceOrder(purchase, {
    choices,
    onRefused({ msg, data }) {
      toast(msg, { ms: 2000 })
      // A refused cart order may name the goods at fault. They are marked before the reload
      // because the mark is tied to the address in use at this moment.
      const ids = isCart && parse(optional(list(id)), data)
      if (ids) pricing.markUndeliverable(ids)
      // Prices, stock or vouchers may have changed.
      if (page.isOpen()) void pricing.load()
    },
  })

  const { busy, run } = useBusy()
  // A placed order comes first, so that a tap can't send it again. After `isComplete`, which may
  // have waited for a dialog, the price must still be final and the page on top.
  async function pay() {
    if (placing.isPlaced.value) await placing.openPayment()
    else if (state.value === 'failed') await run(reload)
    else if (benefits.hasFailed) await run(retryBenefits)
    else if (await run(isComplete) && isReady.value && page.isTop()) await placing.send()
  }

  /** The preview also fails when an unconfirmed order has taken the lines out of the cart. */
  async function reload() {
    await placing.recheck()
    // The names are refreshed as well, because they too can be what put `state` on 'failed'.
    if (!placing.isPlaced.value && page.isOpen()) await Promise.all([pricing.load(), realNames.list.refresh()])
  }

  // Doesn't send, even if it succeeds: the amount may have changed, so the shopper sees it first
  // and taps again.
  async function retryBenefits() {
    await benefits.resume()
    if (benefits.hasFailed && await acceptsFullPrice(page)) await benefits.resume({ goOn: true })
  }

  async function isComplete() {
    // The `void` returns give undefined, which `pay` takes for a no, just like false.
    if (isUndeliverable.value) return void toast('当前商品有不发货商品')
    if (query.activityId && !await acceptsGroupTerms()) return false
    if (!store.userInfo.user_phone) return void await leaveWithToast(page, '请先绑定手机号', { to: () => page.navigateTo('/pages_cart/bindUserPhone/bindUserPhone') })
    const problem = validate(choices())
    lacksIdentity.value = problem?.row === 'identity'
    if (problem) toast(problem.text)
    return !problem
  }

  // Left over from an earlier checkout.
  storage.remove('selectAddress')
  void checkSession()
  // A locked page without a preview still has to load, for instance while an attempt from before a
  // restart is being checked.
  onShow(() => {
    if (placing.isLocked.value && preview.value) return
    void realNames.list.refresh()
    realNames.choose(storage.take('realCert'))
    if (isCart || purchase.buyGoodsInfo) void pricing.load()
    else void leaveWithToast(page, '没有待结算的商品')
  })
  onUnload(() => {
    if (query.isbsgoods) deleteTemporaryLine(shopper, purchase.cartId)
    closeCheckout()
  })

  return reactive({
    ...pickUp,
    state,
    preview,
    goods: computed(() => undeliverableLast(goods.value, cantdel.value)),
    isCart,
    isGroupBuy: Boolean(query.activityId),
    address,
    isDefault: computed(() => addressChoice.chosen ? addressChoice.chosen.is_default === 1 : true),
    cantdel,
    isUndeliverable,
    deliveryTypes,
    delivery_type,
    isPickUp,
    remark,
    identity,
    lacksIdentity,
    realNames,
    showsIdPhotos,
    benefits,
    payable: computed(() => preview.value ? payable(preview.value, benefits, isPickUp.value) : 0),
    isReady,
    busy: computed(() => busy.value || placing.busy.value),
    isLocked: placing.isLocked,
    isUnknown: placing.isUnknown,
    isPlaced: placing.isPlaced,
    recheck: placing.recheck,
    reload,
    pay,
    // `remove` refuses to take the last line. For a buy-now purchase, which has no cart ids, that
    // is the case at once, so the page goes back.
    delGoods(line: OrderedGoods) { if (!pricing.remove(line)) page.navigateBack() },
    toAddress() {
      const [first] = goods.value
      page.navigateTo('/pages_user/address/address_list', isCart ? { manyCart: 1 } : { specSku: first.spec_sku, goodsNum: first.num })
    },
    onIdCardSaved: pricing.load,
  })
}
export type Submission = ReturnType<typeof useSubmission>

/** Warns that group-buy goods can't be returned, unless the shopper has switched the warning off. */
async function acceptsGroupTerms(): Promise<boolean> {
  if (storage.get('noTip')) return true
  const answer = await choose('温馨提示', ['好的', '不再提醒'], '此商品为活动特价商品，非质量问题\n暂不支持退换货')
  if (answer === 1) storage.set('noTip', true)
  // `choose` gives the index of the button: 0 accepts this time, 1 accepts for good. Closing the
  // dialog gives undefined and stops the order.
  return answer !== undefined
}
