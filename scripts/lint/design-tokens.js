import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'

/** @param {string} source */
const variablesSetIn = source => [...source.matchAll(/(--[\w-]+)'?:/g)].map(match => match[1])
const tokens = ['styles/tokens.css', 'shell/theme.ts'].flatMap(file => variablesSetIn(readFileSync(resolve(import.meta.dirname, '../../src', file), 'utf8')))

/** @param {string} value */
const hasLength = value => /\d(?:r?px|rem)\b/.test(value)

/** @param {string} hex A colour of three or six digits. */
function isGrey(hex) {
  const digits = hex.length === 4 ? hex.replace(/\w/g, '$&$&') : hex
  const channels = [1, 3, 5].map(at => Number.parseInt(digits.slice(at, at + 2), 16))
  const isBlackOrWhite = /^#(?:0+|f+)$/i.test(hex)
  return !isBlackOrWhite && Math.max(...channels) - Math.min(...channels) <= 12
}

/**
 * What to write in place of this declaration, if there is a token or class for it.
 * @type {(property: string, value: string) => string | undefined}
 */
function replacement(property, value) {
  if (['font', 'font-size'].includes(property) && hasLength(value)) return 'a --font-… token'
  if (/^border.*radius$/.test(property) && hasLength(value)) return '--radius-sm, --radius, --radius-lg or --pill'
  if (property === '-webkit-line-clamp') return 'the class clamp-1, clamp-2 or clamp-3'
  if (value.match(/#(?:[\da-f]{3}){1,2}\b/gi)?.some(isGrey)) return 'a text, surface or line token for grey'
}

/**
 * Where the styles of a Vue file stray from the design tokens.
 * A comment after a declaration allows its raw value; `<style scoped art>` allows all of that block's.
 * @param {string} source
 */
export function checkStyles(source) {
  const known = new Set([...tokens, ...variablesSetIn(source)])
  const problems = []
  for (const block of source.matchAll(/^(<style[^>]*>)([\s\S]*?)<\/style>/gm)) {
    const [, tag, css] = block
    for (const declaration of css.matchAll(/(?<![\w-])([\w-]+):([^;{}]+)[;}]( *\/\*)?/g)) {
      const [, property, value, comment] = declaration
      const index = block.index + tag.length + declaration.index
      const better = !comment && !/\sart\b/.test(tag) && replacement(property, value)
      if (better) problems.push({ index, message: `Use ${better} (src/styles), or add a comment on this line that says why not.` })
      // A variable with a fallback is an option that a parent may set.
      for (const [, name] of value.matchAll(/var\((--[\w-]+)\)/g)) {
        if (!known.has(name) && !name.startsWith('--van-')) problems.push({ index, message: `${name} is not a token and is not set in this file.` })
      }
    }
  }
  return problems
}

/** @type {import('eslint').Rule.RuleModule} */
export const designTokens = {
  create: ({ sourceCode, report }) => ({
    Program() {
      for (const { index, message } of checkStyles(sourceCode.text)) report({ loc: sourceCode.getLocFromIndex(index), message })
    },
  }),
}
