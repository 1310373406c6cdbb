import { dirname, relative, resolve, sep } from 'node:path'

const src = resolve(import.meta.dirname, '../../src')

/** @typedef {{ shared: string[], features: string[] }} Layers Folders of src/, each list from the lowest up. */

/** @param {string} file */
const pathInSrc = file => relative(src, file).split(sep)

/** @param {string[]} path */
const isApi = path => /^api(?:\.ts)?$/.test(path.at(-1) ?? '')

/**
 * Why `file` may not import `specifier`, if it may not.
 * @type {(file: string, specifier: string, layers: Layers) => string | undefined}
 */
export function checkImport(file, specifier, { shared, features }) {
  const [from, ...ownPath] = pathInSrc(file)
  // The files at the top of src/ put the app together.
  if (!ownPath.length) return
  const order = [...shared, ...features]
  if (!order.includes(from)) return `src/${from} is no layer: add it to the features in eslint.config.js.`
  if (specifier.startsWith('#demo/')) return 'The app must not import the demo shop.'
  if (!/^(?:@\/|\.)/.test(specifier)) return

  const target = specifier.startsWith('@/') ? resolve(src, specifier.slice(2)) : resolve(dirname(file), specifier)
  const [to, ...path] = pathInSrc(target)
  if (to === from || ['..', 'routes', 'styles'].includes(to)) return
  if (!order.includes(to)) return `${from} must not import ${specifier}.`
  const isBelow = order.indexOf(to) < order.indexOf(from)
  if (shared.includes(from) || shared.includes(to)) return isBelow ? undefined : `${from} must not import ${to}: the layers are ${shared.join(' < ')} < features.`

  if (isApi(path)) return
  if (isApi(ownPath)) return 'Every feature may import an api.ts, so it must take nothing from other features but their api.ts.'
  if (path.at(-1)?.endsWith('Page.vue')) return 'Open another feature\'s page by its route.'
  if (path.length > 1) return `Subfolders of ${to} are private: move what others need to the top of src/${to}.`
  if (!isBelow) return `${from} is listed below ${to} in eslint.config.js. Reorder the features there; if that fails too, they would import each other: move the shared part to common.`
}

/** @type {import('eslint').Rule.RuleModule} */
export const layers = {
  meta: { type: 'problem', schema: [{ type: 'object' }] },
  create: context => ({
    /** @param {import('estree').ImportDeclaration} node */
    'ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration': ({ source }) => {
      const message = typeof source?.value === 'string' && checkImport(context.filename, source.value, context.options[0])
      if (message) context.report({ node: source, message })
    },
  }),
}
