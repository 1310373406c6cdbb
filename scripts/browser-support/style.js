import { compatData, isMissing } from './data.js'

/** An old web view ignores these, and the page still works and looks right. */
const OPTIONAL = /^(?:accent-color|contain(?:-.+)?|content-visibility|cursor|overflow-anchor|overscroll-behavior.*|resize|scroll-behavior|scrollbar-.+|text-wrap|transition-behavior|user-select|@property)$/

/** MDN files these units under the name of their group. @type {[RegExp, string][]} */
const UNIT_GROUPS = [[/^dv/, 'viewport_percentage_units_dynamic'], [/^sv/, 'viewport_percentage_units_small'], [/^lv/, 'viewport_percentage_units_large'], [/^cq/, 'container_query_length_units']]

/** The build adds vendor prefixes. @param {import('./data.js').Feature | undefined} feature */
const lacks = feature => isMissing(feature, { prefixed: true })
/** @type {(text: string, pattern: RegExp) => string[]} */
const matches = (text, pattern) => [...text.replace(/url\([^)]*\)|"[^"]*"|'[^']*'/g, '').matchAll(pattern)].map(match => match[1])

/** @param {import('postcss').Declaration} declaration */
function missingIn({ prop, value }) {
  const { properties, types } = compatData().css
  if (OPTIONAL.test(prop) || /^-[a-z]/.test(prop)) return []
  if (lacks(properties[prop])) return [prop]
  return [
    ...matches(value, /(?:^|\s)([a-z-]+)(?=$|[\s,])/g).filter(word => lacks(properties[prop]?.[word])).map(word => `${prop}: ${word}`),
    ...matches(value, /([a-z-]+)\(/g).filter(name => lacks(types[name] ?? types.color[name] ?? types.image[name] ?? types['basic-shape'][name])).map(name => `${name}()`),
    ...matches(value, /(?:^|[\s(,*/])-?[\d.]+([a-z]+)/g).filter(unit => lacks(types.length[UNIT_GROUPS.find(([start]) => start.test(unit))?.[1] ?? unit])),
    ...matches(value, /(\w+\(from) /g).map(start => `${start} …)`),
  ]
}

/**
 * An earlier declaration of the same property stays in force where the browser can't read this one.
 * Not so with variables (rpx is one): their values are read only once the earlier declaration has lost.
 * @param {import('postcss').Declaration} declaration
 */
function hasFallback(declaration) {
  const previous = declaration.prev()
  return previous?.type === 'decl' && previous.prop === declaration.prop && !declaration.variable && !/var\(|\drpx/.test(declaration.value)
}

/** @param {import('postcss').AnyNode | undefined} node @returns {boolean} Whether an @supports rule holds it. */
function isInsideSupports(node) {
  return node !== undefined && ((node.type === 'atrule' && node.name === 'supports') || isInsideSupports(/** @type {import('postcss').AnyNode} */ (node.parent)))
}

/**
 * Where a style sheet uses, without a fallback, what the minimum versions lack. The build rewrites nesting and media ranges.
 * @param {import('postcss').Root | import('postcss').Document} root
 */
export function findInStyle(root) {
  const { selectors, 'at-rules': atRules } = compatData().css
  /** @type {{ node: import('postcss').ChildNode, name: string }[]} */
  const found = []
  root.walk((node) => {
    if (isInsideSupports(node)) return
    /** @type {string[]} */
    let names = []
    if (node.type === 'decl' && !hasFallback(node)) names = missingIn(node)
    // A browser drops a rule with an unknown selector. One that only draws a focus ring may go.
    if (node.type === 'rule' && !node.selectors.every(selector => selector.includes(':focus-visible')))
      names = matches(node.selector, /:([a-z][a-z-]*)/g).filter(name => lacks(selectors[name])).map(name => `:${name}`)
    if (node.type === 'atrule' && lacks(atRules[node.name])) names = [`@${node.name}`]
    found.push(...names.filter(name => !OPTIONAL.test(name)).map(name => ({ node, name })))
  })
  return found
}
