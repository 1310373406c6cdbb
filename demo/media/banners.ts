/*
 * Builds the addresses of the demo's banner and goods-frame pictures and draws the SVG behind
 * them. `banner` packs its words into a query string and `drawBanner` reads the same keys back, so
 * both must agree on the key names and on the comma between things. The objects come through the
 * `icon` callback, whose markup has to fit a 128 × 128 box.
 */
import { escape } from './svg'

/** A 702 × 360 banner with its texts drawn in. */
interface Banner {
  hue: number
  tag: string
  title: string
  line: string
  /**
   * May be left out: the key is then missing from the query and `drawBanner` prints its own button
   * text.
   */
  button?: string
  /** Picture names. The first is drawn large on the podium, the others around it. */
  things: string[]
  /** The brand on the package. */
  label?: string
}

export const banner = ({ things, ...words }: Banner) =>
  `/demo/pictures/banner.svg?${new URLSearchParams({ ...words, hue: String(words.hue), things: things.join() })}`

/** The gradient that the page header shows behind a banner. */
export const bannerColors = (hue: number) => ({ pre_gradual_change: `hsl(${hue} 88% 86%)`, next_gradual_change: '#fbf9fe' })

/**
 * Left, top, size and rotation for up to four things. The first is centred on the podium: 366 +
 * 216 / 2 = 474, the podium's cx, and its bottom at 62 + 216 = 278 meets the podium's top at 276.
 */
const places = [[366, 62, 216, 0], [560, 40, 92, 14], [316, 196, 84, -16], [590, 206, 78, 20]]
export const FONT = `font-family="PingFang SC,Noto Sans SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"`

export function drawBanner(query: URLSearchParams, icon: (name: string) => string): string {
  const hue = Number(query.get('hue'))
  const word = (key: string) => escape(query.get(key) ?? '')
  const things = (query.get('things') ?? '').split(',').map((name, i) => {
    const [x, y, size, turn] = places[i]
    // Only the floating things get a soft shade here; the first has the podium's own dark ellipse
    // under it.
    const shade = i ? `<circle cx="${x + size / 2}" cy="${y + size * 0.62}" r="${size * 0.62}" fill="url(#shade)"/>` : ''
    return `${shade}<g transform="rotate(${turn} ${x + size / 2} ${y + size / 2})"><svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 128 128">${icon(name)}</svg></g>`
  })
  const textColor = `hsl(${hue} 62% 24%)`
  // `reverse` puts the first thing last, so the large one is painted over the others. The tag's
  // pill is sized by estimate, as a string of SVG can't measure its text: 24 for both ends plus 19
  // per CJK letter or 9 per other one, so 新品 gives 62 and NEW gives 51. It counts the raw text,
  // because escaping would add letters that nobody sees.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1404" height="720" viewBox="0 0 702 360">
<defs>
<linearGradient id="sky" x2="1" y2="1"><stop stop-color="hsl(${hue} 92% 93%)"/><stop offset="1" stop-color="hsl(${hue + 18} 86% 80%)"/></linearGradient>
<linearGradient id="stand" x2="0" y2="1"><stop stop-color="#fff"/><stop offset="1" stop-color="hsl(${hue + 10} 80% 88%)"/></linearGradient>
<radialGradient id="glow"><stop stop-color="#fff" stop-opacity="0.95"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
<radialGradient id="shade"><stop offset="0.3" stop-color="hsl(${hue} 60% 38%)" stop-opacity="0.34"/><stop offset="1" stop-color="hsl(${hue} 60% 38%)" stop-opacity="0"/></radialGradient>
</defs>
<rect width="702" height="360" fill="url(#sky)"/>
<circle cx="474" cy="160" r="210" fill="url(#glow)"/>
<circle cx="676" cy="26" r="92" fill="#fff" opacity="0.22"/><circle cx="30" cy="350" r="130" fill="#fff" opacity="0.2"/>
<path d="M346 276v30a128 26 0 0 0 256 0v-30z" fill="hsl(${hue + 12} 72% 84%)"/><ellipse cx="474" cy="276" rx="128" ry="26" fill="url(#stand)"/>
<ellipse cx="474" cy="276" rx="78" ry="12" fill="hsl(${hue} 60% 40%)" opacity="0.16"/>
${things.reverse().join('')}
<g ${FONT} fill="${textColor}">
<rect x="44" y="62" width="${24 + [...query.get('tag') ?? ''].reduce((wide, letter) => wide + (letter > '⺀' ? 19 : 9), 0)}" height="34" rx="17" fill="#fff" opacity="0.75"/>
<text x="56" y="86" font-size="19" font-weight="500">${word('tag')}</text>
<text x="42" y="156" font-size="50" font-weight="800">${word('title')}</text>
<text x="44" y="198" font-size="24" opacity="0.8">${word('line')}</text>
<rect x="44" y="232" width="150" height="50" rx="25" fill="${textColor}"/>
<text x="119" y="265" font-size="23" font-weight="600" fill="#fff" text-anchor="middle">${word('button') || '立即选购'}</text>
</g>
</svg>`
}

/** A watermark frame for a goods picture. The app writes the price into its lower left corner. */
export const goodsFrame = (words: string) => `/demo/pictures/frame.svg?text=${encodeURIComponent(words)}`

/**
 * `words` goes into the markup as it is, so the caller escapes it first, as `draw` does.
 */
export const drawFrame = (words: string) => `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="750" viewBox="0 0 750 750">
<defs><linearGradient id="red"><stop stop-color="#d91f3c"/><stop offset="1" stop-color="#ff5a4a"/></linearGradient><linearGradient id="gold"><stop stop-color="#f6d9a0"/><stop offset="1" stop-color="#fff1d2"/></linearGradient></defs>
<path fill="none" stroke="url(#red)" stroke-width="14" d="M7 7h736v736H7z"/>
<path fill="url(#gold)" d="M0 668h750v82H0z"/><path fill="url(#red)" d="M0 618h282q30 0 42 30l42 102H0z"/>
<text x="552" y="722" text-anchor="middle" ${FONT} font-size="36" font-weight="600" fill="#8c1d24">${words}</text>
</svg>`
