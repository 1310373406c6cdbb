/*
 * Puts a campaign hero above a list of numbered steps. `flyer` reuses the address from `hero`,
 * swaps the picture's name and appends the steps, so one query serves both drawings. `drawFlyer`
 * then gets the finished hero as `top`.
 */
import { FONT } from './banners'
import type { Hero } from './campaigns'
import { hero } from './campaigns'
import { escape } from './svg'

/** A tall picture: a hero over numbered steps. With `forCode` it is a poster's background, with a place for the QR code. */
export const flyer = (top: Hero, steps: string[], { forCode = false } = {}) =>
  `${hero(top).replace('hero.svg', 'flyer.svg')}&${new URLSearchParams({ steps: steps.join('|'), ...forCode && { code: '1' } })}`

export function drawFlyer(query: URLSearchParams, top: string): string {
  const [color, textColor, steps] = ['color', 'textColor', 'steps'].map(key => escape(query.get(key) ?? ''))
  const forCode = query.has('code')
  // Height of the picture and distance between rows. With a code, three rows end at 550 + 2 × 104
  // + 80 = 838, above the white square at 910; a fourth would run into it.
  const [height, pitch] = forCode ? [1205, 104] : [1420, 200]
  const rows = steps.split('|').map((step, i) => `<g transform="translate(56 ${550 + i * pitch})"><rect width="638" height="${pitch - 24}" rx="28" fill="#fff" opacity=".92"/>
<g transform="translate(64 ${pitch / 2 - 12})"><circle r="28" fill="${textColor}"/><text y="11" font-size="32" font-weight="800" fill="#fff" text-anchor="middle">${i + 1}</text><text x="52" y="11" font-size="32" font-weight="600" fill="${textColor}">${step}</text></g></g>`)
  // The hero is 1500 × 880, so half scale fits the width of 750 and fills 60 to 500, above the
  // first row at 550.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="${height * 2}" viewBox="0 0 750 ${height}"><rect width="750" height="${height}" fill="${color}"/>
<g transform="translate(0 60) scale(.5)">${top}</g><g ${FONT}>${rows.join('')}
${forCode ? `<rect x="254" y="910" width="241" height="241" rx="24" fill="#fff"/><text x="375" y="1186" font-size="22" fill="${textColor}" text-anchor="middle">长按或扫码，为TA投票</text>` : ''}</g></svg>`
}
