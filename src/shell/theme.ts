/*
 * Turns the merchant's theme number into colours and writes them on an element as CSS custom
 * properties. `store.themeColor` feeds a computed palette that the effect in `paintTheme` reads,
 * so a number that arrives after start-up repaints by itself. `paletteOf` also serves callers
 * whose number is not in the store yet, as when the default tab bar is rebuilt.
 */
import { computed, watchEffect } from 'vue'
import { store } from './store'

/** The colours of one of the merchant's five themes. */
interface ThemePalette {
  accentLight: string
  accentDeep: string
  accentGradient: string
  buttonColor: string
  strongColor: string
  strongGradient: string
}

const palette = (accentLight: string, accentDeep: string, buttonColor: string, strongColor: string, strongEnd: string): ThemePalette => ({
  accentLight,
  accentDeep,
  buttonColor,
  strongColor,
  accentGradient: `linear-gradient(to right,${accentDeep},${accentLight})`,
  strongGradient: `linear-gradient(to right,${strongColor},${strongEnd})`,
})

const palettes = [
  palette('#ffa189', '#fd3d38', '#FF4D4F', '#FF2D3B', '#FA673C'),
  palette('#fecf1c', '#f8a51d', '#FF711D', '#FF8E00', '#FCBF3A'),
  palette('#fd72a2', '#fb475c', '#FF2E8C', '#F94789', '#FF8A8A'),
  palette('#ebc187', '#e2aa62', '#D9B071', '#D8AC69', '#FFDDA9'),
  palette('#87d7f5', '#3a8fee', '#5B8FF9', '#2691FF', '#5ECDF3'),
]

/**
 * The store starts at 0, which becomes 1 here, so `paletteOf` finds an entry whatever number the
 * server sends.
 */
export const themeNumber = (color: number) => [1, 2, 3, 4, 5].includes(color) ? color : 1
export const paletteOf = (color: number) => palettes[themeNumber(color) - 1]

const theme = computed(() => paletteOf(store.themeColor))

/**
 * Needs `#` and six digits: `#FF2D3B` gives 255, 45 and 59, which `tint` with a share of 0.1 turns
 * into `rgb(255, 234, 235)`.
 */
const channels = (hex: string) => [1, 3, 5].map(at => Number.parseInt(hex.slice(at, at + 2), 16))

/** An opaque mix of a colour with white. Computed here because older web views lack CSS `color-mix()`. */
const tint = (hex: string, share: number) => `rgb(${channels(hex).map(value => Math.round(255 - (255 - value) * share)).join(', ')})`

/** Keeps the accent tokens (listed in `styles/tokens.css`) in step with the merchant's theme. */
export function paintTheme(element: HTMLElement) {
  watchEffect(() => {
    const { accentLight, accentDeep, accentGradient, buttonColor, strongColor, strongGradient } = theme.value
    // `--accent` takes the strong colour, not an accent one, and the wash, tint, line and shadow
    // are derived from the same colour.
    const tokens = {
      '--accent': strongColor,
      '--accent-light': accentLight,
      '--accent-deep': accentDeep,
      '--accent-gradient': accentGradient,
      '--strong-gradient': strongGradient,
      '--button': buttonColor,
      '--accent-wash': tint(strongColor, 0.05),
      '--accent-tint': tint(strongColor, 0.1),
      '--accent-line': tint(strongColor, 0.35),
      '--accent-shadow': `rgba(${channels(strongColor).join(', ')}, 0.24)`,
    }
    for (const [name, value] of Object.entries(tokens)) element.style.setProperty(name, value)
  })
}
