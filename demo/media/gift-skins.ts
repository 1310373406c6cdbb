/*
 * Draws the face of a gift card from a hue, two texts and up to three objects. `giftSkin` writes
 * them into a query and `drawGiftSkin` reads them back, while `object` supplies each thing's
 * markup for a 128 × 128 box.
 */
import { FONT } from './banners'
import { escape } from './svg'

/** The 702 × 420 face of a gift card. Its upper left corner stays free for the goods' picture. `things` are three picture names. */
export const giftSkin = ({ hue, things, ...words }: { hue: number, title: string, latin: string, things: string[] }) =>
  `/demo/pictures/gift-skin.svg?${new URLSearchParams({ ...words, hue: String(hue), things: things.join() })}`

/** Left, top, size and rotation of each object. */
const PLACES = [[412, 108, 220, 0], [596, 40, 76, 16], [366, 286, 84, -14]]

export function drawGiftSkin(query: URLSearchParams, object: (name: string) => string): string {
  const hue = Number(query.get('hue'))
  const [title, latin] = ['title', 'latin'].map(key => escape(query.get(key) ?? ''))
  const things = (query.get('things') ?? '').split(',').slice(0, PLACES.length).map((name, i) => {
    const [x, y, size, turn] = PLACES[i]
    // The rotation needs the thing's own centre; without it the thing would swing around the
    // card's corner.
    return `<g transform="rotate(${turn} ${x + size / 2} ${y + size / 2})"><svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 128 128">${object(name)}</svg></g>`
  })
  // Scattered by remainders instead of chance, so the same card comes out each time. Dot 5 lies at
  // 865 % 702 = 163 and 925 % 420 = 85, with radius 3 and opacity 0.5.
  const confetti = Array.from({ length: 26 }, (_, i) => `<circle cx="${i * 173 % 702}" cy="${i * i * 37 % 420}" r="${2 + i % 4}" opacity="${0.2 + i % 3 * 0.15}"/>`)
  // Unlike in the banner, the things keep their order, so the small ones are painted over the
  // large first one. That one has its centre at 412 + 110 = 522 and 108 + 110 = 218, where the
  // glow is.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1404" height="840" viewBox="0 0 702 420">
<defs><linearGradient id="paper" x2="1" y2="1"><stop stop-color="hsl(${hue} 66% 40%)"/><stop offset="1" stop-color="hsl(${hue + 18} 80% 64%)"/></linearGradient>
<radialGradient id="glow"><stop stop-color="#fff" stop-opacity=".8"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
<rect width="702" height="420" fill="url(#paper)"/>
<g fill="#fff">${confetti.join('')}<path d="M0 340q180-70 351 0t351-20v100H0z" opacity=".12"/></g>
<circle cx="522" cy="218" r="200" fill="url(#glow)"/>
<rect x="14" y="14" width="674" height="392" rx="12" fill="none" stroke="#ffe9b8" stroke-width="1.5" opacity=".7"/>
${things.join('')}
<g fill="#fff6e0"><text x="44" y="308" ${FONT} font-size="66" font-weight="800" letter-spacing="4">${title}</text>
<text x="47" y="354" font-family="Georgia,serif" font-size="22" letter-spacing="4">${latin}</text></g>
</svg>`
}
