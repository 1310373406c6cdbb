/*
 * Builds the address of a scene picture and draws the SVG for such an address. `scene` writes the
 * query and `drawScene` reads the same keys back, so a key must change in both. The drawing puts a
 * setting behind up to three objects, whose markup comes from the `object` callback. Its origin is
 * the point where the main object stands, so heights above the ground are negative. Movement
 * depends only on `time`, through `wave`, which makes each frame reproducible.
 */
import { repeat } from './svg'

/** A few objects in a setting: a shopper's photo, a live room's cover, or one frame of a film. */
export interface Scene {
  /**
   * The keys of `SETTINGS` are the allowed names, so a new entry there extends this type by
   * itself.
   */
  setting: keyof typeof SETTINGS
  hue: number
  /** Up to three picture names; the first is the largest. */
  things: string[]
  /** The brand on the package. */
  label?: string
}

/**
 * The label defaults to an empty string because `URLSearchParams` would write a missing one as the
 * word "undefined". The names are joined by commas, so a name must not contain one.
 */
export const scene = ({ setting, hue, things, label = '' }: Scene, [w, h] = [750, 750]) =>
  `/demo/pictures/scene.svg?${new URLSearchParams({ setting, label, hue: String(hue), things: things.join(), size: `${w}x${h}` })}`

/** A shade of the scene's hue, or of one that is `turn` degrees away. */
type Tint = (lightness: number, saturation?: number, turn?: number) => string
/** A value from -1 to 1 that repeats `times` in a film, so that the film loops. */
type Wave = (phase?: number, times?: number) => number

// Drawn around the point where the main object stands, and far enough for any picture's proportions.
const wall = (from: string, to: string) => `<linearGradient id="wall" gradientUnits="userSpaceOnUse" x2="0" y1="-700" y2="0"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path d="M-900-1200H900V900H-900z" fill="url(#wall)"/>`
/**
 * `top` is the horizon: a more negative value puts it higher. The floor covers whatever was
 * painted before it below that line.
 */
const floor = (fill: string, top = -60) => `<path d="M-900 ${top}H900V900H-900z" fill="${fill}"/>`
/**
 * The point (x, y) is the left end of the flat lower edge, which is 90 units long at size 1.
 */
const cloud = (x: number, y: number, size = 1) => `<path transform="translate(${x} ${y}) scale(${size})" d="M0 0a22 22 0 0 1 8-42 34 34 0 0 1 64-8 26 26 0 0 1 18 50z" fill="#fff" opacity=".9"/>`
const star = (x: number, y: number, size: number, fill = '#fff') => `<path transform="translate(${x} ${y}) scale(${size})" d="M0-10Q1-1 10 0 1 1 0 10-1 1-10 0-1-1 0-10z" fill="${fill}"/>`
/**
 * The stem rises 250 units from (x, y), which is also the point it turns about. Leaves come in
 * pairs, an even `i` on the left and an odd one on the right: `i` = 5 is the right leaf of pair 2,
 * at -60 - 2 × 46 = -152.
 */
const frond = (x: number, y: number, angle: number, fill: string) =>
  `<g transform="translate(${x} ${y}) rotate(${angle})" fill="${fill}"><path d="M-2 0h4v-250h-4z"/>${repeat(10, i => `<path transform="translate(0 ${-60 - (i >> 1) * 46}) scale(${i % 2 ? 1 : -1} 1)" d="M0 0q8-52 62-56Q56-4 0 0z"/>`)}</g>`

/**
 * Each setting paints its wall first and then whatever stands before it. Scattered things get
 * their places from remainders such as `i * 131 % 560`, not from random numbers, which would make
 * them jump between frames.
 */
const SETTINGS = {
  window: (tint: Tint, wave: Wave) => `${wall(tint(90, 40), tint(94, 45))}<rect x="-230" y="-520" width="330" height="370" rx="10" fill="#bfe3f7"/><circle cx="20" cy="-430" r="38" fill="#fff3c4"/>
${cloud(-170 + wave() * 22, -400)}${cloud(-30 - wave() * 14, -290, 0.7)}<path d="M-230-150v-60q90-60 170-10t160-20v90z" fill="#a9d8b4"/>
<path d="M-230-520h330v370h-330zm165 0v370m-165-185h330" fill="none" stroke="#fff" stroke-width="14" stroke-linejoin="round"/>
<path d="M70-1200h200V-90H${150 + wave(0.2) * 8}q30-220-80-470z" fill="${tint(80, 55)}"/><path d="M170-1200q30 700 30 1110m40 0v-1110" fill="none" stroke="${tint(74, 50)}" stroke-width="5"/>
${floor('#e9cfa8')}<path d="M-900-60H900v10H-900z" fill="#d9b888"/><path d="M-200-50H80l150 230h-380z" fill="#fff" opacity=".25"/>`,

  // The white ellipse is centred on the origin, so the main object stands on the stage. The four
  // stars take their places from two parallel lists, which must match the count, and twinkle a
  // quarter of a cycle apart.
  podium: (tint: Tint, wave: Wave) => `${wall(tint(76, 62), tint(88, 70, 14))}<path d="M-205 0v-310a205 205 0 0 1 410 0V0z" fill="${tint(90, 80)}"/><path d="M-165 0v-310a165 165 0 0 1 330 0V0z" fill="${tint(96, 90)}"/>
${frond(-270, -40, 6 + wave() * 3, tint(66, 42))}${frond(285, -40, -8 + wave(0.3) * 3, tint(70, 46))}${floor(tint(80, 58, 10), -40)}
<path d="M-215 0v56a215 40 0 0 0 430 0V0z" fill="${tint(90, 60)}"/><ellipse rx="215" ry="40" fill="#fff"/>
${repeat(4, i => star([-170, 150, 200, -110][i], [-420, -470, -300, -540][i], 1.5 + wave(i / 4, 2) * 0.7))}`,

  // Each strip of waves has 12 periods of 160 units and reaches from -960 to 960. It moves at most
  // 26 sideways, so it still covers the 900 units that the other layers cover.
  seaside: (_: Tint, wave: Wave) => `${wall('#6fc1f0', '#e6f7ff')}<circle cx="160" cy="-440" r="82" fill="#fff" opacity=".35"/><circle cx="160" cy="-440" r="54" fill="#ffe9a0"/>
${cloud(-260 + wave() * 24, -430, 1.3)}${cloud(190 - wave() * 16, -300, 0.8)}${floor('#3fb0d9', -230)}<path d="M${-215 + wave() * 10}-240h56l-10 14h-36zm26-4v-58l30 58z" fill="#fff"/>
${['#6fd0e0', '#fff'].map((fill, i) => `<path transform="translate(${wave(i / 3) * 26} ${wave(i / 3 + 0.25) * 6})" d="M-960 ${-160 + i * 70}${repeat(12, () => 'q40-22 80 0t80 0')}V100H-960z" fill="${fill}"/>`).join('')}
<path d="M-900-50q450-40 900-15t900-15V900H-900z" fill="#f8e3b8"/>${repeat(9, i => `<circle cx="${i * 131 % 560 - 280}" cy="${40 + i * 53 % 260}" r="4" fill="#e6c88e"/>`)}`,

  // The houses are 64 wide and 74 apart. Both windows are placed relative to the roof and must use
  // the same height term: house 3 is 170 + 201 % 150 = 221 high, and its first window starts 30
  // lower.
  night: (tint: Tint, wave: Wave) => `${wall('#171a3d', tint(36, 42))}<path d="M190-520a50 50 0 1 0 44 72 42 42 0 0 1-44-72z" fill="#ffeab0"/>
${repeat(14, i => star(i * 173 % 760 - 380, -330 - i * 97 % 480, 0.6 + wave(i / 5, 2) * 0.25))}
${repeat(14, i => `<path d="M${i * 74 - 520} 0v-${170 + i * 67 % 150}h64V0z" fill="#1b1c40" opacity=".7"/><path d="M${i * 74 - 506}-${140 + i * 67 % 150}h10v13h-10zm24 ${26 + i % 3 * 22}h10v13h-10z" fill="#ffd98a" opacity=".8"/>`)}
<circle cy="-150" r="190" fill="url(#glow)"/>${floor(tint(24, 32))}<path d="M-900-60H900v6H-900z" fill="#d0a25c"/><ellipse cy="6" rx="240" ry="42" fill="#fff" opacity=".1"/>`,

  // The cloth widens from 480 to 700 units to suggest depth, and the checks follow its slanted
  // sides. Coloured columns are every second ninth: column 1 starts at -133.3 on the upper edge
  // and at -194.4 on the lower one. A row 60 units lower starts 27.5 further out, so these numbers
  // must change with the cloth.
  picnic: (tint: Tint, wave: Wave) => `${wall('#a5dcf7', '#f3fbe8')}${cloud(-240 + wave() * 24, -440, 1.2)}${cloud(130 - wave() * 18, -510, 0.9)}
<path d="M-560-150l330-250 150 120 170-170 420 300z" fill="#9dbbd8"/><path d="M90-450l-52 52 34-8 20 22 26-24 48 12z" fill="#fff"/><path d="M-900-160q500-160 900-50t900-60V900H-900z" fill="#a8d98a"/><path d="M-900-100q600-20 900-50t900 20V900H-900z" fill="#8bcb72"/>
<path d="M-240-70h480l110 240h-700z" fill="#fffdf6"/><g fill="${tint(64, 75)}" opacity=".4">${repeat(5, i => `<path d="M${i * 106.7 - 240}-70h53.3L${i * 155.6 - 272} 170h-78z"/>`)}${repeat(4, i => `<path d="M${-251 - i * 27.5} ${i * 60 - 46}h${502 + i * 55}l13 28h-${528 + i * 55}z"/>`)}</g>`,

  // The lamp swings by 1.2 degrees about (170, -1200), the upper end of its cord.
  shelf: (tint: Tint, wave: Wave) => `${wall(tint(86, 42), tint(92, 48))}<path d="${repeat(16, i => `M${i * 90 - 675}-1200V0M-900 ${-60 - i * 90}H900`)}" stroke="#fff" stroke-width="3" opacity=".6"/>
<path d="M-330-390h250v14h-250z" fill="#c99f6c"/><path d="M-262-390v-84h22v84zm26 0v-70h18v70z" fill="${tint(58, 45)}"/><g transform="translate(-150 -420) scale(.36)">${frond(0, 0, -24, '#6fae7c')}${frond(0, 0, 20, '#8cc497')}</g><path d="M-176-432h52l-8 42h-36z" fill="#fff"/>
<g transform="rotate(${wave() * 1.2} 170 -1200)"><path d="M168-1200h4v700h-4z" fill="#6b5a48"/><circle cx="170" cy="-420" r="110" fill="url(#glow)"/><circle cx="170" cy="-446" r="18" fill="#fff3c4"/><path d="M108-448a62 60 0 0 1 124 0z" fill="${tint(46, 42)}"/></g>
${floor('#faf6ef')}<path d="M-900 110H900v22H-900z" fill="#e5dac8"/>${floor(tint(68, 32), 132)}`,
}

/** The centre of the lower edge, and the size, of each object. */
const PLACES = [[0, 8, 300], [-170, 44, 140], [172, 48, 124]]

/** `time`, from 0 to 1, makes it a frame of a film. */
export function drawScene(query: URLSearchParams, object: (name: string) => string): string {
  const [w, h] = (query.get('size') ?? '').split('x').map(Number)
  // A still picture has no `time`, which becomes 0. Then no object hops, as `wave(0)` is 0 and the
  // other two phases are negative.
  const time = Number(query.get('time'))
  // A sum above 360 is fine, since CSS takes hues around the circle: 350 + 14 is the same as 4.
  const tint: Tint = (lightness, saturation = 50, turn = 0) => `hsl(${Number(query.get('hue')) + turn} ${saturation}% ${lightness}%)`
  // `times` must be a whole number, or the last frame would not meet the first.
  const wave: Wave = (phase = 0, times = 1) => Math.sin((time * times + phase) * 2 * Math.PI)
  const things = (query.get('things') ?? '').split(',').map((name, i) => {
    const [x, y, size] = PLACES[i]
    // The objects hop one after the other.
    const hop = Math.max(0, wave(-i / 6)) ** 4
    // The shadow stays on the ground and narrows during a hop. At time 0.25 the first object is at
    // its peak: 44 units up, tilted by -6 degrees, its shadow's radius 78 instead of 102.
    return `<ellipse cx="${x}" cy="${y - 3}" rx="${size * (0.34 - hop * 0.08)}" ry="${size * 0.045}" opacity=".16"/>
<g transform="translate(${x} ${y - hop * 44}) rotate(${hop * (i % 2 ? 9 : -6)})"><svg x="${-size / 2}" y="${-size}" width="${size}" height="${size}" viewBox="0 0 128 128">${object(name)}</svg></g>`
  })
  // The smaller ratio keeps at least 560 × 620 units in view. A picture of 750 × 750 has zoom 750
  // / 620 and shows 620 × 620 units, centred 170 above the ground.
  const zoom = Math.min(w / 560, h / 620)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="${-w / zoom / 2} ${-170 - h / zoom / 2} ${w / zoom} ${h / zoom}">
<radialGradient id="glow"><stop stop-color="#fff6d8" stop-opacity=".6"/><stop offset="1" stop-color="#fff6d8" stop-opacity="0"/></radialGradient>
${SETTINGS[query.get('setting') as Scene['setting']]?.(tint, wave)}${things.join('')}</svg>`
}
