import { children, compatData, isMissing } from './data.js'

/** @typedef {import('estree').Node} Node */

/** src/polyfills.ts provides these. */
const POLYFILLED = new Set(['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with', 'Object.hasOwn'])

/** Global objects, and the interfaces that describe them. @type {Record<string, string>} */
const INSTANCES = { document: 'Document', navigator: 'Navigator', crypto: 'Crypto', history: 'History', performance: 'Performance', screen: 'Screen' }

/** Types are unknown here, so a method of these is recognised by its name, if no older interface has one of the same name. */
const COMMON_TYPES = /^(?:Array|String|Promise|Map|Set|Node|Element|HTML\w*Element|Blob|Headers|Request|Response|URLSearchParams|AbortSignal|CanvasRenderingContext2D)$/

/** @type {Set<string> | undefined} */
let missingMethods
function findMissingMethods() {
  const { api, javascript } = compatData()
  const members = [...children(api), ...children(javascript.builtins)].flatMap(([type, feature]) => children(feature).map(([name, member]) => ({ type, name, missing: isMissing(member) })))
  const present = new Set(members.filter(({ missing }) => !missing).map(({ name }) => name))
  return new Set(members.filter(({ type, name }) => COMMON_TYPES.test(type) && !present.has(name)).map(({ name }) => name))
}

/** "URL.canParse" for `window.URL.canParse`; "?.at" for `list().at`. @type {(node: Node) => string} */
function nameOf(node) {
  if (node.type === 'Identifier') return node.name
  if (node.type !== 'MemberExpression' || node.computed) return '?'
  return `${nameOf(node.object)}.${nameOf(node.property)}`.replace(/^(?:window|globalThis|self)\./, '')
}

/** @param {string} name A global, or a member of one. */
function isMissingGlobal(name) {
  const { api, javascript: { builtins } } = compatData()
  const [owner, member, ...rest] = name.split('.')
  if (rest.length || POLYFILLED.has(name)) return false
  if (!member) return isMissing(builtins[owner] ?? api[owner] ?? api.Window[owner])
  return isMissing(builtins[owner]?.[member] ?? api[owner]?.[`${member}_static`] ?? api[INSTANCES[owner]]?.[member])
}

/** @type {(node: Node, visit: (node: Node) => void) => void} */
function walk(node, visit) {
  visit(node)
  for (const [key, value] of Object.entries(node)) {
    if (['parent', 'tokens', 'comments', 'references', 'variables'].includes(key)) continue
    for (const child of [value].flat()) {
      if (typeof child?.type === 'string') walk(child, visit)
    }
  }
}

/** The variables that a declaration or a parameter introduces. @type {(pattern: Node | null | undefined) => string[]} */
function boundNames(pattern) {
  switch (pattern?.type) {
    case 'Identifier': return [pattern.name]
    case 'ObjectPattern': return pattern.properties.flatMap(property => boundNames(property.type === 'Property' ? property.value : property))
    case 'ArrayPattern': return pattern.elements.flatMap(boundNames)
    case 'AssignmentPattern': return boundNames(pattern.left)
    case 'RestElement': return boundNames(pattern.argument)
    default: return []
  }
}

/** The expressions that a node tests for existence. @type {(node: Node) => Node[]} */
function testedBy(node) {
  switch (node.type) {
    case 'UnaryExpression': return [node.argument]
    case 'LogicalExpression': return [node.left, node.right]
    case 'IfStatement': case 'ConditionalExpression': return [node.test]
    case 'BinaryExpression': return node.operator === 'in' ? [node.left] : []
    case 'CallExpression': return node.optional ? [node.callee] : []
    case 'MemberExpression': return node.optional ? [node.object] : []
    default: return []
  }
}

/**
 * Where a file uses a built-in that the minimum versions lack. One that the file declares or tests for anywhere is taken as handled.
 * @param {Node} program
 * @returns {{ node: Node, name: string }[]} The uses, each with the name of what is missing.
 */
export function findInScript(program) {
  const methods = missingMethods ??= findMissingMethods()
  /** @type {{ node: Node, name: string }[]} */
  const found = []
  const declared = new Set()
  const tested = new Set()
  const namespaces = new Set()
  const lastPart = (/** @type {string} */ name) => name.slice(name.lastIndexOf('.') + 1)

  walk(program, (node) => {
    const { id, local, params = [] } = /** @type {{ id?: Node, local?: Node, params?: Node[] }} */ (node)
    for (const name of [id, local, ...params].flatMap(boundNames)) declared.add(name)
    if (node.type === 'ImportNamespaceSpecifier') namespaces.add(node.local.name)
    for (const part of testedBy(node)) tested.add(part.type === 'Literal' ? part.value : lastPart(nameOf(part.type === 'ChainExpression' ? part.expression : part)))

    const isCall = node.type === 'CallExpression' || node.type === 'NewExpression'
    const used = isCall ? node.callee : node.type === 'MemberExpression' ? node.object : undefined
    const name = used ? nameOf(used) : ''
    const method = isCall && used?.type === 'MemberExpression' && !namespaces.has(nameOf(used.object)) ? lastPart(name) : ''
    if (isMissingGlobal(name)) found.push({ node, name })
    else if (methods.has(method) && !POLYFILLED.has(method)) found.push({ node, name: method })

    // No compiler can rewrite these, and iOS throws on them before 16.4.
    const pattern = node.type === 'Literal' && ('regex' in node ? node.regex.pattern : node.value)
    if (typeof pattern === 'string' && /\(\?<[=!]/.test(pattern)) found.push({ node, name: 'a lookbehind in a regular expression' })
  })
  return found.filter(({ name }) => !declared.has(name.split('.')[0]) && !tested.has(lastPart(name)))
}
