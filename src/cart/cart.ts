import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useReload } from '@/common/composables/use-reload'
import { withTimeout } from '@/common/utils/timeout'
import type { PromotionType } from '@/goods/api'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call, quietly } from '@/shell/api'
import { lostRequestsSettled } from '@/shell/changes'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import type { CartLine, CartTotals } from './api'
import { changeCartNum, deleteFromCart, selectCartLine, selectNothing, selectWholeCart, showCart } from './api'
import { amountsOf, hasTotals } from './totals'

/** A request to the cart, from the tap until its reply. */
interface Change {
  /** What it changes: of queued changes with the same key, only the latest is sent. */
  key: string
  /** The optimistic update. */
  apply: (lines: CartLine[]) => CartLine[]
  send: () => Promise<Reply<CartTotals & { lists?: CartLine[] } | undefined>>
  /** The shopper didn't ask for it, so its failure shows no toast and holds up no checkout. */
  isUnasked?: boolean
}

export const isUnavailable = (line: CartLine) => line.is_sale === 0 || line.spec_stock === 0
/** Goods of these activities are limited to one piece. */
export const isOneOnly = (line: CartLine) => ['flash_sale', 'official_subsidy'].includes(line.promotional_goods_title)

/**
 * The server's cart with the shopper's pending changes applied. Changes are sent one after another, so replies arrive in order;
 * a refused change is rolled back.
 */
export function useCart(promotion_type?: typeof PromotionType.groupChain) {
  const lines = shallowRef<CartLine[]>([])
  const totals = shallowRef<CartTotals>({})
  const changes = shallowRef<Change[]>([])
  const state = ref<'loading' | 'ended' | 'failed'>('loading')
  /** Lines whose quantity is being changed. */
  const editing = reactive(new Set<Id>())
  let queue = Promise.resolve()
  let failures = 0
  // A change whose reply was lost may reach the server later. Before the first load there is nothing to keep true.
  const content = useReload(() => state.value !== 'loading' && refresh())

  function enqueue(change: Change) {
    const [sent, ...waiting] = changes.value
    changes.value = sent ? [sent, ...waiting.filter(({ key }) => key !== change.key), change] : [change]
    if (!sent) queue = sendAll()
  }

  async function sendAll() {
    while (changes.value.length) {
      const [change] = changes.value
      // A reply that never comes must not block the queue.
      const reply = await withTimeout(change.send())
      // Another shopper has signed in meanwhile.
      if (changes.value[0] !== change) return
      if (reply.ok) {
        state.value = 'ended'
        // Only a load can empty the cart: to a change, `[]` means that no lines were sent.
        lines.value = reply.data?.lists?.length || change.key === 'load' ? reply.data!.lists! : change.apply(lines.value)
        if (reply.data && (change.key === 'load' || hasTotals(reply.data))) totals.value = reply.data
      }
      else {
        if (!change.isUnasked) {
          failures++
          toast(reply.msg, { ms: 1000 })
        }
        // The server's cart may now differ from the screen. After a lost reply `useReload` sees to that.
        if (change.key !== 'load' && reply.reason === 'refused') refresh()
        else if (state.value === 'loading' && reply.reason !== 'session') state.value = 'failed'
      }
      if (change.key === 'load') content.ended(!reply.ok && state.value === 'ended')
      changes.value = changes.value.slice(1)
    }
  }

  const user = () => ({ user_id: store.userInfo.id })

  function refresh() {
    const isUnasked = content.isRunning()
    const request = () => call(showCart, { ...user(), promotion_type })
    enqueue({ key: 'load', isUnasked, apply: lines => lines, send() {
      content.started()
      return isUnasked ? quietly(request) : request()
    } })
  }
  function load() {
    editing.clear()
    if (state.value === 'failed') state.value = 'loading'
    refresh()
  }

  watch(() => store.userInfo.id, () => {
    lines.value = changes.value = []
    totals.value = {}
    state.value = 'loading'
    content.ended(false)
  }, { flush: 'sync' })

  const shown = computed(() => changes.value.reduce((lines, change) => change.apply(lines), lines.value))
  const cartList = computed(() => shown.value.filter(line => !isUnavailable(line)).sort((a, b) => Number(a.goods_id) - Number(b.goods_id)))
  /** The lines of one goods share a card. */
  const cards = computed(() => [...new Set(cartList.value.map(line => String(line.goods_id)))].map(id => cartList.value.filter(line => sameId(line.goods_id, id))))
  const selected = computed(() => cartList.value.filter(line => line.is_select))
  const isAllselected = computed(() => selected.value.length === cartList.value.length)

  const set = (fields: Partial<CartLine>, cart_id?: Id) => (lines: CartLine[]) =>
    lines.map(line => cart_id === undefined || sameId(line.cart_id, cart_id) ? { ...line, ...fields } : line)

  function checkGoods({ cart_id, is_select }: CartLine) {
    const selects = is_select ? 0 : 1
    enqueue({ key: `select ${cart_id}`, apply: set({ is_select: selects }, cart_id), send: () => call(selectCartLine, { ...user(), is_select: selects, cart_id }) })
  }

  function checkAll() {
    const [is_select, endpoint] = isAllselected.value ? [0, selectNothing] as const : [1, selectWholeCart] as const
    enqueue({ key: 'select all', apply: set({ is_select }), send: () => call(endpoint, user()) })
  }

  function changeNum(line: CartLine, wanted: number) {
    if (wanted < 1) return
    const isNext = wanted === line.num + 1
    let num = wanted
    if (isOneOnly(line) && num > 1) {
      toast('营销商品限购一件')
      if (isNext) return
      num = 1
    }
    else if (isNext && (line.spec_stock ?? num) < num) {
      toast('库存不足', { ms: 1000 })
      // Sent all the same: the reply brings the current stock.
      num = line.num
    }
    const { cart_id, goods_id, goods_sku, spec_sku } = line
    enqueue({ key: `num ${cart_id}`, apply: set({ num }, cart_id), send: () => call(changeCartNum, { ...user(), goods_id, goods_sku, spec_sku, num }) })
  }

  function remove(removed: CartLine[]) {
    const cart_id = removed.map(line => line.cart_id)
    enqueue({ key: `delete ${cart_id}`, apply: lines => lines.filter(line => !cart_id.some(id => sameId(id, line.cart_id))), send: () => call(deleteFromCart, { ...user(), cart_id }) })
    load()
  }

  /** Waits until the server has every change. False if one failed; the shopper has seen its toast. */
  async function settled(): Promise<boolean> {
    const before = failures
    await queue
    if (failures !== before) return false
    await lostRequestsSettled()
    await queue
    return failures === before
  }

  return reactive({
    state,
    editing,
    cards,
    cartList,
    cantCart: computed(() => shown.value.filter(isUnavailable)),
    selected,
    isAllselected,
    amounts: computed(() => amountsOf(totals.value)),
    load,
    checkGoods,
    checkAll,
    changeNum,
    remove,
    settled,
  })
}
export type Cart = ReturnType<typeof useCart>
