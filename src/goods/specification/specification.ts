import { computed, reactive, ref, shallowRef } from 'vue'
import type { Amount } from '@/common/utils/money'
import { latestOnly } from '@/common/utils/latest-only'
import { callWithTimeout } from '@/common/utils/timeout'
import { showAlert } from '@/kit/dialog'
import { sleep } from '@/kit/sleep'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { GoodsDetail, SkuPrice } from '../api'
import { lowestPrice, PromotionType, skuPrice } from '../api'
import { promotionOf } from '../terms'
import { createAvailability } from './availability'
import type { Choice } from './choice'
import { choiceFromSku, chosenItems, missingGroup, specSku } from './choice'
import type { DeliveryArea } from './delivery-area'
import { createFreightCheck } from './freight'
import { foreignPrice } from '../foreign-price'
import { NO_AMOUNT, offerOf, withoutPrices } from './offer'
import { initialQuantity, limitQuantity } from './quantity'
import type { SpecificationRequest, ToBuy } from './request'

export type Specification = ReturnType<typeof createSpecification>

/** Before a quick reply "--" would only flicker. */
const SLOW_PRICE = 300

/**
 * The shopper's choice for one goods, with its price, stock and freight. Replies about an earlier choice are dropped.
 * A refusal is shown only while the shopper sees the popup.
 */
export function createSpecification(goods: GoodsDetail, request: SpecificationRequest, delivery: DeliveryArea, isShown: () => boolean) {
  const groups = goods.goods_spec_sku
  const terms: Omit<ToBuy, 'goods_id'> = request.for ? {} : request
  const isNewUser = Boolean(terms.isNewUser)
  const promotion = promotionOf(terms)

  const choice = ref<Choice>(groups.map(() => undefined))
  const sku = shallowRef<SkuPrice>()
  /** `sku` is about another choice or quantity, because the price request failed or takes long. */
  const isPriceStale = ref(false)
  const { getSpec, markSoldOut, ...availability } = createAvailability(goods, () => choice.value)
  const { freight, goodsSend, check: checkFreight } = createFreightCheck(delivery)
  const startPriceRequest = latestOnly()

  const missing = computed(() => missingGroup(groups, choice.value))
  const items = computed(() => chosenItems(groups, choice.value))
  const spec_sku = computed(() => specSku(choice.value))
  function offerAt(atNormalPrice: boolean) {
    const offer = offerOf(goods, sku.value, { isNewUser, atNormalPrice })
    return isPriceStale.value ? withoutPrices(offer) : offer
  }
  const offer = computed(() => offerAt(Boolean(terms.atNormalPrice)))
  const limit = (wanted: number) => limitQuantity(wanted, goods, offer.value)
  const isSoldOut = computed(() => Boolean(limit(1).exceeded))
  const buy_num = ref(request.for === 'cart' ? request.line.num : request.for ? 1 : limit(initialQuantity(goods)).num)

  const notify = (text: string) => { if (isShown()) toast(text, { ms: 2000 }) }

  /** Nothing can be chosen without a delivery area. A failed look-up is repeated for the next tap. */
  function hasArea(): boolean {
    void delivery.load()
    if (!delivery.area.place) toast('请先选择完整地址！')
    return Boolean(delivery.area.place)
  }

  /** Groups without an item in `next` keep theirs. */
  function choose(next: Choice) {
    if (!hasArea()) return
    choice.value = choice.value.map((id, i) => next[i] ?? id)
    next.forEach((id, i) => { if (id !== undefined) void getSpec(i, id) })
    refresh()
  }

  async function minPriceSelect() {
    if (!hasArea()) return
    const isLatest = startPriceRequest()
    const done = loading()
    const reply = await call(lowestPrice, { goods_id: goods.goods_id, goods_num: buy_num.value, ...promotion })
    done()
    if (!isLatest()) return
    if (!reply.ok) return notify(reply.msg)
    choice.value = choiceFromSku(groups, reply.data.spec_sku)
    sku.value = reply.data
    refresh()
  }

  /** Requests price and freight side by side. */
  function refresh() {
    void getFreight(getPrice())
  }

  /** True when the current choice and quantity have their price. */
  async function getPrice(): Promise<boolean> {
    if (missing.value) return false
    const isLatest = startPriceRequest()
    const pending = callWithTimeout(skuPrice, { goods_id: goods.goods_id, goods_model_spec_item_arr: choice.value as Id[], goods_num: buy_num.value, ...promotion })
    const isSlow = !await Promise.race([pending, sleep(SLOW_PRICE)])
    // The price of another quantity may stay until then, that of another specification may not.
    if (isSlow && isLatest() && groups.length && sku.value?.spec_sku !== spec_sku.value) isPriceStale.value = true
    const reply = await pending
    if (!isLatest()) return false
    isPriceStale.value = !reply.ok
    if (!reply.ok) {
      notify(reply.msg)
      return false
    }
    sku.value = reply.data
    if (reply.data.spec_stock === 0) markSoldOut()
    return !lowerQuantity()
  }

  /** A new choice may allow fewer pieces than the one before, and is then priced again. A cart line keeps its quantity. */
  function lowerQuantity(): boolean {
    const { num, exceeded } = limit(buy_num.value)
    if (request.for === 'cart' || num === buy_num.value) return false
    if (exceeded && !exceeded.quiet) notify(exceeded.text)
    buy_num.value = num
    refresh()
    return true
  }

  async function getFreight(pricing?: Promise<unknown>) {
    const parcel = { buy_num: buy_num.value, goods_id: goods.goods_id, goods_sku: goods.goods_sku, spec_sku: spec_sku.value, ...cartPromotion() }
    const refusal = await checkFreight(missing.value ? undefined : parcel)
    if (!refusal) return
    // A lack of stock is refused here too, and the price reply deals with that without a dialog.
    await Promise.race([pricing, sleep(1000)])
    if (refusal.isLatest() && !isSoldOut.value && isShown()) void showAlert(refusal.text)
  }

  /** The promotion that the cart and the freight check are told of. */
  function cartPromotion() {
    if (terms.relay_id) return { promotion_type: PromotionType.groupChain, promotion_id: terms.relay_id }
    return { promotion_type: isNewUser && offer.value.goodsType === 'new_user_only' ? PromotionType.newUser : PromotionType.normal }
  }

  function setNum(wanted: number) {
    const { num, exceeded } = limit(wanted)
    if (exceeded) toast(exceeded.text)
    if (num === buy_num.value) return
    buy_num.value = num
    refresh()
  }

  const picture = computed(() => {
    const withPicture = choice.value.findLastIndex((id, i) => id !== undefined && groups[i].is_upload_image && items.value[i]?.spec_item_image)
    return sku.value?.spec_img || items.value[withPicture]?.spec_item_image || goods.getGoodsImages.image_url
  })

  return reactive({
    ...availability,
    goods,
    groups,
    request,
    terms,
    area: delivery.area,
    choice,
    items,
    picture,
    missing,
    spec_sku,
    offer,
    offerAt,
    inForeignCurrency: (amount: Amount) => amount === NO_AMOUNT ? '' : foreignPrice(goods, amount),
    sku,
    isPriceStale,
    buy_num,
    freight,
    goodsSend,
    /** The shopper has accepted the pre-sale's terms. */
    agreePreGoods: false,
    isSoldOut,
    maxQuantity: computed(() => limit(Infinity).num),
    choose,
    toSpec: (group: number, id: Id) => choose(groups.map((_, i) => i === group ? id : undefined)),
    minPriceSelect,
    refresh,
    getPrice,
    getFreight,
    cartPromotion,
    setNum,
  })
}
