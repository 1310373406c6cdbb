// Not in `common`: the coupon block would load that whole chunk with the home page.

/** True for a hex or rgb() colour that needs light text. Any other notation counts as light. */
export function isDark(color: string): boolean {
  const hex = color.match(/^#([\da-f]{3}|[\da-f]{6})$/i)?.[1]
  const [red, green, blue, alpha = 1] = hex
    ? (hex.length === 3 ? hex.replace(/./g, '$&$&') : hex).match(/../g)!.map(digits => Number.parseInt(digits, 16))
    : (color.startsWith('rgb') && color.match(/[\d.]+/g)?.map(Number)) || [255, 255, 255]
  return alpha > 0.5 && red * 0.299 + green * 0.587 + blue * 0.114 < 150
}
