import { MINIMUM_TEXT } from './data.js'
import { findInScript } from './script.js'
import { findInStyle } from './style.js'

/** What packages use although the minimum versions lack it, and why that does no harm. @type {Record<string, string[]>} */
const HARMLESS = {
  // Only the plugin's fallback for browsers uses it, which have no in-app browser here.
  '@capgo/inappbrowser': ['BroadcastChannel'],
}

/** @param {string} file */
const packageOf = file => file.match(/.*node_modules[\\/]((?:@[^\\/]+[\\/])?[^\\/]+)/)?.[1].replace('\\', '/')
/** @type {(file: string, name: string) => boolean} */
const isHarmless = (file, name) => Boolean(HARMLESS[packageOf(file) ?? '']?.includes(name))

/** Fails on CSS that needs a newer web view, ours and that of packages. @type {import('postcss').Plugin} */
export const checkStyles = {
  postcssPlugin: 'browser-support',
  OnceExit(root) {
    const [first] = findInStyle(root).filter(({ name }) => !isHarmless(root.source?.input.file ?? '', name))
    if (first) throw first.node.error(`${first.name} is missing in ${MINIMUM_TEXT}.`)
  },
}

/** Fails the build where the bundled part of a package needs a newer web view. The linter checks our own code. @type {import('vite').Plugin} */
export const checkPackages = {
  name: 'browser-support',
  generateBundle(_, bundle) {
    const modules = Object.values(bundle).flatMap(file => file.type === 'chunk' ? Object.entries(file.modules) : [])
    const problems = modules.flatMap(([file, { code }]) => packageOf(file) && code
      ? findInScript(/** @type {import('estree').Node} */ (this.parse(code))).filter(({ name }) => !isHarmless(file, name)).map(({ name }) => `${name} in ${file}`)
      : [])
    if (problems.length) this.error(`Missing in ${MINIMUM_TEXT}:\n  ${[...new Set(problems)].join('\n  ')}\nAdd a polyfill, or list it in scripts/browser-support/build-plugins.js if it does no harm.`)
  },
}
