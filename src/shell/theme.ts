import { computed, watchEffect } from 'vue'
import { store } from './store'

/** What the merchant's theme, 1 to 5, colours. */
export interface ThemePalette {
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

export const themeNumber = (color: unknown) => [1, 2, 3, 4, 5].find(n => n === Number(color)) ?? 1
export const paletteOf = (color: unknown) => palettes[themeNumber(color) - 1]

/** The running theme, for the few places that draw without CSS (a canvas, a chart). Styles use the variables below. */
export const theme = computed(() => paletteOf(store.themeColor))

/** --accent and its sisters follow the merchant's theme; Vant's controls take theirs from them. */
export function paintTheme(element: HTMLElement) {
  watchEffect(() => {
    const { accentLight, accentDeep, accentGradient, buttonColor, strongColor, strongGradient } = theme.value
    const values = { 'accent': strongColor, 'accent-light': accentLight, 'accent-deep': accentDeep, 'accent-gradient': accentGradient, 'button': buttonColor, 'strong-gradient': strongGradient }
    for (const [name, value] of Object.entries(values)) element.style.setProperty(`--${name}`, value)
  })
}
