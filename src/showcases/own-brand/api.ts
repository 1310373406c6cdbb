import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, required, text } from '@/shell/schema'

export const BrandCoupon = {
  coupon_id: required(id),
  money: amount,
  threshold_money_text: text,
  use_time: number,
  end_time: number,
  received: flag,
  /** It applies to 1: everything, 2: one goods, 3: a category. */
  type: number,
  goods_id: id,
  goods_category_id: id,
  goods_category_level: id,
}
export type BrandCoupon = Infer<typeof BrandCoupon>

export const ownBrand = query('GET /api/v2/showAppCustomBrand').returns({
  customBrandSetting: {
    /** 1: the page has the colour too, not only the bar. */
    background_type: number,
    background_color: text,
    publicity_map: text,
    coupon_switch: flag,
    goods_switch: flag,
  },
  customBrandCoupon: list(BrandCoupon),
  customBrandGoods: list({ id, goods_title: encodedName, type: id, goods_type_id: id }),
})
