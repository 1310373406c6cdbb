/*
 * Opens order submission for a test, with one goods in storage or with new lines in the cart, and
 * adds to the opened app a view of the orders placed since. `charged` reads the query of the page
 * on top at that moment, so call it once the payment page is open.
 */
import { cents } from '@/common/utils/money'
import { openApp, page } from './open-app'
import type { BuyGoodsInfo } from '@/checkout/submit/api'

export type App = Awaited<ReturnType<typeof openApp>>
export type Shop = App['shop']
export type GoodsName = keyof Shop['seeds']['goods']

export const ROUTE = '/pages_cart/submit_order/submit_order'
export const PAYMENT = '/pages_user/payment/payment'
export const BUY_NOW = '/api/v3/BuyNow'
export const ORDER_CART = '/api/v3/cartSaveOrder'

/**
 * `query` is appended as it stands: for `buy` it starts with `?`, for `buyCart` with `&`, as
 * `?cartId=` is already there. `buyCart` ignores `as` and `terms`.
 */
interface Options { num?: number, as?: 'lin' | 'mei' | 'xin', terms?: Partial<BuyGoodsInfo>, query?: string, change?: (shop: Shop) => void }

function tracked(app: App) {
  // Counted after the page has opened, so orders that `change` placed are not new ones.
  const before = app.shop.orders.all.length
  const newOrders = () => app.shop.orders.all.slice(before)
  /** What the shop would charge for them with the payment page's query. */
  function charged() {
    const { coupon_id, envelope_id, set_off_amount } = page.query()
    // A missing or zero value becomes undefined, since NaN is falsy too. Any other amount, say
    // 250, only switches `point_set_off` to 1.
    return app.shop.payments.charge(newOrders(), 1, { coupon_id: Number(coupon_id) || undefined, envelope_id: Number(envelope_id) || undefined, point_set_off: Number(set_off_amount) ? 1 : undefined }).amount
  }
  return { ...app, newOrders, charged }
}

/** Opens order submission for one goods. */
export const buy = async (name: GoodsName, { num = 1, as = 'lin', terms, query = '', change }: Options = {}) => tracked(await openApp(ROUTE + query, {
  as,
  shop: change,
  storage({ seeds }) {
    const goods = seeds.goods[name]
    // Takes the first variant in stock, and throws if there is none. `terms` comes last, so it can
    // replace any of these fields.
    return { buyGoodsInfo: { goods_id: goods.id, goods_sku: goods.sku, spec_sku: goods.variants.find(({ stock }) => stock > 0)!.key, buy_num: num, promotion_type: 0, ...terms } }
  },
}))

/** Opens it for new lines in lin's cart. */
export async function buyCart(names: GoodsName[], { num = 1, query = '', change }: Options = {}) {
  const lines = ({ carts, people, seeds }: Shop) => names.map(name => seeds.goods[name]).map(goods => carts.add(people.lin, { goods, variant: goods.variants[0], num, terms: {} }).id)
  return tracked(await openApp(shop => `${ROUTE}?cartId=${lines(shop).join()}${query}`, { as: 'lin', shop: change }))
}

/** Makes lin's address in the far west the default one. No bottles are delivered there. */
export const liveFarWest = ({ addresses, people }: Shop) => addresses.makeDefault(people.lin, addresses.of(people.lin)[2].id)

export const payableShown = () => cents(page.element().querySelector('.payable')!.textContent!.replace('￥', ''))
export const submit = () => page.tapElement('.submit')

export async function chooseOtherAddress() {
  await page.tap('世纪大道')
  await page.tapElement('[role=radio]', 1)
}
