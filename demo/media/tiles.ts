import { FONT } from './banners'
import { escape } from './svg'

/** An advert of any size with its texts drawn in: a strip, a tile of an image cube, a cover. */
export interface Tile {
  /** In rpx. Texts are beside the objects in a wide tile, and above them in a tall one. */
  size: [width: number, height: number]
  hue: number
  title?: string
  line?: string
  button?: string
  /** Up to three picture names; the first is the largest. */
  things?: string[]
  /** The brand on the package. */
  label?: string
  /** Strong colours with white texts. */
  vivid?: boolean
  /** With rounded corners, for a block that has no radius of its own. */
  round?: boolean
}

export const tile = ({ size, hue, things = [], vivid, round, ...words }: Tile) =>
  `/demo/pictures/tile.svg?${new URLSearchParams({ ...words, size: size.join('x'), hue: String(hue), things: things.join(), ...vivid && { vivid: '1' }, ...round && { round: '1' } })}`

/** The centre and size of each object. */
function placesOf(w: number, h: number, hasText: boolean): number[][] {
  const around = (x: number, y: number, size: number) => [
    [x, y, size],
    [Math.max(x - size * 0.6, size * 0.27), y + size * 0.27, size * 0.44],
    [Math.min(x + size * 0.55, w - size * 0.24), y + size * 0.3, size * 0.38],
  ]
  if (!hasText) return around(w / 2, h / 2, Math.min(w, h) * 0.6)
  if (w / h > 2.2) return around(w - h * 0.78, h * 0.5, h * 0.76)
  if (w / h > 1.3) return around(w - h * 0.42, h * 0.56, h * 0.68)
  const size = Math.min(w * 0.62, h * 0.52)
  return around(w / 2, h * 0.93 - size / 2, size)
}

export function drawTile(query: URLSearchParams, object: (name: string) => string): string {
  const [w, h] = (query.get('size') ?? '').split('x').map(Number)
  const [title, line, button] = ['title', 'line', 'button'].map(key => escape(query.get(key) ?? ''))
  const hue = Number(query.get('hue'))
  const [from, to, textColor, buttonTextColor] = query.has('vivid')
    ? [`hsl(${hue} 78% 50%)`, `hsl(${hue + 22} 88% 62%)`, '#fff', `hsl(${hue} 70% 42%)`]
    : [`hsl(${hue} 92% 95%)`, `hsl(${hue + 16} 86% 85%)`, `hsl(${hue} 62% 25%)`, '#fff']
  const places = placesOf(w, h, Boolean(title))
  const things = (query.get('things') ?? '').split(',').filter(Boolean).map((name, i) => {
    const [x, y, size] = places[i]
    return `<ellipse cx="${x}" cy="${y + size * 0.49}" rx="${size * 0.38}" ry="${size * 0.05}" fill="hsl(${hue} 50% 30%)" opacity="0.18"/>
<svg x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" viewBox="0 0 128 128">${object(name)}</svg>`
  })

  const type = Math.min(48, h * 0.21, w * 0.165, w / h > 2.2 ? 99 : Math.max(29, w * 0.095))
  const left = Math.min(40, w * 0.07)
  const top = w / h > 2.2 ? (h - type * (1 + (line ? 0.95 : 0) + (button ? 1.3 : 0))) / 2 : left
  const buttonTop = top + type * (line ? 2.25 : 1.4)
  const buttonWidth = type * (0.5 * button.length + 0.9)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w * 2}" height="${h * 2}" viewBox="0 0 ${w} ${h}">
<defs><linearGradient id="sky" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
<radialGradient id="glow"><stop stop-color="#fff" stop-opacity="0.7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
<clipPath id="frame"><rect width="${w}" height="${h}" rx="${query.has('round') ? 20 : 0}"/></clipPath></defs>
<g clip-path="url(#frame)"><rect width="${w}" height="${h}" fill="url(#sky)"/>
<g fill="#fff" opacity="0.16"><circle cx="${w * 0.97}" cy="0" r="${Math.min(w, h) * 0.45}"/><circle cx="${w * 0.04}" cy="${h}" r="${Math.min(w, h) * 0.38}"/></g>
${things.length ? `<circle cx="${places[0][0]}" cy="${places[0][1]}" r="${places[0][2] * 0.85}" fill="url(#glow)"/>` : ''}${things.join('')}
<g ${FONT} fill="${textColor}">
<text x="${left}" y="${top + type * 0.88}" font-size="${type}" font-weight="800">${title}</text>
<text x="${left}" y="${top + type * 1.8}" font-size="${Math.max(19, type * 0.56)}" opacity="0.82">${line}</text>
${button && `<rect x="${left}" y="${buttonTop}" width="${buttonWidth}" height="${type}" rx="${type / 2}"/>
<text x="${left + buttonWidth / 2}" y="${buttonTop + type * 0.68}" font-size="${type * 0.5}" font-weight="600" fill="${buttonTextColor}" text-anchor="middle">${button}</text>`}
</g></g></svg>`
}
