/*
 * Answers the cart's requests: showing, adding, changing, selecting and deleting lines, plus the
 * page layout and the list of pick-up stores. Handlers find the shopper's entries in `carts`,
 * check a change before they make it, and change the entry in place. Those that affect selection
 * or quantity then answer with freshly computed totals, so no sum is stored that could go stale.
 */
import { sumBy } from '#demo/core/sum'
import type { CartLayout, CartTotals } from '@/cart/api'
import { pickUpStores } from '@/checkout/pick-up/api'
import { addToCart, cartCount, cartLayout, changeCartNum, deleteFromCart, editCartSpec, selectCartLine, selectNothing, selectWholeCart, showCart } from '@/cart/api'
import { yuan } from '@/common/utils/money'
import { sameId } from '@/shell/schema'
import { refuse, withMessage } from '#demo/core/router'
import type { CartEntry } from '#demo/core/carts'
import { total } from '#demo/core/checkout'
import { paginate } from '#demo/core/paginate'
import { defineFeature } from '#demo/core/features'
import type { Shopper } from '#demo/core/shoppers'
import { cartLine } from '#demo/records/cart-line'

export default defineFeature((shop) => {
  const { on, goods: catalogue, carts, activities, reductions, checkout, stores } = shop
  const line = (entry: CartEntry, shopper: Shopper) => cartLine(shop, entry, activities.price(entry, shopper).price, shopper)
  // Goods that have left the catalogue can still be in a cart. They are listed, but don't count
  // towards the totals.
  const canBeBought = ({ goods, variant }: CartEntry) => variant.stock > 0 && catalogue.all.includes(goods)

  // Entries that are selected and can be bought are quoted first; the reductions are then worked
  // out from the quoted prices. For shoes at 699 with 30 off from 399, `full` is 30 and `money` is
  // 669.00.
  function totals(shopper: Shopper, type?: number): CartTotals {
    const { lines, money } = checkout.quote(shopper, carts.lines(shopper, type).filter(entry => entry.selected && canBeBought(entry)))
    const full = reductions.full(lines.map(line => ({ goods: line.goods, money: line.price * line.num })), 0)
    // Counts just the lines whose goods are the shop's own stock, so the rest of the cart doesn't
    // raise this reduction.
    const first = reductions.first(shopper, total(lines.filter(line => line.goods.ownStock)))
    // The price at the variants' normal prices. What the quote is below it is reported as the
    // discount, separately from the two reductions.
    const normal = sumBy(lines, ({ variant, num }) => variant.price * num)
    return {
      money: yuan(Math.max(0, money - full - first)),
      discount_money: yuan(normal - money),
      reduction_amount: yuan(full),
      first_reduction_amount: yuan(first),
    }
  }
  const shown = (shopper: Shopper, type?: number) => ({ lists: carts.lines(shopper, type).map(entry => line(entry, shopper)), ...totals(shopper, type) })

  on(showCart, ({ promotion_type }, { shopper }) => shown(shopper, Number(promotion_type ?? 0)))
  on(cartCount, (_, { shopper }) => ({ count: carts.lines(shopper).length }))

  on(addToCart, ({ goods_id, spec_sku, num, promotion_type, promotion_id, not_merge_sku }, { shopper }) => {
    const goods = catalogue.get(goods_id)
    const variant = goods.variants.find(variant => variant.key === (spec_sku ?? '')) ?? refuse('请选择商品规格')
    const entry = carts.add(shopper, { goods, variant, num: Number(num), terms: { type: Number(promotion_type ?? 0), id: promotion_id } }, not_merge_sku === 1)
    return withMessage('添加成功', { cart_id: entry.id })
  })
  on(editCartSpec, ({ cart_id, spec_sku }, { shopper }) => {
    const entry = carts.get(shopper, cart_id)
    const variant = entry.goods.variants.find(variant => variant.key === spec_sku) ?? refuse('请选择商品规格')
    // Tries the new variant on a copy, so that a refusal leaves the entry as it was.
    carts.check({ ...entry, variant }, entry.num)
    // Looks among lines of the same type. The entry itself is excluded, or choosing its present
    // variant again would double the quantity and then remove the line.
    const twin = carts.lines(shopper, entry.terms.type).find(other => other !== entry && other.variant === variant)
    if (twin) {
      // The sum has to pass as well: lines of 2 and 1 become one of 3, which may exceed the stock
      // although each fitted by itself. Checking before the addition keeps both lines intact on a
      // refusal.
      carts.check(twin, twin.num + entry.num)
      twin.num += entry.num
      carts.remove(shopper, [entry])
    }
    else { entry.variant = variant }
    return withMessage('修改成功')
  })

  on(selectCartLine, ({ cart_id, is_select }, { shopper }) => {
    const entry = carts.get(shopper, cart_id)
    entry.selected = is_select === 1
    // Totals for the kind of cart that this line belongs to, not for the default one.
    return totals(shopper, entry.terms.type)
  })
  // Makes the handler for both "select all" and "select nothing". Lines that can't be bought are
  // marked too; totals leaves them out.
  const selectAll = (selected: boolean) => (_: unknown, { shopper }: { shopper: Shopper }) => {
    for (const entry of carts.lines(shopper)) entry.selected = selected
    return totals(shopper)
  }
  on(selectWholeCart, selectAll(true))
  on(selectNothing, selectAll(false))

  on(changeCartNum, ({ goods_id, spec_sku, num }, { shopper }) => {
    // The request names goods and variant instead of a line id, so the first line that matches
    // both is changed.
    const entry = carts.lines(shopper).find(({ goods, variant }) => sameId(goods.id, goods_id) && variant.key === spec_sku) ?? refuse('购物车商品不存在，请刷新后重试')
    // Has to come before the assignment. Text that isn't a number becomes NaN here and is refused
    // by this check.
    carts.check(entry, Number(num))
    entry.num = Number(num)
    return shown(shopper)
  })
  // Lines that are already gone are ignored.
  on(deleteFromCart, ({ cart_id }, { shopper }) => {
    const entries = carts.of(shopper).filter(entry => cart_id.some(id => sameId(id, entry.id)))
    carts.remove(shopper, entries)
    // If none of the ids was found, there is no first entry and the type stays undefined, so the
    // totals are those of a call without a type.
    return totals(shopper, entries[0]?.terms.type)
  })

  // The recommendations are the ten best sellers. toSorted works on a copy, which keeps the
  // catalogue's own order intact.
  on(cartLayout, (): CartLayout => ({
    componentCart: { specifications: 1 },
    recommendedGoods: {
      componentData: { show_style: 1, title_text: '为你推荐', text_color: '#333333', font_size: 16, show_goods_title: 1, goods_title_color: '#333333', show_goods_price: 1, goods_price_color: '#fd3d38' },
      recommendedGoods: catalogue.all.toSorted((a, b) => b.sold - a.sold).slice(0, 10).map(catalogue.row),
    },
  }))

  on(pickUpStores, ({ store_name = '', locations, ...paging }) => paginate(stores.all, paging, 'limit').filter(store => store.name.includes(store_name)).map(store => ({
    id: store.id,
    store_logo: store.logo,
    store_name: store.name,
    distance: stores.distance(store, locations),
    province: store.region[0].name,
    city: store.region[1].name,
    district: store.region[2].name,
    address: store.street,
    business_day: store.days,
    business_time: store.hours,
    status: store.closed ? 2 : 1,
    contact_phone: store.phone,
  })))
})
