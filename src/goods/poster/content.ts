import type { Amount } from '@/common/utils/money'

/** What a poster reads of the goods record. */
export interface PosterGoods {
  goods_id: number | string
  goods_name: string
  getGoodsImages: { image_url: string }
  /** May be a range, "59.90-99.00". */
  spec_price: Amount
  promotional_data?: { promotional_goods_price?: Amount, flash_sale?: { state?: number } | null } | null
  haggle_goods?: { haggle_total_price?: Amount } | null
}

const soldAtActivityPrice = ['low_price_explosive', 'join_group', 'official_subsidy', 'overseas_direct_mail']

/** The prices as texts. `activity` is empty for goods without an activity of the kind that the goods page shows. */
export function posterPrices({ spec_price, promotional_data, haggle_goods }: PosterGoods, kind: string) {
  const list = String(spec_price ?? '')
  const activity = kind === 'default' ? '' : String((kind === 'haggle' ? haggle_goods?.haggle_total_price : promotional_data?.promotional_goods_price) ?? '')
  const state = promotional_data?.flash_sale?.state
  const isSoldAtIt = kind === 'flash_sale' ? state === 1 || state === 3 : soldAtActivityPrice.includes(kind)
  const shown = (isSoldAtIt && activity) || list
  // The lower end of a range.
  return { list, activity, shown: shown.split(/(?!^)-/)[0] }
}

export const goodsPicture = (goods: PosterGoods) => goods.getGoodsImages.image_url.replace('http://', 'https://')
