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
 * With its first control Vant would style the whole document, and move what is on screen already: base.css does that from the start.
 * Its variables are reckoned where the merchant's theme stands, not above it, or its controls would keep their own colours.
 */
const insideTheApp = {
  postcssPlugin: 'inside-the-app',
  Rule(rule) {
    if (rule.parent.type !== 'root' || !/[\\/]vant[\\/]/.test(rule.source.input.file)) return
    if (/^[a-z]/.test(rule.selector)) rule.remove()
    else if (rule.selector.startsWith(':root')) rule.selector = ':where(.phone)'
  },
}

export default { plugins: [rpx, vantIcons, insideTheApp, styleFallbacks, checkStyles] }
