import { cents } from '@/common/utils/money'
import type { TradeTypeName } from '@/goods/api'
import { identityNeeded, TRADE_TYPES } from '@/goods/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { UserAddress } from '../address/api'
import type { CartPreview, FreightDetails, GoodsPreview } from './api'

export const Delivery = { courier: 1, pickUp: 2 } as const
export type Delivery = typeof Delivery[keyof typeof Delivery]

/** One line of the order, from the cart or a buy-now purchase. */
export interface OrderedGoods {
  cart_id?: Id
  goods_id: Id
  goods_name: string
  image: string
  spec_sku: string
  spec_sku_name: string
  num: number
  /** The unit price in cents. */
  price: number
  self_support: unknown
  trade?: TradeTypeName
  delivery: Delivery[]
}

/** The server's prices for an order before it is placed. Amounts are cents. */
export interface OrderPreview {
  goods: OrderedGoods[]
  total: number
  freight: number
  freight_details: FreightDetails
  /** The shopper's default address. */
  address?: UserAddress
  /** Ids of goods that can't be delivered there. */
  no_deliver_goods: Id[]
  /** What a postage trial or a package price saves. It is already included in the prices. */
  saves?: { name: '付邮试用' | '打包一口价', amount: number }
}

const deliveries = (text: string) => text.split(',').map(Number).filter((n): n is Delivery => n === 1 || n === 2).sort()

export function goodsPreview({ goods_info: info, user_address: address, freight, freight_details, no_deliver_goods }: GoodsPreview, isTrial: boolean): OrderPreview {
  const price = cents(info.goods_money)
  const num = info.buy_num
  return {
    goods: [{
      goods_id: info.goods_id,
      goods_name: info.goods_name,
      image: info.goods_images,
      spec_sku: info.spec_sku,
      spec_sku_name: info.spec_sku_name,
      num,
      price,
      self_support: info.self_support,
      trade: info.trade_type_id && TRADE_TYPES[info.trade_type_id],
      delivery: deliveries(info.goods_logistics_type),
    }],
    total: price * num,
    freight: cents(freight),
    freight_details,
    address,
    no_deliver_goods,
    saves: isTrial ? { name: '付邮试用', amount: cents(info.promotional_data.save) } : undefined,
  }
}

export function cartPreview({ lists, money, userAddress, freight, freight_details, no_deliver_goods, package_price_event_discount: discount }: CartPreview, isPackage: boolean): OrderPreview {
  return {
    goods: lists.map(line => ({
      cart_id: line.cart_id,
      goods_id: line.goods_id,
      goods_name: line.goods_name,
      image: line.image_url,
      spec_sku: line.spec_sku,
      spec_sku_name: line.spec_sku_name,
      num: line.num,
      price: cents(line.total_money),
      self_support: line.self_support,
      trade: line.goods_trade_type_name,
      delivery: deliveries(line.goods_logistics_type),
    })),
    total: cents(money),
    freight: cents(freight),
    freight_details,
    address: userAddress,
    no_deliver_goods,
    saves: isPackage && discount !== '' ? { name: '打包一口价', amount: cents(discount) } : undefined,
  }
}

/** The delivery types of the whole order: courier only, unless all goods allow the same ones. */
export function deliveryTypesOf(goods: OrderedGoods[]): Delivery[] {
  const [first, ...others] = goods.map(({ delivery }) => delivery)
  return first?.length && others.every(other => other.join() === first.join()) ? first : [Delivery.courier]
}

/** The goods with the strictest rules decide for the whole order. */
export const identityFor = (goods: OrderedGoods[]) => Math.max(0, ...goods.map(({ trade }) => identityNeeded(trade)))

/** Bonded goods are declared in the name of the person who orders them. */
export const isBonded = (goods: OrderedGoods[]) => goods.some(({ trade }) => trade === '保税直供')

export const isAmong = (ids: Id[], { goods_id }: OrderedGoods) => ids.some(id => sameId(id, goods_id))

/** Undeliverable goods go to the end of the list. */
export function undeliverableLast(goods: OrderedGoods[], ids: Id[]): OrderedGoods[] {
  const sorted: OrderedGoods[] = []
  for (const line of goods) {
    if (isAmong(ids, line)) sorted.push(line)
    else sorted.unshift(line)
  }
  return sorted
}
