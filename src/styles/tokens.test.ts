/*
 * Reads the colour tokens as text from the stylesheet and checks that the text colours stand out
 * enough from the backgrounds they are paired with.
 */
import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'

const css = readFileSync('src/styles/tokens.css', 'utf8')

/** Relative luminance of a colour token, as WCAG defines it. */
function luminance(token: string) {
  const hex = css.match(new RegExp(`--${token}: #(\\w+);`))![1]
  // Three digits are doubled first: `fa0` becomes `ffaa00`, so red is 255 / 255 = 1.
  const [red, green, blue] = (hex.length === 3 ? hex.replace(/./g, '$&$&') : hex).match(/../g)!.map((digits) => {
    const value = Number.parseInt(digits, 16) / 255
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

const surfaces = ['surface', 'background', 'surface-muted']

it.each([
  ...['text', 'muted-strong', 'muted'].map(text => [text, surfaces] as const),
  ...['success', 'warning', 'danger'].map(text => [text, [...surfaces, `${text}-tint`]] as const),
])('--%s has a contrast of 4.5:1 on %j', (text, backgrounds) => {
  // The background is the dividend, so text lighter than its background fails as well.
  for (const background of backgrounds) expect((luminance(background) + 0.05) / (luminance(text) + 0.05), background).toBeGreaterThanOrEqual(4.5)
})
