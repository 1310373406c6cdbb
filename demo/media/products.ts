/*
 * Maps the name of a product to a function that returns its picture as SVG markup. The markup has
 * no svg element of its own, so the caller must wrap it in one with a 128-unit view. A drawing
 * first defines the gradients that it later names by `url(#…)`, then paints from back to front, so
 * the order of its shapes decides what hides what. Shades of the goods come from `tint`, while
 * metal, paper and highlights keep fixed colours. The functions share no state, and the same
 * arguments give the same picture.
 */
import type { Draw } from './shapes'
import { across, glint, GOLD, name, round, rule } from './shapes'

/**
 * Four stops lie at 0, 1/3, 2/3 and 1, with the darker shades 40 and 42 at the edges, so that a
 * flat shape looks curved. Drawings that use it must fill with `url(#g)`.
 */
const body = (tint: Parameters<Draw>[0]) => across('g', tint(40), tint(54), tint(58), tint(42))

/** Goods that are sold without a package, in the goods' own colour. */
export const products: Record<string, Draw> = {
  // The gold collar starts at y 50 and hides the lower end of the coloured stick, which reaches y
  // 52. The label is centred at x 48, on the case instead of the canvas. A brand of 12 letters
  // shrinks from 5.6 to 5.6 × 9/12 = 4.2 to fit there.
  lipColor: (tint, label) => `<defs>${GOLD}${round('g', tint(32, 72), tint(46, 72), tint(62, 78))}${across('c', '#1f1b19', '#5c534e', '#1f1b19')}</defs>
<path d="M35 52V26q0-5 4-9L53 6q6-3 6 5v41z" fill="url(#g)"/><path d="M37 22q8-12 19-16 1 8-19 16z" fill="#fff" opacity=".25"/><rect x="31" y="50" width="32" height="28" rx="1.5" fill="url(#gold)"/>
<rect x="27" y="77" width="40" height="49" rx="3" fill="url(#c)"/>${glint(31, 81, 3, 40, 0.25)}<rect x="74" y="62" width="36" height="64" rx="3" fill="url(#c)"/><path d="M74 116h36v4H74z" fill="url(#gold)"/>${glint(78, 66, 3, 46, 0.25)}${name(label, 104, 5.6, '#f0d9a6', 48)}`,

  // The six pans fill two rows of three, from light to dark and with rising saturation. Pan 4, for
  // example, is in column 1 of row 1, at x 17 + 32 = 49 and y 75 + 23 = 98, with lightness 46 and
  // saturation 36 + 16 = 52.
  palette: (tint, label) => `<defs>${GOLD}${across('m', '#fff', tint(88, 20))}</defs>
<rect x="10" y="14" width="108" height="52" rx="6" fill="${tint(34)}"/><rect x="16" y="20" width="96" height="40" rx="3" fill="url(#m)"/>${name(label, 43, 9, tint(30))}<path d="M24 65h80v4H24z" fill="url(#gold)"/><rect x="10" y="68" width="108" height="58" rx="6" fill="${tint(38)}"/>
${[90, 78, 66, 56, 46, 26].map((lightness, i) => `<rect x="${17 + i % 3 * 32}" y="${75 + Math.floor(i / 3) * 23}" width="30" height="21" rx="3" fill="${tint(lightness, 36 + i * 4)}"/>`).join('')}`,

  // The glow fades to the same yellow at zero opacity, so it has no visible rim on any background.
  // The wax ellipse is smaller than the jar's rim and one unit lower, which leaves the rim
  // visible. The second text is fixed and has fewer than nine letters, so it keeps its full size.
  scentedCandle: (tint, label) => `<defs>${round('g', tint(36), tint(52), tint(68))}<radialGradient id="f"><stop stop-color="#ffe9a8"/><stop offset="1" stop-color="#ffe9a8" stop-opacity="0"/></radialGradient></defs>
<circle cx="64" cy="28" r="26" fill="url(#f)"/><path d="M26 48h76v66q0 12-12 12H38q-12 0-12-12z" fill="url(#g)"/><ellipse cx="64" cy="48" rx="38" ry="7" fill="${tint(40)}"/><ellipse cx="64" cy="49" rx="34" ry="5" fill="#fff6e4"/>
<path d="M64 38v11" stroke="#3a2c22" stroke-width="1.5"/><path d="M64 14q12 18 0 26-12-8 0-26z" fill="#ffa726"/><path d="M64 26q5 9 0 13-5-4 0-13z" fill="#fff3c4"/>${glint(32, 60, 4, 54, 0.3)}<rect x="41" y="72" width="46" height="34" fill="#fffdf6"/>${name(label, 87, 6.4)}${rule(91)}${name('BOUGIE', 99, 3.6)}`,

  // The sticks come first because their lower ends, at y 70, must disappear behind the gold neck
  // and the bottle. The `undefined` keeps the default text colour while x is set to 65, the centre
  // of the sticker that spans 45 to 85.
  diffuser: (tint, label) => `<defs>${GOLD}${across('g', tint(66), tint(86), tint(76), tint(60))}</defs>
<path d="M62 70 34 6m29 64L52 2m13 68L72 2m-6 68L94 8" stroke="#a87c4f" stroke-width="2.2" stroke-linecap="round"/><rect x="53" y="56" width="22" height="13" rx="2" fill="url(#gold)"/>
<rect x="32" y="68" width="64" height="58" rx="12" fill="#fff" opacity=".9"/><rect x="36" y="78" width="56" height="44" rx="9" fill="url(#g)"/>${glint(39, 76, 3, 38)}<rect x="45" y="88" width="40" height="22" fill="#fffdf8"/>${name(label, 100, 5.6, undefined, 65)}${rule(104)}`,

  // The bottle stays white for any goods. The tint colours just the cap, the scale, the round mark
  // and the label.
  feeder: (tint, label) => `<defs>${across('g', '#e6e2dc', '#fff', '#fffdf6', '#ddd8d0')}${round('c', tint(56), tint(70), tint(84))}</defs>
<path d="M59 8q5-8 10 0 0 12 8 16t6 12H45q-2-8 6-12t8-16z" fill="#f1d3a4"/><rect x="38" y="34" width="52" height="16" rx="5" fill="url(#c)"/><path d="M42 50h44q8 8 6 22t0 30q2 24-14 24H50q-16 0-14-24 2-16 0-30t6-22z" fill="url(#g)"/>
<path d="M76 66h9m-6 10h6m-9 10h9m-6 10h6m-9 10h9" stroke="${tint(56)}" stroke-width="1.4"/><circle cx="56" cy="82" r="9" fill="${tint(80)}"/>${name(label, 118, 6, tint(38))}`,

  // The twelve marks are one line turned about the dial's centre in steps of 30 degrees. Where `i
  // % 3` is 0 the mark is 6 long instead of 3: `i` = 3, for example, gives the long mark at 90
  // degrees. The hands follow the label, so they stay on top of it.
  wristwatch: (tint, label) => `<defs>${GOLD}${body(tint)}</defs>
<rect x="47" y="1" width="34" height="126" rx="8" fill="url(#g)"/><path d="M51 4v120M77 4v120" stroke="#fff" stroke-width=".6" stroke-dasharray="2 2" opacity=".5"/><rect x="97" y="59" width="7" height="10" rx="2" fill="url(#gold)"/><circle cx="64" cy="64" r="35" fill="url(#gold)"/><circle cx="64" cy="64" r="31" fill="${tint(96)}"/>
${Array.from({ length: 12 }, (_, i) => `<path d="M64 36v${i % 3 ? 3 : 6}" stroke="#8a6a3a" stroke-width="1.2" transform="rotate(${i * 30} 64 64)"/>`).join('')}${name(label, 80, 5)}<path d="M50 54l14 10 20-13" fill="none" stroke="#2b2320" stroke-width="2" stroke-linecap="round"/><circle cx="64" cy="64" r="2.4" fill="#b98a4a"/>`,

  // This picture has no room for a brand and ignores the label. The gradient runs downwards, from
  // dark to light, because `x2` is 0 and `y2` is 1. Both lenses are one path that replaces the
  // group's `fill="none"` but inherits its stroke as the rim.
  shades: tint => `<defs><linearGradient id="l" x2="0" y2="1"><stop stop-color="${tint(22)}"/><stop offset="1" stop-color="${tint(66)}"/></linearGradient></defs>
<g fill="none" stroke="${tint(20)}" stroke-width="4" stroke-linecap="round"><path d="M5 78 28 44q5-6 12 0m83 34-23-34q-5-6-12 0M56 86q8-7 16 0"/><path d="M5 78q26-7 51 2 2 34-26 34Q4 114 5 78zm118 0q-26-7-51 2-2 34 26 34 26 0 25-36z" fill="url(#l)"/></g><path d="m16 102 16-20h7l-18 25zm67 0 16-20h7l-18 25z" fill="#fff" opacity=".25"/>`,

  // The label is inside the rotated group, so it tilts with the cloth. Eight petals turn about the
  // centre in steps of 45 degrees, with lightness 52 for even ones and 72 for odd ones. The gold
  // circle comes after them to cover the point where they meet.
  silkScarf: (tint, label) => `<g transform="rotate(-8 64 68)"><rect x="14" y="18" width="100" height="100" rx="2" fill="${tint(42)}"/><path d="M22 26h84v84H22z" fill="#fff8ea" stroke="#d0a25c" stroke-width="2"/>
${Array.from({ length: 8 }, (_, i) => `<path d="M64 64q-13-17 0-32 13 15 0 32z" fill="${tint(i % 2 ? 72 : 52)}" transform="rotate(${i * 45} 64 64)"/>`).join('')}<circle cx="64" cy="64" r="6" fill="#d0a25c"/>${name(label, 105, 5.4, tint(30))}</g>`,

  // The dashes of the stroke make the links of the chain. The white triangle covers only the upper
  // left part of the stone, as a facet that catches light.
  pendant: tint => `<defs>${GOLD}</defs><path d="M18 4q6 50 46 70 40-20 46-70" fill="none" stroke="#c99b55" stroke-width="2.4" stroke-dasharray="3 1.5"/><rect x="61" y="70" width="6" height="10" rx="3" fill="url(#gold)"/>
<path d="M64 77q20 22 18 32a18 16 0 0 1-36 0q-2-10 18-32z" fill="${tint(60, 62)}" stroke="#d0a25c" stroke-width="2.5"/><path d="m64 86 9 21-9 11-9-11z" fill="${tint(78, 70)}"/><path d="m64 86-9 21h9z" fill="#fff" opacity=".6"/>`,

  // The bag and its flap start with the same path, `M22 48h84q4 0 5 5`, so change both together or
  // their upper edges part. The flap's curve is lowest at y 86, and the clasp, from 77 to 91, lies
  // across that edge. The handle's ends are hidden because the bag is painted over them.
  tote: (tint, label) => `<defs>${GOLD}${body(tint)}</defs>
<path d="M42 54q0-44 22-44t22 44" fill="none" stroke="${tint(30)}" stroke-width="5"/><path d="M22 48h84q4 0 5 5l7 63q1 10-9 10H19q-10 0-9-10l7-63q1-5 5-5z" fill="url(#g)"/><path d="M22 48h84q4 0 5 5l2 20q-49 26-98 0l2-20q1-5 5-5z" fill="${tint(38)}"/>
<path d="M19 70q45 24 90 0" fill="none" stroke="#fff" stroke-width=".7" stroke-dasharray="2 2" opacity=".5"/><rect x="56" y="77" width="16" height="14" rx="3" fill="url(#gold)"/><circle cx="42" cy="55" r="3.5" fill="url(#gold)"/><circle cx="86" cy="55" r="3.5" fill="url(#gold)"/>${name(label, 112, 5.6, '#f6dfa8')}`,

  // The wide rectangle is painted before the body, so only 8 units of it show on either side, as
  // side pockets. The front pocket must follow the body, or it would be hidden.
  daypack: (tint, label) => `<defs>${body(tint)}</defs>
<path d="M52 18q0-14 12-14t12 14" fill="none" stroke="${tint(26)}" stroke-width="4"/><rect x="14" y="76" width="100" height="40" rx="8" fill="${tint(34)}"/><path d="M22 52q0-36 42-36t42 36v62q0 12-12 12H34q-12 0-12-12z" fill="url(#g)"/><path d="M29 66V52q0-29 35-29t35 29v14" fill="none" stroke="${tint(28)}" stroke-width="1.6"/>
<rect x="34" y="76" width="60" height="40" rx="7" fill="${tint(42)}"/><path d="M38 86h52m-9 0v9" stroke="#f3e6cf" stroke-width="2"/><rect x="44" y="46" width="40" height="15" rx="3" fill="#f3e6cf"/>${name(label, 55.5, 5.2)}`,

  // The shell is painted after the handle and the wheels and hides where they join it. The ribs
  // are highlights 4 wide, whose ends `glint` rounds with a radius of half that width.
  suitcase: (tint, label) => `<defs>${across('g', tint(56), tint(74), tint(70), tint(54))}</defs>
<path d="M51 32V5m26 27V5" stroke="#a9adb3" stroke-width="3"/><rect x="47" y="1" width="34" height="7" rx="3" fill="#33363b"/><circle cx="40" cy="121" r="6" fill="#33363b"/><circle cx="88" cy="121" r="6" fill="#33363b"/><rect x="28" y="29" width="72" height="89" rx="11" fill="url(#g)"/>
${[39, 50, 62, 74, 85].map(x => glint(x, 56, 4, 54, 0.3)).join('')}<rect x="45" y="38" width="38" height="11" rx="2" fill="#f4f5f7"/>${name(label, 45.5, 5.2)}`,

  // The two sides mirror each other about x 64: a part at x with width w has its twin at 128 - x -
  // w, as 10 and 94 for the shells of width 24. Move both when you move one. The cushions come
  // first so that the shells overlap them.
  headset: (tint, label) => `<defs>${body(tint)}</defs>
<path d="M20 84V56a44 48 0 0 1 88 0v28" fill="none" stroke="#b6bac0" stroke-width="4"/><path d="M23 42a43 46 0 0 1 82 0" fill="none" stroke="${tint(44)}" stroke-width="12" stroke-linecap="round"/>
<rect x="28" y="66" width="18" height="60" rx="9" fill="${tint(28)}"/><rect x="82" y="66" width="18" height="60" rx="9" fill="${tint(28)}"/><rect x="10" y="72" width="24" height="48" rx="11" fill="url(#g)"/><rect x="94" y="72" width="24" height="48" rx="11" fill="url(#g)"/>${glint(15, 80, 3, 30, 0.35)}${glint(99, 80, 3, 30, 0.35)}${name(label, 16, 4.4, '#fff')}`,

  // The grille needs two equal rectangles: the pattern is transparent between its dots, so the
  // first supplies the colour behind them. Keep their sizes the same.
  speaker: (tint, label) => `<defs>${GOLD}${body(tint)}<pattern id="p" width="4" height="4" patternUnits="userSpaceOnUse"><circle cx="2" cy="2" r="1" fill="${tint(30)}" opacity=".5"/></pattern></defs>
<path d="M24 42h10v8H24zm16 0h10v8H40zm54 0h10v8H94zM18 120h12v6H18zm80 0h12v6H98z" fill="url(#gold)"/><rect x="4" y="48" width="120" height="74" rx="12" fill="url(#g)"/><rect x="12" y="56" width="104" height="58" rx="7" fill="${tint(86, 24)}"/><rect x="12" y="56" width="104" height="58" rx="7" fill="url(#p)"/><rect x="39" y="77" width="50" height="16" rx="3" fill="${tint(26)}"/>${name(label, 87.5, 7, '#f6dfa8')}`,

  // A dash of length 0 with round caps is a dot, so the line of 20 units shows four dots, at 0, 6,
  // 12 and 18. Without the round caps nothing of it would be drawn.
  sonicBrush: tint => `<defs>${round('g', tint(58), tint(74), tint(88))}</defs>
<path d="M62 4h6l3 50H59z" fill="#fff" stroke="#d9d5d0" stroke-width=".8"/><path d="M52 7h10m-10 4h10m-10 4h10m-10 4h10" stroke="${tint(58)}" stroke-width="3"/><rect x="53" y="50" width="24" height="72" rx="10" fill="url(#g)"/><circle cx="65" cy="72" r="5" fill="#fff"/><path d="M65 86v20" stroke="#fff" stroke-width="2" stroke-dasharray="0 6" stroke-linecap="round"/><rect x="43" y="116" width="44" height="10" rx="5" fill="#fff" stroke="#d9d5d0" stroke-width=".8"/>`,
}
