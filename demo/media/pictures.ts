/*
 * Gives the demo its picture addresses and turns such an address back into SVG. The address
 * functions only build strings; `draw` takes the picture's name and query and either hands them to
 * a special drawing or puts one object on a studio background. Objects come from `drawObject`,
 * which looks among the drawn packages and products first and then in the Noto icons. The icon
 * sets are read from disk when first needed and kept for later calls.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import encodeQR from 'qr'
import { drawBanner, drawFrame } from './banners'
import { drawHeading, drawHero } from './campaigns'
import { drawFlyer } from './flyers'
import { drawGiftSkin } from './gift-skins'
import { packages } from './packages'
import { products } from './products'
import { drawScene } from './scenes'
import { escape } from './svg'
import { drawTile } from './tiles'

/**
 * An ES module has no `require` of its own; this one is used to find the icon files among the
 * installed packages.
 */
const require = createRequire(import.meta.url)
/**
 * With the same key in both, the product wins.
 */
const drawings = { ...packages, ...products }
const iconSets: Record<string, Partial<Record<string, { body: string }>>> = {}
/**
 * `??=` reads and parses a set's file on first use only. If that throws, nothing is stored and the
 * next call tries again.
 */
const iconSet = (set: 'noto' | 'tabler') => iconSets[set] ??= JSON.parse(readFileSync(require.resolve(`@iconify-json/${set}/icons.json`), 'utf8')).icons

/**
 * The address of a drawn picture: a soft studio background with one object in the middle.
 * `name` is a key of `packages` or `products`, which take the `hue` (or a `neutral` black or white) and a brand `label`, or
 * else an icon of the Noto set. `beside` adds a second, small object.
 */
export function picture(name: string, { hue = 30, w = 600, h = 600, scale = 0.56, text = '', label = '', beside = '', neutral = '' as '' | 'dark' | 'light' } = {}) {
  // An empty option adds nothing, so the address carries only what differs from a plain picture.
  const more = [text && `&text=${encodeURIComponent(text)}`, label && `&label=${encodeURIComponent(label)}`, beside && `&beside=${beside}`, neutral && `&neutral=${neutral}`].join('')
  return `/demo/pictures/${name}.svg?hue=${hue}&w=${w}&h=${h}&scale=${scale}${more}`
}

/** The address of an object without a background, for a menu's icon. `name` is as for `picture`. */
export const cutout = (name: string, hue = 30) => `/demo/pictures/cutout.svg?name=${name}&hue=${hue}`

/** The address of a line icon of the Tabler set. */
export const glyph = (name: string, hue: number) => `/demo/pictures/glyph.svg?name=${name}&hue=${hue}`

function drawGlyph(name: string, hue: number) {
  // An unknown icon gives undefined, which passes through the return below. The thinner stroke
  // suits the enlargement from 24 to 96: 1.5 becomes 6 pixels.
  const body = iconSet('tabler')[name]?.body.replaceAll('stroke-width="2"', 'stroke-width="1.5"')
  return body && `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 24 24" color="hsl(${hue} 22% 24%)"><circle cx="16" cy="15.5" r="6.5" fill="hsl(${hue} 100% 87%)"/>${body}</svg>`
}

/** The address of a QR code that a phone can read. */
export const qrCode = (text: string) => `/demo/pictures/qr.svg?text=${encodeURIComponent(text)}`

/** The QR code that opens one of the app's pages with a scene. A chain's poster cuts it to a circle, so its code has room for that. */
export const pageCode = ({ page, scene }: { page: string, scene: string }, baseUrl: string) =>
  qrCode(`${new URL(baseUrl).origin}/#/${page}?scene=${encodeURIComponent(scene)}`) + (scene.startsWith('relay_id') ? '&round=1' : '')

function drawQrCode(text: string, isRound: boolean) {
  const rows = encodeQR(text, 'raw', { ecc: 'low' })
  // One path of unit squares, one for each dark module; light ones stay as gaps over the white
  // ground.
  const dots = rows.flatMap((row, y) => row.map((dark, x) => dark ? `M${x} ${y}h1v1h-1Z` : '')).join('')
  // A round code gets 15% more room on each side: 33 rows give a margin of 5 and a size of 43, and
  // the view box starts at -5 so that the modules keep their coordinates.
  const margin = isRound ? Math.ceil(rows.length * 0.15) : 0
  const size = rows.length + 2 * margin
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600" viewBox="${-margin} ${-margin} ${size} ${size}" shape-rendering="crispEdges"><path fill="#fff" d="M${-margin} ${-margin}h${size}v${size}h-${size}Z"/><path d="${dots}"/></svg>`
}

/**
 * A missing hue becomes 30, an unreadable one 0, so no NaN gets into a colour.
 */
const hueOf = (query: URLSearchParams) => Number(query.get('hue') ?? 30) || 0

function drawObject(name: string, hue: number, label = '', neutral = ''): string | undefined {
  // A neutral object keeps 5% saturation and moves its lightness into one half of the scale: 80
  // becomes 40 for dark and 55 + 36 = 91 for light.
  const tint = (lightness: number, saturation = 46) => neutral
    ? `hsl(${hue} 5% ${neutral === 'dark' ? lightness / 2 : 55 + lightness * 0.45}%)`
    : `hsl(${hue} ${saturation}% ${lightness}%)`
  // The label is escaped here, so callers pass it raw. Noto icons take neither label nor tint.
  if (drawings[name]) return drawings[name](tint, escape(label))
  return iconSet('noto')[name]?.body
}

/** The address of a brand's logo: its name in Latin letters above the Chinese one. */
export const logo = (latin: string, chinese: string, hue: number) => `/demo/pictures/logo.svg?hue=${hue}&text=${encodeURIComponent(`${latin}|${chinese}`)}`

/** The same as a wide logo, without the emblem. */
export const wordmark = (latin: string, chinese: string, hue: number) => logo(latin, chinese, hue).replace('logo.svg', 'wordmark.svg')

/**
 * Expects parts that are already escaped. Long names shrink to fit: 5 letters stay at 50, 10 get
 * 350 / 10 = 35. The `|| 1` avoids a division by zero for an empty name.
 */
const drawWordmark = ([latin, chinese = '']: string[], hue: number) => `<svg xmlns="http://www.w3.org/2000/svg" width="312" height="156" text-anchor="middle" fill="hsl(${hue} 45% 26%)">
<rect width="312" height="156" fill="hsl(${hue} 60% 97%)"/><text x="156" y="78" font-family="Georgia,serif" font-weight="700" font-size="${Math.min(50, 350 / (latin.length || 1))}" letter-spacing="2">${latin}</text>
<text x="156" y="124" font-family="sans-serif" font-size="32" letter-spacing="6">${chinese}</text></svg>`

const drawLogo = ([latin, chinese = '']: string[], hue: number) => `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300" text-anchor="middle" fill="hsl(${hue} 45% 28%)">
<rect width="300" height="300" fill="hsl(${hue} 60% 95%)"/><circle cx="150" cy="98" r="44"/><text x="150" y="117" font-family="Georgia,serif" font-size="54" fill="#fff">${latin[0] ?? ''}</text>
<text x="150" y="196" font-family="Georgia,serif" font-size="${Math.min(38, 300 / (latin.length || 1))}" letter-spacing="2">${latin}</text><text x="150" y="238" font-family="sans-serif" font-size="26" letter-spacing="4">${chinese}</text></svg>`

const drawCutout = (body?: string) => body && `<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="0 0 128 128">${body}</svg>`

/**
 * The special names are tested first and therefore win over an object of the same name. Undefined
 * means that there is no such picture.
 */
export function draw(name: string, query: URLSearchParams): string | undefined {
  if (name === 'banner') return drawBanner(query, name => drawObject(name, Number(query.get('hue')), query.get('label') ?? '') ?? '')
  if (name === 'tile') return drawTile(query, name => drawObject(name, hueOf(query), query.get('label') ?? '') ?? '')
  if (name === 'scene') return drawScene(query, name => drawObject(name, hueOf(query), query.get('label') ?? '') ?? '')
  if (name === 'hero') return drawHero(query, name => drawObject(name, hueOf(query), query.get('label') ?? '') ?? '')
  // The hero is drawn from the flyer's own query, which holds its keys too. That branch returns a
  // string in every case, hence the `!`.
  if (name === 'flyer') return drawFlyer(query, draw('hero', query)!)
  if (name === 'gift-skin') return drawGiftSkin(query, name => drawObject(name, hueOf(query)) ?? '')
  if (name === 'heading') return drawHeading(query)
  if (name === 'glyph') return drawGlyph(query.get('name') ?? '', hueOf(query))
  if (name === 'cutout') return drawCutout(drawObject(query.get('name') ?? '', hueOf(query)))
  if (name === 'frame') return drawFrame(escape(query.get('text') ?? ''))
  if (name === 'logo') return drawLogo(escape(query.get('text') ?? '').split('|'), hueOf(query))
  // The text isn't escaped, as it ends up as modules and not as markup; escaping would change what
  // a phone reads.
  if (name === 'qr') return drawQrCode(query.get('text') ?? '', query.has('round'))
  if (name === 'wordmark') return drawWordmark(escape(query.get('text') ?? '').split('|'), hueOf(query))
  const body = drawObject(name, hueOf(query), query.get('label') ?? '', query.get('neutral') ?? '')
  if (!body) return undefined
  // Zero and unreadable numbers also fall back, so a size or scale is never 0.
  const number = (key: string, fallback: number) => Number(query.get(key)) || fallback
  const [hue, w, h, scale] = [hueOf(query), number('w', 600), number('h', 600), number('scale', 0.56)]
  const text = query.get('text') ?? ''
  const size = Math.min(w, h) * scale
  // With a text the object moves right and leaves 6% of the width free. At 700 × 300 the size is
  // 168, so x is 658 - 168 = 490 instead of 266.
  const x = text ? w * 0.94 - size : (w - size) / 2
  const y = (h - size) / 2
  const beside = drawObject(query.get('beside') ?? '', hue)
  const lines = escape(text).split('|')
  // Size of the first line, limited by height and width: 700 × 300 gives 50 either way, 600 × 600
  // about 43.
  const type = Math.min(h / 6, w / 14)
  // There is room for two lines of text: the first is bold, just above the middle, and any later
  // one uses the same height below it. At 700 × 300 the baselines are 145 and 200. The second
  // object is painted after the first and overlaps its lower left corner.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${w} ${h}">
<defs><radialGradient id="b" cx="50%" cy="38%" r="80%"><stop offset="0" stop-color="hsl(${hue} 70% 97%)"/><stop offset="1" stop-color="hsl(${hue} 46% 86%)"/></radialGradient></defs>
<rect width="${w}" height="${h}" fill="url(#b)"/>
<ellipse cx="${x + size / 2}" cy="${y + size * 1.01}" rx="${size * 0.42}" ry="${size * 0.05}" fill="hsl(${hue} 30% 40% / 0.18)"/>
<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 128 128">${body}</svg>
${beside ? `<svg x="${x - size * 0.16}" y="${y + size * 0.6}" width="${size * 0.42}" height="${size * 0.42}" viewBox="0 0 128 128">${beside}</svg>` : ''}
${lines.map((line, i) => line && `<text x="${w * 0.06}" y="${h / 2 + type * (i ? 1 : -0.1)}" font-family="sans-serif" font-weight="${i ? 400 : 700}" font-size="${i ? type * 0.55 : type}" fill="hsl(${hue} 45% 26%)">${line}</text>`).join('')}
</svg>`
}
