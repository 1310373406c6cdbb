import { createRequire } from 'node:module'

const tabler = createRequire(import.meta.url)('@iconify-json/tabler/icons.json')

/**
 * The glyphs that Vant's controls draw by themselves, and the Tabler icon for each. Any other name draws nothing.
 * @type {Record<string, string>}
 */
const GLYPHS = {
  'arrow': 'chevron-right',
  'arrow-left': 'chevron-left',
  'arrow-up': 'chevron-up',
  'arrow-down': 'chevron-down',
  'arrow-double-left': 'chevrons-left',
  'arrow-double-right': 'chevrons-right',
  'checked': 'circle-check-filled',
  'clear': 'circle-x-filled',
  'cross': 'x',
  'minus': 'minus',
  'photo': 'photo',
  'photo-fail': 'photo-off',
  'search': 'search',
  'success': 'check',
  'volume-o': 'volume',
}

/** @param {string} icon */
function dataUrl(icon) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${tabler.icons[icon].body}</svg>`
  return `url("data:image/svg+xml,${svg.replaceAll('"', '\'').replace(/[<>#]/g, encodeURIComponent)}")`
}

/**
 * Replaces Vant's icon font (27 KB) with SVG masks in the text's colour.
 * @type {import('postcss').Plugin}
 */
export const vantIcons = {
  postcssPlugin: 'vant-icons',
  Once(root, { parse }) {
    if (!/[\\/]vant[\\/]/.test(root.source?.input.file ?? '')) return
    root.walkAtRules('font-face', rule => void rule.remove())
    root.walkRules(/^\.van-icon(?:-[\w-]+)?:before$/, (rule) => {
      const name = rule.selector.slice('.van-icon-'.length, -':before'.length)
      rule.removeAll()
      // Vite warns of declarations that have no source file.
      const declare = (/** @type {string} */ css) => rule.append(parse(css, { from: root.source?.input.file }))
      if (!name) declare('display: inline-block; width: 1em; height: 1em; vertical-align: -0.14em; background: currentcolor; -webkit-mask: var(--glyph); mask: var(--glyph)')
      else if (name in GLYPHS) declare(`content: ''; --glyph: ${dataUrl(GLYPHS[name])}`)
      else rule.remove()
    })
  },
}
