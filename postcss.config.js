/** Sizes are written in rpx, 750 to the screen's width. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(-?(?:\d+(?:\.\d+)?|\.\d+))rpx\b/g, 'calc($1 * var(--rpx))')
  },
}

/** Vant brings an icon font of 27 KB; icons come from one SVG set instead. */
const noIconFont = {
  postcssPlugin: 'no-icon-font',
  AtRule: { 'font-face': rule => void (rule.toString().includes('vant-icon') && rule.remove()) },
}

/** With its first control Vant would style the whole document, and move what is on screen already. base.css does that from the start. */
const noReset = {
  postcssPlugin: 'no-reset',
  Rule(rule) {
    if (rule.parent.type === 'root' && /^[a-z]/.test(rule.selector) && /[\\/]vant[\\/]/.test(rule.source.input.file)) rule.remove()
  },
}

export default { plugins: [rpx, noIconFont, noReset] }
