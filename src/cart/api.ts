import type { GoodsSummary } from '@/common/api/goods'
import type { Amount } from '@/common/utils/money'
import type { GoodsActivityKind, PromotionType } from '@/goods/api'
import type { Flag, Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

/** One line of the cart that the server keeps. */
export interface CartLine {
  cart_id: number
  goods_id: number
  goods_sku: string
  spec_sku: string
  /** "颜色:白;尺码:M". */
  spec_sku_name: string
  goods_name: string
  image_url: string
  num: number
  is_select: Flag
  /** 0: off the shelf. */
  is_sale: Flag
  /** 0: sold out. */
  spec_stock: number | string
  /** Price of one, as it stands beside the quantity. */
  spec_total_price: Amount
  promotional_goods_title: GoodsActivityKind | ''
}

/** Sums of the selected lines; `money` is what remains after the three reductions. */
export interface CartTotals {
  money?: Amount
  discount_money?: Amount
  reduction_amount?: Amount
  first_reduction_amount?: Amount
}

export interface RecommendationStyle {
  /** 1 two cards a row, 2 a list, 3 a strip. */
  show_style: number | string
  title_text: string
  text_color: string
  font_size: number | string
  show_goods_title: Flag
  goods_title_color: string
  show_goods_price: Flag
  goods_price_color: string
}

export interface CartLayout {
  /** `specifications` 1: lines may change their specification. */
  componentCart: { specifications: Flag }
  recommendedGoods?: { componentData: RecommendationStyle, recommendedGoods: GoodsSummary[] }
}

interface OfUser { user_id?: Id }
/** Group chains and package prices keep carts of their own: `promotion_type` 2 and 3. */
export const showCart = post<{ lists: CartLine[] } & CartTotals, OfUser & { promotion_type?: PromotionType, promotion_id?: Id }>('api/v2/ShowCart')
export const cartCount = get<{ count: number }, OfUser>('api/v2/cartCount')
export const addToCart = post<{ cart_id: number }, OfUser & {
  goods_id: Id
  goods_sku: string
  spec_sku: string
  num: number | string
  promotion_type?: PromotionType
  promotion_id?: Id
  /** 1: a line of its own, also when the goods is in the cart already. */
  not_merge_sku?: 1
}>('api/cart/addGoods')
export const editCartSpec = post<null, { cart_id: Id, spec_sku: string }>('/api/v2/editCart')
export const selectCartLine = post<CartTotals, OfUser & { is_select: 0 | 1, cart_id: Id }>('api/cart/changeState')
export const selectWholeCart = post<CartTotals, OfUser>('api/cart/checkAll')
export const selectNothing = post<CartTotals, OfUser>('api/cart/checkNull')
export const changeCartNum = post<{ lists: CartLine[] } & CartTotals, OfUser & { goods_id: Id, goods_sku: string, spec_sku: string, num: number }>('api/cart/changeNum')
export const deleteFromCart = post<CartTotals, OfUser & { cart_id: Id[] }>('api/cart/delGoods')

export const cartLayout = get<CartLayout>('/api/v3/previewRecommendedGoods')

export interface PickUpStore {
  id: number
  store_logo: string
  store_name: string
  /** Metres. */
  distance: number
  province: string
  city: string
  district: string
  address: string
  /** Follows "周". */
  business_day: string
  business_time: string
  /** 2: closed today. */
  status: number | string
  contact_phone: string
}

/** `locations` is "latitude,longitude"; "," where the phone doesn't know. */
export const pickUpStores = post<PickUpStore[], { page: 1, limit: 99999, locations: string, store_name?: string }>('/api/selfDeliveryList')
