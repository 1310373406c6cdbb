import { computed, reactive, ref, shallowRef } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { callWithTimeout, withTimeout } from '@/common/utils/timeout'
import { latestOnly } from '@/common/utils/latest-only'
import type { RequestState } from '@/common/composables/use-request'
import { checkSession } from '@/common/api/session'
import { choose, confirm } from '@/kit/dialog'
import { onShow, onUnload, usePage } from '@/kit/page'
import { host } from '@/kit/services/host'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { store } from '@/shell/store'
import type { UserAddress } from '../address/api'
import type { PickUpStore } from '@/cart/api'
import { deleteFromCart } from '@/cart/api'
import { id, list, optional, parse, sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { loadStores, phonePosition } from '../pick-up/stores'
import { closeCheckout, openedPurchase } from '../purchase'
import { useRealNames } from '../real-names'
import type { OrderCreated } from './api'
import { buyNow, channelsOrder, orderCart, previewCart, previewGoods } from './api'
import { payable, useBenefits } from './benefits'
import { orderWatch } from './lost-order'
import type { OrderChoices } from './order-form'
import { cartOrder, forgetSharer, goodsOrder, missing, packageTerms, paymentQuery } from './order-form'
import type { OrderedGoods, OrderPreview } from './preview'
import { cartPreview, Delivery, goodsPreview, identityFor, undeliverableLast, waysToDeliver } from './preview'

const PAY_LATER = '订单已提交，请到我的订单中支付'
const NEEDS_ID_PHOTOS = '请在地址设置中上传身份证正反面照片'

/**
 * One purchase on its way to an order. At each show the shop prices it anew for the address of the moment, and the benefits
 * are reckoned again; what the shopper has chosen stays.
 */
export function useSubmission() {
  const page = usePage()
  const { query } = page
  const purchase = openedPurchase(query)
  const isCart = purchase.cartId.length > 0
  /** Lines of the cart that are still to be ordered. */
  let cartId: Id[] = purchase.cartId

  const preview = shallowRef<OrderPreview>()
  const state = ref<RequestState>('loading')
  const selectAddress = shallowRef<UserAddress>()
  const cantdel = ref<Id[]>([])
  const delivery_type = ref<Delivery>(Delivery.courier)
  const storeList = shallowRef<PickUpStore[]>([])
  const pickUpInfo = shallowRef<PickUpStore>()
  const pickUpUser = ref({ username: '', phone: '' })
  const remark = ref('')
  const lacksIdentity = ref(false)

  const realNames = useRealNames()
  const benefits = useBenefits(() => preview.value!)
  const address = computed(() => selectAddress.value ?? preview.value?.address)
  const ways = computed(() => waysToDeliver(preview.value?.goods ?? []))
  const goods = computed(() => undeliverableLast(preview.value?.goods ?? [], cantdel.value))
  const isPickUp = computed(() => delivery_type.value === Delivery.pickUp)

  const round = latestOnly()
  async function price() {
    const isNewest = round()
    state.value = 'loading'
    const address_id = selectAddress.value?.id
    const reply = isCart
      ? await callWithTimeout(previewCart, { user_id: store.userInfo.id, cart_id: cartId, address_id, ...packageTerms(query) }).then(reply => reply.ok ? { ...reply, data: cartPreview(reply.data) } : reply)
      : await callWithTimeout(previewGoods, { ...purchase.buyGoodsInfo!, address_id, create_order_type: 2 }).then(reply => reply.ok ? { ...reply, data: goodsPreview(reply.data) } : reply)
    if (!isNewest()) return
    state.value = reply.ok ? 'ended' : 'failed'
    if (!reply.ok) return refused(reply.msg)
    preview.value = reply.data
    if (!selectAddress.value) cantdel.value = reply.data.no_deliver_goods
    if (!ways.value.includes(delivery_type.value)) delivery_type.value = ways.value[0]
    if (ways.value.includes(Delivery.pickUp)) void findStores()
    void benefits.reckon()
  }
  async function refused(text: string) {
    if (text !== NEEDS_ID_PHOTOS) return toast(text)
    if (await confirm({ text, confirmText: '去上传' })) page.navigateTo('/pages_user/address/address_list', { addressManagename: 1 })
  }

  async function findStores() {
    const stores = await loadStores(await phonePosition())
    if (!stores) return
    storeList.value = stores
    pickUpInfo.value ??= stores[0]
  }

  onShow(() => {
    void realNames.list.refresh()
    realNames.choose(storage.take('realCert'))
    pickUpInfo.value = storage.take('pickUpInfo') ?? pickUpInfo.value
    const chosen = storage.take('selectAddress')
    if (chosen) {
      selectAddress.value = chosen
      // Only asked for one goods does the address book know whether it can be sent there.
      cantdel.value = chosen.is_deliver === 0 && preview.value ? preview.value.goods.map(({ goods_id }) => goods_id) : []
    }
    if (isCart || purchase.buyGoodsInfo) void price()
    else leaveWithToast(page, '没有待结算的商品')
  })
  // What an earlier checkout has left behind is none of this one's.
  storage.remove('selectAddress')
  void checkSession()
  onUnload(() => {
    if (query.isbsgoods) void call(deleteFromCart, { user_id: store.userInfo.id, cart_id: purchase.cartId })
    closeCheckout()
  })

  /** Takes goods out that can't be sent. What is left is priced anew. */
  function delGoods(line: OrderedGoods) {
    cartId = cartId.filter(id => !sameId(id, line.cart_id))
    if (!isCart || !cartId.length) return page.navigateBack()
    const left = preview.value!.goods.filter(other => other !== line)
    cantdel.value = cantdel.value.filter(id => left.some(({ goods_id }) => sameId(goods_id, id)))
    void price()
  }

  /** As they are now: a later tap changes nothing in them. */
  const choices = (): OrderChoices => ({
    purchase,
    query,
    benefits: { ...benefits },
    preview: preview.value!,
    delivery: delivery_type.value,
    address: address.value,
    realCert: realNames.realCert,
    store: pickUpInfo.value,
    pickUpUser: pickUpUser.value,
    remark: remark.value,
  })

  const { busy, run } = useBusy()
  const orders = orderWatch()
  /** The order that was sent last, while nobody knows what has become of it. */
  let open: { sent: OrderChoices, reply: Promise<Reply<OrderCreated | undefined>>, lostFrom: number } | undefined

  const pay = () => run(async () => {
    if (state.value === 'failed') return price()
    if (cantdel.value.length && !isPickUp.value) return toast('当前商品有不发货商品')
    if (query.activityId && !await acceptsTerms()) return
    if (!store.userInfo.user_phone) return leaveWithToast(page, '请先绑定手机号', { to: () => page.navigateTo('/pages_cart/bindUserPhone/bindUserPhone') })
    const sent = choices()
    const lack = missing(sent)
    lacksIdentity.value = lack?.row === 'identity'
    if (lack) return toast(lack.text)
    if (!open && !await orders.start()) return
    open ??= send(sent)
    await follow(open)
  })

  function send(sent: OrderChoices) {
    const reply = isCart ? call(orderCart, cartOrder(sent)) : call(buyNow, goodsOrder(sent))
    // Without any answer it is given up after a minute.
    const order = { sent, reply, lostFrom: Date.now() + 60_000 }
    void reply.then(() => { order.lostFrom = 0 })
    return order
  }

  async function follow(order: NonNullable<typeof open>) {
    const reply = await withTimeout(order.reply)
    if (reply.ok) {
      // The order exists even if the reply doesn't name it. It stays open here, so another tap sends nothing.
      const ids = idsOf(reply.data) ?? await orders.madeSince()
      return ids?.length ? made(order.sent, ids) : toast(PAY_LATER, { ms: 3000 })
    }
    if (reply.reason === 'offline') {
      const ids = await orders.madeSince()
      if (ids?.length) return made(order.sent, ids)
      // Another is sent only when this one was surely not made.
      if (!ids || Date.now() < order.lostFrom) return toast('网络不稳定，请稍后再试')
      open = undefined
      return toast('提交失败，请重试')
    }
    open = undefined
    toast(reply.msg, { ms: 2000 })
    if (reply.reason !== 'refused') return
    cantdel.value = parse(optional(list(id)), reply.data) ?? cantdel.value
    // Prices, stocks or vouchers are no longer what the page says.
    void price()
  }

  async function made(sent: OrderChoices, ids: Id[]) {
    if (!isCart) forgetSharer(sent.preview)
    const channels = store.isChannels && !isCart && page.isOpen() ? await tellChannels(ids[0]) : {}
    // The shopper may have left this page while the order was being made.
    if (!page.reLaunch('/pages_user/payment/payment', { ...channels, ...paymentQuery(sent, ids) })) toast(PAY_LATER, { ms: 3000 })
  }

  return reactive({
    state,
    price,
    preview,
    goods,
    isCart,
    isGroupBuy: Boolean(query.activityId),
    address,
    isDefault: computed(() => selectAddress.value ? selectAddress.value.is_default === 1 : true),
    cantdel,
    ways,
    delivery_type,
    isPickUp,
    storeList,
    pickUpInfo,
    pickUpUser,
    remark,
    identity: computed(() => identityFor(preview.value?.goods ?? [])),
    lacksIdentity,
    realNames,
    benefits,
    payable: computed(() => preview.value ? payable(preview.value, benefits, isPickUp.value) : 0),
    /** What is on screen is what would be ordered. */
    isReady: computed(() => state.value === 'failed' || (state.value === 'ended' && benefits.isReady)),
    busy,
    pay,
    delGoods,
    toAddress() {
      const [first] = preview.value!.goods
      page.navigateTo('/pages_user/address/address_list', isCart ? { manyCart: 1 } : { specSku: first.spec_sku, goodsNum: first.num })
    },
    toSelectStore() {
      storage.set('storeList', storeList.value)
      page.navigateTo('/pages_cart/selectStore/selectStore')
    },
  })
}
export type Submission = ReturnType<typeof useSubmission>

const idsOf = (created?: OrderCreated) => created?.orderIds.length ? created.orderIds : created?.order_id ? [created.order_id] : undefined

/** Goods of an activity can't be given back without a reason: said until the shopper has heard it. */
async function acceptsTerms(): Promise<boolean> {
  if (storage.get('noTip')) return true
  const answer = await choose('温馨提示', ['好的', '不再提醒'], '此商品为活动特价商品，非质量问题\n暂不支持退换货')
  if (answer === 1) storage.set('noTip', true)
  return answer !== undefined
}

/** A visitor from WeChat Channels: it wants to know the order too. The order stands whatever comes of that. */
async function tellChannels(order_id: Id) {
  const trace = await host.channelsTrace()
  if (!trace.ok) return {}
  const reply = await callWithTimeout(channelsOrder, { order_id, trace_id: trace.value })
  if (reply.ok) return { ccorder_id: reply.data?.order_id, out_order_id: reply.data?.out_order_id }
  toast(reply.msg)
  return {}
}
