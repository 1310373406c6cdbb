/*
 * Turns a goods record and the shop's poster settings into a list of pictures and texts with
 * positions. The layout supplies the places and colours, posterPrices the price. The order of the
 * items matters: the goods picture comes after `under` and before `over`, which covers it.
 */
import type { GoodsPosterInfo } from '@/common/poster/api'
import type { Poster, PosterItem } from '@/common/poster/poster'
import type { PosterGoods } from './content'
import { goodsPicture, posterPrices } from './content'
import { layoutOf } from './layouts'

/** The poster in one of the app's own layouts. */
export function builtInPoster(goods: PosterGoods, kind: string, info: GoodsPosterInfo): Poster {
  const { under, over, title, subheading, price, name, qr, button, ...layout } = layoutOf(info)
  const [x, y, width, height] = layout.goods
  // An empty price gives an empty `whole`, which leaves out the price with its sign.
  const [whole, fraction] = posterPrices(goods, kind).shown.split('.')
  // There is room for four large digits; more of them get smaller.
  const pitch = Math.min(15, 60 / whole.length)
  // With 12345 the pitch is 12, so digits of size 24 shrink to 19.2 and the fraction starts 60
  // units on.
  const amount: PosterItem[] = [
    { ...price, text: '￥' },
    { ...price.whole, text: whole, size: price.whole.size * pitch / 15, weight: 600, color: price.color, pitch },
    { ...price, text: `.${fraction || '00'}起`, x: price.whole.x + pitch * whole.length },
  ]
  return {
    width: 290,
    height: 417,
    button,
    items: [
      ...under,
      { picture: goodsPicture(goods), x, y, width, height },
      ...over,
      { ...title, text: info.header_title, fit: 260 },
      { ...subheading, text: info.subheading, weight: 500, fit: 276 - subheading.x },
      ...whole ? amount : [],
      { text: goods.goods_name, x: name.x, y: name.y, size: 14, color: name.color, wrap: { width: name.width, lineHeight: 18, lines: name.lines } },
      { picture: info.img, x: qr[0], y: qr[1], width: qr[2], height: qr[2] },
    ],
  }
}
