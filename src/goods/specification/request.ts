import type { CartLine } from '@/cart/api'
import type { Amount } from '@/common/utils/money'
import type { Id } from '@/shell/schema'
import type { GoodsTerms } from '../terms'

/** What a page opens the popup with; `for` says what becomes of the choice. */
export type SpecificationRequest = ToBuy | ToChangeLine | ToChoose

/** The choice goes into the cart or to order submission. */
export interface ToBuy extends GoodsTerms {
  for?: undefined
  goods_id: Id
  /** Buys in a group: -1 opens a new one, another id joins it. */
  group?: Id
  /** Goods of a group buy, for one shopper alone. */
  atNormalPrice?: boolean
  /** Buys inside this group chain. */
  relay_id?: Id
  /** Opens with the cheapest choice. */
  lowest?: boolean
}

/** A line of the cart gets another specification. */
export interface ToChangeLine { for: 'cart', goods_id: Id, line: Pick<CartLine, 'cart_id' | 'spec_sku_name' | 'num'> }

/** The page gets the choice back, for one piece. */
export interface ToChoose {
  for: 'choice'
  goods_id: Id
  /** Chosen already: "颜色:白;尺码:M". */
  spec_sku_name?: string
}

export interface ChosenSpec {
  spec_sku: string
  /** "颜色:白;尺码:M". */
  spec_sku_name: string
  /** The chosen items' names alone. */
  names: string[]
  price: Amount
}
