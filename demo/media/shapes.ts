/** Draws one object on a 128 × 128 canvas, standing on the lower edge. `tint` gives shades of the goods' colour; `label` is its brand. */
export type Draw = (tint: (lightness: number, saturation?: number) => string, label: string) => string

export const TEXT_COLOR = '#2b2320'
export const GOLD = '<linearGradient id="gold"><stop stop-color="#b98a4a"/><stop offset=".3" stop-color="#f6dfa8"/><stop offset=".6" stop-color="#d0a25c"/><stop offset="1" stop-color="#94682f"/></linearGradient>'
export const across = (id: string, ...colours: string[]) => `<linearGradient id="${id}">${colours.map((colour, i) => `<stop offset="${i / (colours.length - 1)}" stop-color="${colour}"/>`).join('')}</linearGradient>`
/** A gradient that shades a cylinder. */
export const round = (id: string, dark: string, plain: string, light: string) => across(id, dark, plain, light, plain, plain, dark)
/** A label's text. Longer ones get a smaller font. */
export const name = (label: string, y: number, size = 6, fill = TEXT_COLOR, x = 64) => `<text x="${x}" y="${y}" text-anchor="middle" font-family="Georgia,serif" font-size="${size * Math.min(1, 9 / (label.length || 1))}" letter-spacing=".8" fill="${fill}">${label}</text>`
export const rule = (y: number, wide = 16, fill = TEXT_COLOR) => `<rect x="${64 - wide / 2}" y="${y}" width="${wide}" height=".7" fill="${fill}" opacity=".55"/>`
export const glint = (x: number, y: number, w: number, h: number, opacity = 0.45) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${w / 2}" fill="#fff" opacity="${opacity}"/>`
