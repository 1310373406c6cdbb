import type { CartLine } from '@/cart/api'
import type { Amount } from '@/common/utils/money'
import type { Id } from '@/shell/schema'
import type { GoodsTerms } from '../terms'

/** What a page opens the popup with; `for` is the mode. */
export type SpecificationRequest = ToBuy | ToChangeLine | ToChoose

/** The choice goes into the cart or to order submission. */
export interface ToBuy extends GoodsTerms {
  for?: undefined
  goods_id: Id
  /** Buys in a group: -1 opens a new one, another id joins it. */
  group?: Id
  /** Group-buy goods, bought alone. */
  atNormalPrice?: boolean
  /** Buys inside this group chain. */
  relay_id?: Id
  /** Opens with the cheapest choice. */
  lowest?: boolean
}

/** Changes the specification of a cart line. */
export interface ToChangeLine { for: 'cart', goods_id: Id, line: Pick<CartLine, 'cart_id' | 'spec_sku_name' | 'num'> }

/** The page gets the choice back, for one piece. */
export interface ToChoose {
  for: 'choice'
  goods_id: Id
  /** The preselection: "颜色:白;尺码:M". */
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
