type ImageRecord = { image_url?: string | null, image_url_small?: string | null } | null

/** Endpoints differ in where they put a goods' picture. */
export interface GoodsPictureFields {
  getGoodsImages?: ImageRecord
  GetGoodsImg?: ImageRecord
  goodsImg?: ImageRecord
  image_url?: string | null
}

/** The picture of a goods from any list; "" without one. Each size falls back to the other. */
export function goodsPicture(goods: GoodsPictureFields, size: 'large' | 'small' = 'large'): string {
  const urls = [goods.getGoodsImages, goods.GetGoodsImg, goods.goodsImg].map(image => size === 'small'
    ? image?.image_url_small || image?.image_url
    : image?.image_url || image?.image_url_small)
  return urls.find(Boolean) || goods.image_url || ''
}
