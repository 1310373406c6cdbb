import { computed, reactive, ref, shallowRef } from 'vue'
import { freightOf } from '@/checkout/submit/api'
import type { Amount } from '@/common/utils/money'
import { cents, yuan } from '@/common/utils/money'
import { latestOnly } from '@/common/utils/latest-only'
import { showAlert } from '@/kit/dialog'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { GoodsDetail, SkuPrice } from '../api'
import { lowestPrice, matchingItems, PromotionType, skuPrice } from '../api'
import { promotionOf } from '../terms'
import type { Choice } from './choice'
import { choiceFromName, choiceFromSku, chosenItems, missingGroup, specSku } from './choice'
import type { DeliveryArea } from './delivery-area'
import { offerOf } from './offer'
import { firstQuantity, fitQuantity } from './quantity'
import type { SpecificationRequest, ToBuy } from './request'

export type Specification = ReturnType<typeof createSpecification>

/** One goods, what the shopper chooses of it, and what the shop says to that. An answer counts only while it is the newest of its kind. */
export function createSpecification(goods: GoodsDetail, asked: SpecificationRequest, delivery: DeliveryArea) {
  const groups = goods.goods_spec_sku
  const terms: Omit<ToBuy, 'goods_id'> = asked.for ? {} : asked
  const isNewUser = Boolean(terms.isNewUser)
  const promotion = promotionOf(terms)

  const choice = ref<Choice>(groups.map(() => undefined))
  /** Items of each group that go together with what was chosen last; absent: all of them. */
  const available = ref<(Id[] | undefined)[]>([])
  const sku = shallowRef<SkuPrice>()
  /** Choices that turned out to be sold out. */
  const empty = reactive(new Set<string>())
  const freight = ref<Amount>(0)
  /** False while the shop refuses to send this choice to this area. */
  const goodsSend = ref(true)
  const newest = { price: latestOnly(), freight: latestOnly(), items: [latestOnly(), latestOnly()] }

  const missing = computed(() => missingGroup(groups, choice.value))
  const items = computed(() => chosenItems(groups, choice.value))
  const spec_sku = computed(() => specSku(choice.value))
  const offerAt = (atNormalPrice: boolean) => offerOf(goods, sku.value, { isNewUser, atNormalPrice })
  const offer = computed(() => offerAt(Boolean(terms.atNormalPrice)))
  const fit = (wanted: number) => fitQuantity(wanted, goods, offer.value)
  /** Not one can be had. */
  const isSoldOut = computed(() => Boolean(fit(1).broken))
  /** The notes of a pre-sale. */
  const agreePreGoods = ref(false)
  const buy_num = ref(asked.for === 'cart' ? asked.line.num : fit(firstQuantity(goods)).num)

  /** Takes over the given items; groups without one keep theirs. Nothing can be chosen before the shop knows where it goes. */
  async function choose(next: Choice) {
    await delivery.load()
    if (!delivery.area.place) return toast('请先选择完整地址！')
    choice.value = choice.value.map((id, i) => next[i] ?? id)
    next.forEach((id, i) => { if (id !== undefined) void getSpec(i, id) })
    void refresh()
  }

  const toSpec = (group: number, id: Id) => choose(groups.map((_, i) => i === group ? id : undefined))
  const chooseByName = (spec_sku_name: string) => choose(choiceFromName(groups, spec_sku_name))

  /** Asks what goes together with an item: choosing in the first group narrows the second, choosing in any other narrows the first. */
  async function getSpec(group: number, id: Id) {
    if (groups.length < 2) return
    const other = group === 0 ? 1 : 0
    const isNewest = newest.items[other]()
    const reply = await call(matchingItems, { goods_id: goods.goods_id, spec_sku: id, type: other })
    if (reply.ok && isNewest()) available.value[other] = reply.data.map(item => item.id)
  }

  const isAvailable = (group: number, id: Id) => available.value[group]?.some(other => sameId(other, id)) ?? true
  const isEmpty = (group: number, id: Id) => !isAvailable(group, id) || empty.has(specSku(choice.value.map((chosen, i) => i === group ? id : chosen)))

  async function minPriceSelect() {
    await delivery.load()
    if (!delivery.area.place) return toast('请先选择完整地址！')
    const isNewest = newest.price()
    const done = loading()
    const reply = await call(lowestPrice, { goods_id: goods.goods_id, goods_num: buy_num.value, ...promotion })
    done()
    if (!isNewest()) return
    if (!reply.ok) return toast(reply.msg, { ms: 2000 })
    choice.value = groups.map(() => undefined)
    sku.value = reply.data
    await choose(choiceFromSku(groups, reply.data.spec_sku))
  }

  /** Price, then freight, for what is chosen now. */
  async function refresh() {
    // What is under way was asked about another choice.
    newest.freight()
    if (await getPrice()) await getFreight()
  }

  /** Says whether the shop has priced the choice as it stands. */
  async function getPrice(): Promise<boolean> {
    if (missing.value) return false
    const isNewest = newest.price()
    const reply = await call(skuPrice, { goods_id: goods.goods_id, goods_model_spec_item_arr: choice.value as Id[], goods_num: buy_num.value, ...promotion })
    if (!isNewest()) return false
    if (!reply.ok) {
      toast(reply.msg, { ms: 2000 })
      return false
    }
    sku.value = reply.data
    if (reply.data.spec_stock === 0) empty.add(spec_sku.value)
    return !lowerNum()
  }

  /** A newly chosen specification may allow less than the one before: then it is priced once more. What a cart line holds is not changed here. */
  function lowerNum(): boolean {
    const { num, broken } = fit(buy_num.value)
    if (asked.for === 'cart' || num === buy_num.value) return false
    if (broken && !broken.quiet) toast(broken.text)
    buy_num.value = num
    void refresh()
    return true
  }

  async function getFreight() {
    await delivery.load()
    if (missing.value || isSoldOut.value || !delivery.area.place) return
    const isNewest = newest.freight()
    const reply = await call(freightOf, {
      create_order_type: 1,
      buy_num: buy_num.value,
      goods_id: goods.goods_id,
      goods_sku: goods.goods_sku,
      spec_sku: spec_sku.value,
      ...cartPromotion(),
      ...delivery.area.place,
    })
    if (!isNewest()) return
    if (reply.ok) freight.value = reply.data.freight
    if (reply.ok || reply.reason === 'refused') goodsSend.value = reply.ok
    if (!reply.ok && reply.msg) void showAlert(reply.msg)
  }

  /** The terms on which one piece goes into the cart, or into a parcel. */
  function cartPromotion() {
    if (terms.relay_id) return { promotion_type: PromotionType.groupChain, promotion_id: terms.relay_id }
    return { promotion_type: isNewUser && offer.value.goodsType === 'new_user_only' ? PromotionType.newUser : PromotionType.normal }
  }

  function setNum(wanted: number) {
    const { num, broken } = fit(wanted)
    if (broken) toast(broken.text)
    if (num === buy_num.value) return
    buy_num.value = num
    void refresh()
  }

  /** The picture of the choice, as far as it has one. */
  const picture = computed(() => {
    const withPicture = choice.value.findLastIndex((id, i) => id !== undefined && groups[i].is_upload_image && items.value[i]?.spec_item_image)
    return sku.value?.spec_img || items.value[withPicture]?.spec_item_image || goods.getGoodsImages.image_url
  })

  /** An amount in the currency that the goods is priced in abroad. */
  function foreign(amount: Amount) {
    const { target_code = 'CNY', rate = 0 } = goods.exchange_rate ?? {}
    return target_code === 'CNY' ? '' : `约 ${target_code} ${yuan(cents(amount) * rate)}`
  }

  return reactive({
    goods,
    groups,
    asked,
    terms,
    area: delivery.area,
    choice,
    items,
    picture,
    isAvailable,
    isEmpty,
    missing,
    spec_sku,
    offer,
    offerAt,
    foreign,
    sku,
    buy_num,
    freight,
    goodsSend,
    agreePreGoods,
    isSoldOut,
    most: computed(() => fit(Infinity).num),
    choose,
    toSpec,
    chooseByName,
    minPriceSelect,
    refresh,
    getPrice,
    getFreight,
    cartPromotion,
    setNum,
  })
}
