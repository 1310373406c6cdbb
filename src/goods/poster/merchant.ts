import type { GoodsPosterInfo } from '@/common/poster/api'
import type { Poster, PosterItem } from '@/common/poster/poster'
import noAvatar from './art/avatar.svg'
import type { PosterGoods } from './content'
import { goodsPicture, posterPrices } from './content'
import { layoutOf } from './layouts'

/** Vertical positions in a merchant's poster, which is 300 units wide. The low style has the sharer under the goods. */
const tall = { height: 465, sharer: 15, goods: 60, price: 366, name: 393, lines: 3, qr: 348, hint: 443.5 }
const low = { height: 435, sharer: 295, goods: 15, price: 383, name: 340, lines: 2, qr: 310, hint: 400 }

interface PosterSharer { username?: string, avatar?: string }

/** The poster as the merchant composed it: a background, chosen elements in chosen colours, and the side of the code. */
export function merchantPoster(goods: PosterGoods, kind: string, info: GoodsPosterInfo, sharer: PosterSharer): Poster | undefined {
  const design = info.custom_poster
  // Without a design the poster would be blank, so the built-in layouts are used whatever the flag says.
  if (!design || !info.is_use_custom_poster) return undefined

  const place = design.poster_style === 0 ? tall : low
  const right = design.qrcode_position === 1
  const [left, end] = right ? [15, 200] : [119, 290]
  const avatar = { x: place === tall ? 15 : left, y: place.sharer, width: 30, height: 30, radius: 15 }
  const { list, activity } = posterPrices(goods, kind)
  const price = `￥${activity || list}`
  // After the price, whose characters are 14 units wide at most.
  const struckX = left + 14 * (price.length - 1) + (right ? 4 : 6)

  const color = (slot: number) => design.contents_color[slot] || '#2A2A2A'

  /** Keyed by the codes in `show_contents`. */
  const elements: [code: number, ...items: PosterItem[]][] = [
    [2, { picture: goodsPicture(goods), x: 15, y: place.goods, width: 270, height: 270 }],
    [0, { ...avatar, picture: noAvatar }, ...sharer.avatar ? [{ ...avatar, picture: sharer.avatar, optional: true }] : []],
    [1, {
      text: place === tall ? `来自 ${sharer.username || '好友'} 的分享` : sharer.username ?? '',
      x: avatar.x + 39,
      y: place.sharer + 15,
      size: 14,
      color: color(0),
      wrap: { width: (place === tall ? 285 : end) - avatar.x - 39, lineHeight: 0, lines: 1 },
    }],
    [4, { text: price, x: left, y: place.price, size: 19, color: color(1) }],
    [5, ...activity ? [{ text: `￥${list}`, x: struckX, y: place.price + 0.5, size: 14, color: color(2), struck: true, fit: Math.max(30, end - struckX) }] : []],
    [3, { text: goods.goods_name, x: left, y: place.name, size: 14, weight: 500, color: color(3), wrap: { width: 168, lineHeight: 20, lines: place.lines } }],
    [6, { picture: info.img, x: right ? 205 : 17, y: place.qr, width: 80, height: 80 }],
    [7, { text: '长按识别二维码', x: right ? 203 : 15, y: place.hint, size: 12, color: color(4) }],
  ]
  return {
    width: 300,
    height: place.height,
    button: layoutOf(info).button,
    items: [
      ...design.bg_type ? [{ picture: design.bg, x: 0, y: 0, width: 300, height: place.height }] : [],
      ...elements.flatMap(([code, ...items]) => design.show_contents.includes(code) ? items : []),
    ],
  }
}
