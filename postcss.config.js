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

export default { plugins: [rpx, noIconFont] }
