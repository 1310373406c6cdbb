/** Rewrites the newer CSS that has an exact older form, so that components can use it. @type {import('postcss').Plugin} */
export const styleFallbacks = {
  postcssPlugin: 'style-fallbacks',
  Once: root => void root.walkDecls((declaration) => {
    const { prop, value } = declaration
    // base.css sets the variable to 1dvh or 1vh.
    if (prop !== '--dvh') declaration.value = value.replace(/(-?[\d.]+)dvh\b/g, 'calc($1 * var(--dvh))')
    // Old flex layout doesn't know the short words; grid layout takes the long ones for them.
    if (/^(?:align|justify|place)-/.test(prop)) declaration.value = value.replace(/(?<![\w-])(start|end)\b/g, 'flex-$1')
    if (prop === 'overflow-wrap' && value === 'anywhere') declaration.assign({ prop: 'word-break', value: 'break-word' })
  }),
}
