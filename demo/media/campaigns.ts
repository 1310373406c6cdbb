/*
 * Makes the large picture at the top of a campaign page and the section headings below it. `hero`
 * and `heading` turn their values into a query string, and `drawHero` and `drawHeading` rebuild
 * the picture from that query alone. The products are drawn by the `object` callback, which gets a
 * name and returns markup for a 128 × 128 box.
 */
import { FONT } from './banners'
import { escape, repeat } from './svg'

/** The 750 × 440 picture at the top of a campaign page. Its upper and lower edges have the page's `color`, so it blends in. */
export interface Hero {
  color: string
  /** The colour of the texts and ornaments. */
  textColor: string
  /** The colour of the products. */
  hue: number
  /** In Latin capitals, above the title. */
  kicker: string
  title: string
  line: string
  /** Five picture names, from the middle of the stage outwards. */
  things: string[]
  /**
   * Typed by the keys of `BACKDROPS`, so a new entry there can be used at once. An unknown value
   * in the query draws no backdrop.
   */
  backdrop: keyof typeof BACKDROPS
  /**
   * `drawHero` doesn't read it; `draw` takes it from the query and hands it to the objects.
   */
  label?: string
}

export const hero = ({ things, hue, ...words }: Hero) => `/demo/pictures/hero.svg?${new URLSearchParams({ ...words, hue: String(hue), things: things.join() })}`

/**
 * Built once, when the module loads. The rays turn by 20 degrees each, and 18 × 20 = 360 closes
 * the circle. The arches are filled circles that overlap, so the white grows denser towards the
 * middle.
 */
const BACKDROPS = {
  rays: repeat(18, i => `<path d="M375 400l-40-520h80z" fill="#fff" opacity=".14" transform="rotate(${i * 20} 375 400)"/>`),
  arches: repeat(4, i => `<circle cx="375" cy="430" r="${200 + i * 70}" fill="#fff" opacity=".17"/>`),
  orbits: repeat(4, i => `<ellipse cx="375" cy="320" rx="${220 + i * 70}" ry="${60 + i * 36}" fill="none" stroke="#fff" stroke-width="2" opacity=".3" transform="rotate(-9 375 320)"/>`),
}

/** The centre and size of each object. All stand on the stage. */
const PLACES = [[375, 176], [232, 136], [518, 136], [124, 96], [626, 96]]
const SPARKS = [[84, 92, 1.2], [668, 70, 1], [128, 196, 0.7], [640, 190, 1.4], [48, 250, 0.8], [706, 262, 0.7]]

export function drawHero(query: URLSearchParams, object: (name: string) => string): string {
  const [color, textColor, kicker, title, line] = ['color', 'textColor', 'kicker', 'title', 'line'].map(key => escape(query.get(key) ?? ''))
  // The cut to the number of places keeps `PLACES[i]` defined when a query names too many things.
  const things = (query.get('things') ?? '').split(',').slice(0, PLACES.length).map((name, i) => {
    const [x, size] = PLACES[i]
    // 392 is the floor: the top is 392 - size, so things of any size stand on one line. The middle
    // one, 176 wide, starts at 375 - 88 = 287 and 392 - 176 = 216. The stage's upper ellipse has
    // the same 392.
    return `<ellipse cx="${x}" cy="392" rx="${size * 0.38}" ry="${size * 0.05}" opacity=".18"/><svg x="${x - size / 2}" y="${392 - size}" width="${size}" height="${size}" viewBox="0 0 128 128">${object(name)}</svg>`
  })
  // The order of layers matters. `edges` covers the backdrop and glow with the page's colour at
  // top and bottom and is clear between 0.3 and 0.78 of the height; stage and things come after it
  // and stay unfaded. The texts sit 1 to 3 units right of 375 because letter spacing also follows
  // the last letter and would pull them left.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="880" viewBox="0 0 750 440">
<defs><radialGradient id="glow"><stop stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
<linearGradient id="edges" x2="0" y2="1">${[[0, 1], [0.3, 0], [0.78, 0], [0.98, 1]].map(([at, opacity]) => `<stop offset="${at}" stop-color="${color}" stop-opacity="${opacity}"/>`).join('')}</linearGradient></defs>
<rect width="750" height="440" fill="${color}"/>${BACKDROPS[query.get('backdrop') as Hero['backdrop']] ?? ''}
<ellipse cx="375" cy="330" rx="330" ry="140" fill="url(#glow)"/><rect width="750" height="440" fill="url(#edges)"/>
<ellipse cx="375" cy="400" rx="330" ry="26" fill="#fff" opacity=".25"/><ellipse cx="375" cy="392" rx="322" ry="22" fill="#fff" opacity=".55"/>
${things.reverse().join('')}
<g ${FONT} fill="${textColor}" text-anchor="middle">
${SPARKS.map(([x, y, scale]) => `<path d="M0-14Q2-2 14 0 2 2 0 14-2 2-14 0-2-2 0-14z" opacity=".6" transform="translate(${x} ${y}) scale(${scale})"/>`).join('')}
<text x="378" y="52" font-family="Georgia,serif" font-size="20" letter-spacing="7" opacity=".8">${kicker}</text>
<text x="377" y="134" font-size="72" font-weight="900" letter-spacing="4">${title}</text>
<text x="376" y="184" font-size="26" letter-spacing="3" opacity=".9">${line}</text>
</g></svg>`
}

/** A section's heading as a transparent 750 × 110 picture. */
export const heading = (title: string, latin: string, textColor: string) => `/demo/pictures/heading.svg?${new URLSearchParams({ title, latin, textColor })}`

export function drawHeading(query: URLSearchParams): string {
  const [title, latin, textColor] = ['title', 'latin', 'textColor'].map(key => escape(query.get(key) ?? ''))
  // One drawing serves both sides, mirrored by a scale of -1. A full-width letter takes 36 + 3
  // units, so about 20 per letter is half the title: four letters put the diamonds 4 × 20 + 28 =
  // 108 from the middle.
  const ornament = (side: 1 | -1) => `<g transform="translate(375 48) scale(${side} 1) translate(${title.length * 20 + 28} 0)"><path d="M0 0l9-9 9 9-9 9z"/><path d="M24 0l5-5 5 5-5 5zM42-1h70v2H42z" opacity=".5"/></g>`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="220" viewBox="0 0 750 110" fill="${textColor}" text-anchor="middle">${ornament(1)}${ornament(-1)}
<text x="376" y="61" ${FONT} font-size="36" font-weight="800" letter-spacing="3">${title}</text>
<text x="377" y="90" font-family="Georgia,serif" font-size="17" letter-spacing="5" opacity=".7">${latin}</text></svg>`
}
