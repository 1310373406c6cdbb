import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'

const Image = optional({ image_url: text, image_url_small: text })

/** A goods in a landing list or a themed area. Each endpoint sends one of the four pictures and one of the two counts. */
export const ListedGoods = {
  goods_id: required(id),
  goods_name: encodedName,
  goods_price: amount,
  getGoodsImages: Image,
  GetGoodsImg: Image,
  goodsImg: Image,
  image_url: text,
  sales_volume: number,
  sale_num: number,
  promotional_data: optional({ promotional_goods_price: required(amount), promotional_goods_title: text }),
  /** With `status` the goods has a member price; either of the other two flags makes it the one to show. */
  member_price: optional({ status: flag, shop_status: flag, user_status: flag, member_price: amount }),
}
export type ListedGoods = Infer<typeof ListedGoods>

export interface ByLimit { page: number, limit: number }
export interface BySize { page: number, size: number }

/** The subsidy area also reads the stock of these goods. */
export const StockedGoods = { ...ListedGoods, spec_sku: text, trade_type_id: number, spec_stock: number, subsidy_stock: optional(number) }
export type StockedGoods = Infer<typeof StockedGoods>

export const groupGoods = query<ByLimit & { activity_group_id?: Id }>('POST /api/v3/showGroupGoodsList', { shared: true }).returns(list(ListedGoods))
export const categoryPathGoods = query<ByLimit & { category_path: Id }>('POST /api/v3/showGoodsCategoryList', { shared: true }).returns(list(ListedGoods))
/** `goods_type` 1: `goods_data` is a group's id; 2: goods ids joined by ",". */
export const componentGoods = query<ByLimit & { goods_type?: Id, goods_data?: Id }>('POST /api/v2/showComponentGoods', { shared: true }).returns(list(StockedGoods))
/** `category_level` is 1 for a top-level category. */
export const categoryGoods = query<ByLimit & { category_id?: Id, category_level?: Id }>('POST /api/v2/categoryCouponGoods', { shared: true }).returns(list(StockedGoods))
