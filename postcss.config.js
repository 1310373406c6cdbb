import { vantIcons } from './scripts/vant-icons.js'
import { checkStyles } from './scripts/browser-support/build-plugins.js'
import { styleFallbacks } from './scripts/browser-support/fallbacks.js'

/** Sizes are written in rpx, 750 to the screen's width. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(-?(?:\d+(?:\.\d+)?|\.\d+))rpx\b/g, 'calc($1 * var(--rpx))')
  },
}

/**
 * Drops Vant's global reset, which would shift the page when the first control loads; base.css has its own.
 * Moves Vant's variables from :root to the element that carries the merchant's theme, so that they follow it.
 */
const scopeVant = {
  postcssPlugin: 'scope-vant',
  Rule(rule) {
    if (rule.parent.type !== 'root' || !/[\\/]vant[\\/]/.test(rule.source.input.file)) return
    if (/^[a-z]/.test(rule.selector)) rule.remove()
    else if (rule.selector.startsWith(':root')) rule.selector = ':where(.phone)'
  },
}

export default { plugins: [rpx, vantIcons, scopeVant, styleFallbacks, checkStyles] }
