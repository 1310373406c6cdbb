/*
 * Keeps the cart of a package in step with the server and guards what may be added or bought.
 * Adding and buying first make sure of a login and a loaded cart; each accepted change then loads
 * the cart again, so count, price and checks rest on the server's lines. The returned object is
 * reactive, which lets a page read its computed values directly.
 */
import { computed, reactive } from 'vue'
import type { CartLine } from '@/cart/api'
import { addToCart, deleteFromCart, showCart } from '@/cart/api'
import { buyLines } from '@/checkout/purchase'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { requireLogin } from '@/common/utils/guards'
import { sum, yuanNumber } from '@/common/utils/money'
import { PromotionType } from '@/goods/api'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import type { PackagePriceEvent, PackagePriceGoods } from './api'

/** The goods chosen for a package. The server keeps them in a cart of their own. */
export function usePackageCart(event: PackagePriceEvent) {
  const page = usePage()
  const promotion_type = PromotionType.packagePrice
  // Guests have no cart to load, so the first load then waits for `isReady`.
  const cart = useLoad(() => call(showCart, { promotion_type, user_id: store.userInfo.id }), { immediate: store.hasLogin })
  const lines = computed(() => cart.data?.lists ?? [])
  // The package price needs exactly `event.num` lines. With 3, two lines cost their own sum and
  // the third switches the total to `package_price`.
  const isPackage = computed(() => lines.value.length === event.num)
  const has = (goods: PackagePriceGoods) => lines.value.some(line => sameId(line.goods_id, goods.goods_id))

  // Adding, removing and buying share this one `run`.
  const { run } = useBusy()

  async function change(request: () => Promise<Reply<unknown>>, doneText: string) {
    const done = loading('请稍候')
    const reply = await request()
    // The reload comes before the toast, so the new line is in place when success is announced. A
    // refused change leaves the lines as they are.
    if (reply.ok) await cart.load()
    done()
    toast(reply.ok ? doneText : reply.msg)
  }

  /** Adding and buying go by the lines, so these must be the server's. */
  async function isReady() {
    if (!await requireLogin(page)) return false
    // Also covers a cart whose first load failed: the tap tries again and goes on only if that
    // works. Otherwise an empty list could pass for an empty cart and the limit and duplicate
    // checks would let too much through.
    if (cart.state !== 'ended') {
      const done = loading('请稍候')
      await cart.load()
      done()
      toast(cart.error)
    }
    return cart.state === 'ended'
  }

  const add = (goods: PackagePriceGoods) => run(async () => {
    if (!await isReady()) return
    // The limit is checked before duplicates, so a full cart gives this message even for goods
    // already in it.
    if (lines.value.length >= event.num) return toast('已达到限购数量')
    if (has(goods)) return toast('你已添加过该商品')
    const { goods_id, goods_sku, spec_sku } = goods
    await change(() => call(addToCart, { promotion_type, promotion_id: event.id, user_id: store.userInfo.id, goods_id, goods_sku, num: 1, spec_sku }), '添加成功')
  })

  // Needs no `isReady`, because the line to remove comes from a cart that has been loaded.
  const remove = ({ cart_id }: CartLine) => run(() => change(() => call(deleteFromCart, { user_id: store.userInfo.id, cart_id: [cart_id] }), '删除成功'))

  const buy = () => run(async () => {
    if (!await isReady()) return
    if (!lines.value.length) return toast('请先选择商品')
    // The event id goes along only with a full package; fewer goods are bought as an ordinary
    // order.
    buyLines(page, lines.value, { isBuyItNow: isPackage.value ? event.id : undefined })
  })

  return reactive({
    request: cart,
    lines,
    total: computed(() => isPackage.value ? event.package_price : yuanNumber(sum(lines.value.map(line => line.spec_total_price)))),
    has,
    add,
    remove,
    buy,
  })
}
