/** White, or dark on a colour too pale for it. Reads `#abc`, `#aabbcc` and `rgb(…)`, the forms in which merchants' colours come. */
export function textOn(background: string): string {
  const hex = /^#(?:[\da-f]{3}){1,2}$/i.test(background) && background.slice(1).match(background.length < 7 ? /./g : /../g)
  const [red, green, blue] = hex ? hex.map(digits => Number.parseInt(digits.padStart(2, digits), 16)) : (background.match(/[\d.]+/g) ?? [0, 0, 0]).map(Number)
  return red * 0.3 + green * 0.59 + blue * 0.11 > 150 ? '#333333' : '#ffffff'
}
