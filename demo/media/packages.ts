/*
 * Draws packaged goods as SVG fragments, without an outer `svg` element, for a box of 128 × 128.
 * Each entry gets `tint`, which turns a lightness into a colour of the wanted hue, and the brand's
 * label, which goes into the markup as it comes and so must be escaped before. An entry first
 * defines its gradients, then paints from back to front, mostly ending with shine and print. Four
 * bottles share the `bottle` function and differ only in the options they pass.
 */
import type { Draw } from './shapes'
import { across, glint, GOLD, name, round, rule, TEXT_COLOR } from './shapes'

/** Bottles, jars, tins and boxes. */
export const packages: Record<string, Draw> = {
  // The tinted liquid is inset by 6 units at the sides and 10 at the bottom, which makes the white
  // rectangle read as thick glass. The outline is painted last of the three so that neither fill
  // covers it.
  perfume: (tint, label) => `<defs>${GOLD}${across('g', tint(72), tint(90), tint(80), tint(62))}${across('c', '#2a2522', '#6b605a', '#2a2522')}</defs>
<rect x="49" y="6" width="30" height="30" rx="3" fill="url(#c)"/>${glint(54, 9, 3, 24, 0.35)}<rect x="51" y="36" width="26" height="7" fill="url(#gold)"/>
<rect x="24" y="42" width="80" height="84" rx="9" fill="#fff" opacity=".92"/><rect x="30" y="50" width="68" height="66" rx="5" fill="url(#g)"/>
<rect x="24" y="42" width="80" height="84" rx="9" fill="none" stroke="${tint(70)}" stroke-width="1.2"/>${glint(33, 54, 4, 56)}
<rect x="42" y="72" width="44" height="26" fill="#fffdf8" opacity=".94"/>${name(label, 84, 6.4)}${rule(88)}${name('EAU DE PARFUM', 94, 2.8)}`,

  // The paper is exactly as wide as the glass: the body's right edge is 54 + 20 + 16 = 90, the
  // paper's 38 + 52 = 90. Change both together.
  serum: (tint, label) => `<defs>${GOLD}${round('g', tint(38), tint(55), tint(74))}${across('r', '#e9e4df', '#fff', '#cfc8c2')}</defs>
<path d="M56 4h16q3 0 3 4v16H53V8q0-4 3-4z" fill="url(#r)"/><rect x="50" y="23" width="28" height="14" rx="2" fill="url(#gold)"/>
<path d="M54 37h20v4q16 3 16 15v64q0 6-6 6H44q-6 0-6-6V56q0-12 16-15z" fill="url(#g)"/>${glint(44, 58, 4, 58, 0.4)}
<rect x="38" y="70" width="52" height="36" fill="#fffdf9" opacity=".95"/>${name(label, 84, 6.4)}${rule(89)}${name('SERUM', 97, 3.4)}`,

  // The second argument of `tint` raises the saturation to 70 for a glossy lacquer; a neutral
  // picture ignores it. There is no paper label, so the name is printed in white.
  polish: (tint, label) => `<defs>${across('g', tint(30, 70), tint(48, 70), tint(70, 70), tint(46, 70), tint(28, 70))}${across('c', '#1f1b19', '#6a615b', '#1f1b19')}</defs>
<path d="M53 4h22l3 66H50z" fill="url(#c)"/>${glint(57, 8, 3, 58, 0.35)}<path d="M46 70h36q12 4 12 16v28q0 12-12 12H46q-12 0-12-12V86q0-12 12-16z" fill="url(#g)"/>${glint(41, 84, 4, 34)}${name(label, 104, 8, '#fff')}`,

  // The lid has its own, darker gradient to stand apart from the jar. The gold ring from 70 to 74
  // hides the seam between the two.
  cream: (tint, label) => `<defs>${GOLD}${across('g', tint(70), tint(88), tint(97), tint(86), tint(66))}${across('l', tint(58), tint(78), tint(92), tint(74), tint(50))}</defs>
<rect x="14" y="38" width="100" height="34" rx="7" fill="url(#l)"/><rect x="16" y="70" width="96" height="4" fill="url(#gold)"/>
<path d="M14 74h100v34q0 18-18 18H32q-18 0-18-18z" fill="url(#g)"/>${glint(24, 42, 5, 26)}${glint(24, 78, 5, 30)}${name(label, 100, 8.4)}${rule(105, 22)}${name('CRÈME', 113, 4)}`,

  // The tube stands on its cap, so the pressed end is on top. Each `m4-4` in the ribs' path jumps
  // back up and 4 to the right before the next stroke.
  tube: (tint, label) => `<defs>${across('g', tint(70), tint(86), tint(97), tint(86), tint(68))}${across('c', tint(48), tint(68), tint(44))}</defs>
<path d="M34 4h60l-6 100H40z" fill="url(#g)"/><path d="M34 4h60v6H34z" fill="${tint(64)}"/><path d="M37 5v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4m4-4v4" stroke="#fff" opacity=".5"/>
<path d="M42 104h44v18q0 4-4 4H46q-4 0-4-4z" fill="url(#c)"/>${glint(44, 16, 4, 82)}${name(label, 46, 7)}${rule(52, 22)}${name('SOIN DOUX', 61, 4.4)}<circle cx="64" cy="80" r="9" fill="${tint(60)}" opacity=".35"/>`,

  // The nozzle points left and the body spans 34 to 98, so its middle is 66. The texts get that as
  // their last argument, since the box's own middle is 64.
  pump: (tint, label) => `<defs>${across('g', tint(72), tint(88), tint(98), tint(88), tint(70))}${across('c', '#dcd6d0', '#fff', '#c9c2bb')}</defs>
<path d="M44 8h26q5 0 5 5v5H61v-3H44q-4 0-4 4v3h-4v-5q0-9 8-9z" fill="url(#c)"/><rect x="63" y="18" width="6" height="12" fill="#cfc8c1"/><rect x="50" y="29" width="32" height="11" rx="2" fill="url(#c)"/>
<path d="M48 40h36q14 2 14 14v64q0 8-8 8H42q-8 0-8-8V54q0-12 14-14z" fill="url(#g)"/>${glint(40, 54, 4, 62)}${name(label, 78, 7.4, TEXT_COLOR, 66)}${name('GENTLE CARE', 90, 4, TEXT_COLOR, 66)}<path d="M56 104q10-12 20 0-10 12-20 0z" fill="${tint(58)}" opacity=".5"/>`,

  // The paper's edges bow outwards by 8, half of the curve's 16, to suggest a round tin. It
  // reaches from 36 to 104 and so stays clear of the gold bands at 24 and 119.
  tin: (tint, label) => `<defs>${GOLD}${across('g', tint(38), tint(56), tint(74), tint(56), tint(36))}${across('l', '#b9b2aa', '#fff', '#d9d3cc', '#a39b93')}</defs>
<rect x="22" y="6" width="84" height="16" rx="5" fill="url(#l)"/><rect x="20" y="20" width="88" height="106" rx="4" fill="url(#g)"/><rect x="20" y="24" width="88" height="3" fill="url(#gold)"/><rect x="20" y="119" width="88" height="3" fill="url(#gold)"/>
<path d="M20 44q44-16 88 0v52q-44 16-88 0z" fill="#fffdf8" opacity=".96"/>${glint(27, 30, 4, 88, 0.3)}${name(label, 64, 8.6, tint(32))}${rule(70, 34)}<path d="M64 76q9 11 0 18-9-7 0-18z" fill="${tint(70)}"/>`,

  // The glass keeps its green for every hue; the tint shows in the foil and in the label's line
  // and small print.
  wine: (tint, label) => bottle(tint, label, { glass: ['#122016', '#24402c', '#5b8263'], foil: tint(34), paper: '#fbf6ea', year: '2021' }),
  // The foil is fixed as well, so here the hue reaches only the label.
  sparkling: (tint, label) => bottle(tint, label, { glass: ['#1b2a17', '#3a5631', '#86a470'], foil: '#d9b25f', paper: '#fffaf0', year: 'BRUT', wide: true }),
  oil: (tint, label) => bottle(tint, label, { glass: ['#3d4312', '#79822b', '#c8cf6a'], foil: '#3a3a2a', paper: '#fdfbe9', year: 'EXTRA VERGINE' }),
  // The one bottle whose glass takes the hue, as its shades come from `tint`.
  sake: (tint, label) => bottle(tint, label, { glass: [tint(60), tint(80), '#fff'], foil: tint(28), paper: '#fffefb', year: '日本の酒' }),

  // All colours are fixed, so neither hue nor `neutral` changes it. The pale bottle is painted
  // first and the amber starts only at 60, which leaves the shoulders looking empty.
  whisky: (tint, label) => `<defs>${GOLD}${across('g', '#8c4a12', '#c9792a', '#f0b261', '#c9792a', '#7d3f0e')}${across('c', '#5a3a22', '#a0714a', '#4b2f1a')}</defs>
<rect x="52" y="4" width="24" height="16" rx="3" fill="url(#c)"/><rect x="55" y="20" width="18" height="18" fill="#f4e6d2"/><rect x="53" y="30" width="22" height="5" fill="url(#gold)"/>
<path d="M55 38h18q0 10 16 12 9 2 9 10v58q0 8-8 8H38q-8 0-8-8V60q0-8 9-10 16-2 16-12z" fill="#fff8ee"/><path d="M35 60h58v54q0 7-7 7H42q-7 0-7-7z" fill="url(#g)"/>${glint(40, 62, 4, 52)}
<rect x="42" y="72" width="44" height="36" fill="#fbf3e2"/>${name(label, 84, 5.8)}${rule(88, 24)}${name('WHISKY', 100, 7)}`,

  // The paper spans the whole body, 26 to 102, as if wrapped around it. The shine comes after the
  // paper so that it crosses both.
  pills: (tint, label) => `<defs>${across('g', tint(36), tint(52), tint(70), tint(52), tint(34))}${across('l', '#d5d0ca', '#fff', '#c4bdb6')}</defs>
<rect x="34" y="6" width="60" height="24" rx="4" fill="url(#l)"/><path d="M38 8v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20m5-20v20" stroke="#b9b1a9" stroke-width=".8"/>
<path d="M36 30h56q10 3 10 12v76q0 8-8 8H34q-8 0-8-8V42q0-9 10-12z" fill="url(#g)"/><rect x="26" y="52" width="76" height="54" fill="#fffefa"/>${glint(32, 40, 4, 78, 0.35)}${name(label, 70, 7.6, tint(32))}${rule(76, 30)}<ellipse cx="54" cy="92" rx="9" ry="5" fill="${tint(64)}"/><ellipse cx="74" cy="92" rx="9" ry="5" fill="${tint(78)}"/>`,

  // The skew lets the print follow the rising front face. It works from the box's corner and so
  // also lifts the text: at x 53, the middle of the face, by about 5.8, and the name set at 76
  // appears near 70.
  box: (tint, label) => `<defs>${GOLD}${across('g', tint(74), tint(90))}${across('s', tint(62), tint(52))}</defs>
<path d="m18 22 70-8v106l-70 6z" fill="url(#g)"/><path d="m88 14 22 8v92l-22 6z" fill="url(#s)"/><path d="m24 34 58-6.6v1.4l-58 6.6zm0 76 58-5v1.4l-58 5z" fill="url(#gold)"/>
<g transform="skewY(-6.2)">${name(label, 76, 9, tint(26), 53)}<rect x="39" y="82" width="28" height=".8" fill="${tint(26)}"/>${name('MAISON', 91, 4.4, tint(26), 53)}</g>`,

  // The pouch widens from 72 at the sealed top to 80 at the bottom, where the curve makes it look
  // filled.
  pouch: (tint, label) => `<defs>${across('g', tint(34), tint(50), tint(66), tint(50), tint(32))}</defs>
<path d="M28 8h72l4 108q-40 16-80 0z" fill="url(#g)"/><path d="M28 8h72v10H28z" fill="${tint(30)}"/><path d="M28 20h72" stroke="#fff" stroke-dasharray="2 2" opacity=".5"/>
<rect x="38" y="38" width="52" height="54" rx="3" fill="#fffdf6"/>${name(label, 54, 7, tint(28))}${rule(59, 26)}<circle cx="64" cy="75" r="10" fill="${tint(62)}"/><path d="M58 75q6-8 12 0-6 8-12 0" fill="#fff" opacity=".7"/>${glint(33, 24, 4, 86, 0.25)}`,

  // The lower half is a stack of ellipses, each a little higher than the one before. The gold one
  // ends at 125 and the next at 120, and those 5 units are the visible rim.
  compact: (tint, label) => `<defs>${GOLD}<radialGradient id="m" cx=".4" cy=".35"><stop stop-color="#fff"/><stop offset="1" stop-color="${tint(80)}"/></radialGradient></defs>
<circle cx="64" cy="46" r="42" fill="url(#gold)"/><circle cx="64" cy="46" r="37" fill="url(#m)"/><path d="M44 62 76 22l8 6-32 42z" fill="#fff" opacity=".55"/>
<ellipse cx="64" cy="100" rx="50" ry="25" fill="url(#gold)"/><ellipse cx="64" cy="96" rx="50" ry="24" fill="${tint(94)}"/><ellipse cx="64" cy="95" rx="42" ry="19" fill="${tint(74)}"/><ellipse cx="64" cy="94" rx="34" ry="14" fill="#f0cfb4"/>${name(label, 97, 6.4, '#a9795a')}`,

  // The white foot repeats the bottle's lower corners, so a change to that curve has to be made in
  // both paths.
  toner: (tint, label) => `<defs>${GOLD}${round('g', tint(58), tint(74), tint(90))}</defs>
<rect x="49" y="2" width="30" height="26" rx="3" fill="url(#gold)"/><path d="M52 28h24q12 2 12 12v80q0 6-6 6H46q-6 0-6-6V40q0-10 12-12z" fill="url(#g)"/><path d="M40 116h48v4q0 6-6 6H46q-6 0-6-6z" fill="#fff" opacity=".55"/>${glint(44, 40, 3, 70)}${name(label, 70, 6.2)}${rule(75)}`,

  // The arcs have the large-arc flag set and go the long way round, which gives an almost full
  // circle on a flat base, 36 wide outside and 32 inside.
  flacon: (tint, label) => `<defs>${GOLD}<radialGradient id="g" cx=".4" cy=".35" r=".8"><stop stop-color="${tint(92)}"/><stop offset="1" stop-color="${tint(62)}"/></radialGradient></defs>
<circle cx="64" cy="19" r="15" fill="url(#gold)"/><rect x="54" y="32" width="20" height="12" rx="2" fill="url(#gold)"/><path d="M46 126a44 43 0 1 1 36 0z" fill="#fff" opacity=".92" stroke="${tint(72)}"/><path d="M48 119a37 36 0 1 1 32 0z" fill="url(#g)"/><path d="M36 82q2-18 18-24" fill="none" stroke="#fff" stroke-width="3.5" stroke-linecap="round" opacity=".7"/>${name(label, 88, 7.4)}${rule(93)}${name('EAU DE TOILETTE', 100, 5)}`,

  // The sheet behind turns around its own centre, 30 + 40 and 8 + 54. The front one is centred at
  // 61, hence the name's last argument.
  sachet: (tint, label) => `<defs>${across('g', tint(70), tint(84), tint(88), tint(72))}</defs>
<rect x="30" y="8" width="80" height="108" rx="3" fill="${tint(58)}" transform="rotate(7 70 62)"/><rect x="20" y="14" width="82" height="112" rx="3" fill="url(#g)"/><rect x="24" y="18" width="74" height="104" fill="none" stroke="#fff" stroke-dasharray="1 1.5" opacity=".8"/>
${name(label, 40, 8.4, tint(26), 61)}<circle cx="61" cy="80" r="25" fill="#fff" opacity=".85"/><path d="M61 98q-14-18 0-38 14 20 0 38z" fill="${tint(54)}"/><path d="M61 98q-20-2-20-24 18 4 20 24 2-20 20-24 0 22-20 24z" fill="${tint(68)}"/>`,

  // Saturation rises along with lightness, from 70 to 80, which keeps the bright parts of the
  // glass from looking pale.
  jar: (tint, label) => `<defs>${GOLD}${round('g', tint(34, 70), tint(48, 74), tint(64, 80))}</defs>
<rect x="28" y="22" width="72" height="17" rx="4" fill="url(#gold)"/><path d="M32 39h64q12 6 12 18v55q0 14-14 14H34q-14 0-14-14V57q0-12 12-18z" fill="url(#g)"/>${glint(26, 54, 4, 58, 0.4)}<ellipse cx="64" cy="84" rx="31" ry="24" fill="#fffaf0"/>${name(label, 84, 7.4, tint(26))}${rule(90, 24)}`,

  // The six pieces form three columns and two rows: piece 4 lies at 35 + 20 = 55 and 7 + 19 = 26.
  // The foil ends at 57, under the wrapper that starts at 50, so the wrapper must be painted after
  // it.
  bar: (tint, label) => `<defs>${GOLD}${across('g', tint(44), tint(58), tint(46))}</defs><rect x="32" y="4" width="64" height="60" rx="3" fill="#4a2a18"/>
${[0, 1, 2, 3, 4, 5].map(i => `<rect x="${35 + i % 3 * 20}" y="${7 + Math.floor(i / 3) * 19}" width="18" height="17" rx="2" fill="#6d4128"/>`).join('')}<path d="m30 42 14-6 12 7 16-8 12 7 14-5v20H30z" fill="url(#gold)"/><rect x="29" y="50" width="70" height="76" rx="2" fill="url(#g)"/><rect x="36" y="68" width="56" height="36" fill="#fffaf0"/>${name(label, 84, 7)}${rule(89, 24)}${name('CHOCOLAT', 97, 4)}`,
}

function bottle(tint: (lightness: number) => string, label: string, { glass: [dark, plain, light], foil, paper, year, wide }: { glass: string[], foil: string, paper: string, year: string, wide?: boolean }) {
  // Edges of the paper label, which match the body's. The plain body is 43 to 85, 21 to each side
  // of 64; widened by 1.14 that becomes about 24, so 40 to 88.
  const [l, r] = wide ? [40, 88] : [43, 85]
  // The two translations make the bottle widen around x 64 instead of sliding to the right. The
  // foil isn't scaled: its 16 units cover the neck of 14 both plain and widened. Small print of
  // more than six letters, such as EXTRA VERGINE, is set at 3.6 instead of 5.4 to stay on the
  // paper.
  return `<defs>${GOLD}${round('g', dark, plain, light)}</defs>
<path d="M57 2h14v34q0 8 7 14t7 18v50q0 8-8 8H51q-8 0-8-8V68q0-12 7-18t7-14z" transform="translate(64) scale(${wide ? 1.14 : 1} 1) translate(-64)" fill="url(#g)"/>
<path d="M56 2h16v${wide ? 36 : 24}H56z" fill="${foil}"/><rect x="56" y="${wide ? 32 : 21}" width="16" height="2.4" fill="url(#gold)"/>${glint(60, 4, 2, 20, 0.35)}
<rect x="${l}" y="74" width="${r - l}" height="36" fill="${paper}"/><rect x="${l}" y="76" width="${r - l}" height="1" fill="${tint(46)}"/>${name(label, 88, 5.4)}${rule(92, 22)}${name(year, 101, year.length > 6 ? 3.6 : 5.4, tint(36))}${glint(l + 3, 62, 2.6, 58, 0.3)}`
}
