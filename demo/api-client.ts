/*
 * Drives the demo shop through its request handler, so a test meets the same routes, schemas and
 * refusals as the app. `send` builds the request and checks the reply, `get` turns a refusal into
 * an exception, and `checkOut` chains them through a whole purchase. The steps of `checkOut` must
 * keep their order, since the later requests carry amounts taken from the earlier replies.
 */
import { applyCoupon, applyEnvelope, buyNow, firstOrderReduction, fullReduction, orderCart, pointsSetOff, previewCart, previewGoods, usableCoupons, usableEnvelopes } from '@/checkout/submit/api'
import type { BuyGoodsInfo, OrderCreated } from '@/checkout/submit/api'
import { cents, yuan } from '@/common/utils/money'
import type { ApiResponse, Endpoint } from '@/shell/endpoint'
import { parse, sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Demo } from './index'
import type { Shopper } from './core/shoppers'

/** For tests: calls the shop's endpoints as the app would. `send` returns the whole reply. */
export function apiClient(shop: Demo, shopper?: Shopper) {
  const token = shopper ? shop.shoppers.signIn(shopper).token : ''

  async function send<Data, Params>({ method, path, reply }: Endpoint<Data, Params>, ...[params]: Params extends void ? [] : [Params]): Promise<ApiResponse<Data>> {
    // Leading slashes collapse into one, because a path that begins with two would be read as a
    // host name. The replacement is a function so that a `$` in the id is not taken as a pattern.
    const url = new URL(path.replace(/^\/*/, '/').replace(':id', () => String((params as { id: Id }).id)), 'http://shop.test')
    if (method === 'GET') {
      // Undefined parameters are left out rather than sent as the text "undefined". An array
      // becomes a comma-separated list, so [3, 5] is sent as "3,5".
      for (const [key, value] of Object.entries(params ?? {})) value !== undefined && url.searchParams.set(key, String(value))
    }
    // Only a POST gets a body, since `Request` throws when a GET has one.
    const response = await shop.request(new Request(url, { method, headers: { token }, body: method === 'POST' ? JSON.stringify(params ?? {}) : undefined }))
    const body = await response.json() as ApiResponse<Data>
    // Data is checked against the schema only on success; a refusal passes through as it came.
    return body.code === 200 ? { ...body, data: parse(reply, body.data) as Data } : body
  }
  /** Returns the reply's data, and throws on a refusal. */
  async function get<Data, Params>(endpoint: Endpoint<Data, Params>, ...params: Params extends void ? [] : [Params]): Promise<NonNullable<Data>> {
    const reply = await send(endpoint, ...params)
    if (reply.code !== 200) throw new Error(`${endpoint.path}: ${reply.msg}`)
    return reply.data!
  }

  /**
   * Runs order submission as the app does: preview, the best coupon and envelope, reductions, order.
   * `payable` is the amount that the shopper would see, computed from the replies alone.
   */
  async function checkOut({ buy, cart, terms, address, pickUp, benefits = true, points = false, change = {} }: Purchase) {
    // `buy` wins when both are given, and `cart` must be set when it is not.
    const preview = buy
      ? await get(previewGoods, { ...buy, create_order_type: 2, address_id: address })
      : await get(previewCart, { cart_id: cart!, address_id: address, ...terms })
    const lines = 'goods_info' in preview
      ? [{ ...preview.goods_info, unit: preview.goods_info.goods_money, num: preview.goods_info.buy_num }]
      : preview.lists.map(line => ({ ...line, unit: line.total_money }))
    // Sums are done in whole cents to avoid fractions: a unit of 99.00 bought twice gives 19800.
    const each = lines.map(line => cents(line.unit) * line.num)
    // A reply without its own total belongs to a single line, so that line's amount is the total.
    const money = 'money' in preview ? cents(preview.money) : each[0]
    const goods_ids = lines.map(line => line.goods_id)
    const forGoods = { goods_money: yuan(money), goods_ids }

    // Takes the first usable coupon, so the choice rests on the order of the reply.
    const [coupon] = benefits ? (await get(usableCoupons, { ...forGoods, page: 1, limit: 10 })).can_use : []
    const coupon_money = coupon ? cents((await get(applyCoupon, { ...forGoods, id: coupon.id })).coupon_money) : 0
    const [envelope] = benefits ? (await get(usableEnvelopes, { ...forGoods, page: 1, limit: 10 })).can_use : []
    const envelope_money = envelope ? cents((await get(applyEnvelope, { ...forGoods, id: envelope.id })).envelope_money) : 0
    // Needs the coupon and envelope amounts, so it must follow both.
    const full = cents((await get(fullReduction, { goodsData: lines.map((line, i) => ({ goods_id: line.goods_id, goods_money: yuan(each[i]) })), amount: yuan(money), coupon_money: yuan(coupon_money + envelope_money) })).preferential_amount)
    const first = cents((await get(firstOrderReduction, { goods_ids, goods_spec_data: lines.map(line => ({ spec_sku: line.spec_sku, goods_money: line.unit, self_support: line.self_support, buy_num: line.num })) })).first_order_reduction)
    const off = coupon_money + envelope_money + full + first
    const freight = cents(preview.freight)
    const setOff = cents((await get(pointsSetOff, { amount: yuan(money + freight - off) })).set_off_amount)
    // Never below one cent. With goods 10000, freight 1000, reductions 3000 and points worth 500,
    // the shopper pays 7500; with pick-up the freight drops out and 6500 remains.
    const payable = Math.max(1, money + (pickUp ? 0 : freight) - off - (points ? setOff : 0))

    const at = 'goods_info' in preview ? preview.user_address : preview.userAddress
    const [province = '', city = '', district = ''] = at?.area_path.split('_') ?? []
    const form = {
      province,
      city,
      district,
      username: at?.username ?? '',
      address: at?.address ?? '',
      phone: at?.phone ?? '',
      address_id: at?.id,
      remark: '',
      id_card: '310115199205183421',
      id_card_front_img: 'front',
      id_card_back_img: 'back',
      group_activity_id: 0 as Id,
      is_random_reduce_enable: 1 as const,
      preferential_amount: yuan(off),
      coupon_money: yuan(coupon_money),
      red_envelope_money: yuan(envelope_money),
      first_order_reduction: yuan(first),
      full_reduction_amount: yuan(full),
      reduction_amount: yuan(full),
      delivery_type: pickUp ? 2 as const : 1 as const,
      ...pickUp ? { store_id: pickUp, self_delivery_person: '林小满', self_delivery_phone: '13800138000' } : {},
    }
    // Uses `send`, so a refused order comes back in `reply` instead of throwing. `change` is
    // spread last to win over the computed fields, but `payable` doesn't follow it.
    const reply: ApiResponse<OrderCreated | undefined> = buy
      ? await send(buyNow, { ...form, ...buy, collage: 0, flash_sale_time_id: 0, ...change })
      : await send(orderCart, { ...form, cart_id: cart!, total_goods_money: yuan(money), ...terms, ...change })
    // The reply may name one order or several, so both fields are searched.
    const ids = [reply.data?.order_id, ...reply.data?.orderIds ?? []]
    return {
      reply,
      payable,
      lines,
      orders: shop.orders.all.filter(order => ids.some(id => sameId(id, order.id))),
      paying: { coupon_id: coupon && Number(coupon.id), envelope_id: envelope && Number(envelope.id), point_set_off: points && setOff ? 1 as const : undefined },
    }
  }

  return { send, get, checkOut }
}

/**
 * One purchase for `checkOut`. Either `buy` or `cart` has to be present, though the type doesn't
 * enforce it.
 */
interface Purchase {
  buy?: BuyGoodsInfo
  cart?: Id[]
  /** For a package price. */
  terms?: { promotion_type: 3, promotion_id: Id }
  address?: Id
  /** The store's id. */
  pickUp?: Id
  /** False: neither coupon nor envelope. */
  benefits?: boolean
  points?: boolean
  /** Overrides fields of the order form. */
  change?: object
}
