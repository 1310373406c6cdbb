import { computed, ref, shallowRef } from 'vue'
import type { RequestState } from '@/common/composables/use-request'
import { latestOnly } from '@/common/utils/latest-only'
import { mapReply } from '@/common/utils/map-reply'
import { callWithTimeout } from '@/common/utils/timeout'
import type { Query } from '@/kit/route'
import type { Reply } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import { useChosenAddress } from '../chosen-address'
import type { Purchase } from '../purchase'
import { previewCart, previewGoods } from './api'
import { packageTerms } from './order-form'
import type { OrderedGoods, OrderPreview } from './preview'
import { cartPreview, goodsPreview, isAmong } from './preview'

interface Handlers { onPriced: () => void, onFailed: (msg: string) => void }

/** The server's preview of a purchase for the current address, and the goods that can't be delivered there. */
export function usePricing(purchase: Purchase, query: Query, { onPriced, onFailed }: Handlers) {
  const isCart = purchase.cartId.length > 0
  /** The cart lines that have not been removed from the order. */
  const cartId = shallowRef(purchase.cartId)
  const preview = shallowRef<OrderPreview>()
  const state = ref<RequestState>('loading')
  const addressChoice = useChosenAddress(() => purchase.buyGoodsInfo && { specSku: purchase.buyGoodsInfo.spec_sku, goodsNum: purchase.buyGoodsInfo.buy_num })
  const address = computed(() => addressChoice.chosen ?? preview.value?.address)

  async function request(address_id?: Id): Promise<Reply<OrderPreview>> {
    if (isCart) {
      const terms = packageTerms(query)
      const reply = await callWithTimeout(previewCart, { user_id: store.userInfo.id, cart_id: cartId.value, address_id, ...terms })
      return mapReply(reply, data => cartPreview(data, 'promotion_id' in terms))
    }
    const info = purchase.buyGoodsInfo!
    const reply = await callWithTimeout(previewGoods, { ...info, address_id, create_order_type: 2 })
    return mapReply(reply, data => goodsPreview(data, info.pay_postage_for_trial === 1))
  }

  const startRequest = latestOnly()
  async function load() {
    const isLatest = startRequest()
    state.value = 'loading'
    const addressRead = addressChoice.refresh()
    const id = addressChoice.chosen?.id
    const [reply] = await Promise.all([request(id), addressRead])
    if (!isLatest()) return
    // The chosen address has been deleted. The default one has its own price.
    if (id && !addressChoice.chosen) return load()
    state.value = reply.ok ? addressChoice.state : 'failed'
    if (!reply.ok) return onFailed(reply.msg)
    preview.value = reply.data
    onPriced()
  }

  /** Goods that a refused order has named. That holds for its address, whatever later previews say. */
  const refused = shallowRef<{ ids: Id[], destination: string }>()
  const destination = computed(() => `${address.value?.id} ${address.value?.area_path}`)

  /** The ids of the goods that can't be delivered (not: deleted) to the address. */
  const cantdel = computed(() => {
    const { goods = [], no_deliver_goods = [] } = preview.value ?? {}
    // A preview's list is about the default address.
    const ids = [...addressChoice.chosen ? [] : no_deliver_goods, ...refused.value?.destination === destination.value ? refused.value.ids : []]
    return goods.filter(line => isAmong(ids, line) || (!isCart && address.value?.is_deliver === 0)).map(line => line.goods_id)
  })

  return {
    cartId,
    preview,
    state,
    addressChoice,
    address,
    cantdel,
    load,
    markUndeliverable(ids: Id[]) { refused.value = { ids, destination: destination.value } },
    /** False if nothing would be left of the order. */
    remove(line: OrderedGoods): boolean {
      const rest = cartId.value.filter(id => !sameId(id, line.cart_id))
      if (!rest.length) return false
      cartId.value = rest
      void load()
      return true
    },
  }
}
