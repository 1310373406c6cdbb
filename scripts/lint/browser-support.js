/*
 * Reports what the minimum browser versions lack, in three passes over one file. The parsed script
 * goes to findInScript, the text before the first style block is searched by pattern, and each
 * style block goes through PostCSS to findInStyle. The last two work with offsets into the whole
 * text, which ESLint turns into locations.
 */
import postcss from 'postcss'
import { MINIMUM_TEXT } from '../browser-support/data.js'
import { styleFallbacks } from '../browser-support/fallbacks.js'
import { findInScript } from '../browser-support/script.js'
import { findInStyle } from '../browser-support/style.js'

/** Scripts, templates and style blocks use nothing that the minimum versions lack. @type {import('eslint').Rule.RuleModule} */
export const browserSupport = {
  meta: { type: 'problem' },
  create: context => ({
    Program(program) {
      const { sourceCode } = context
      for (const { node, name } of findInScript(program))
        context.report({ node, message: `${name} is missing in ${MINIMUM_TEXT}. Test for it first, or add it to src/polyfills.ts.` })

      // Inline styles don't pass through the build's fallbacks.
      for (const { 0: name, index } of sourceCode.text.replace(/^<style.*/ms, '').matchAll(/\b\d+(?:[dsl]v[hw]|cq[whib])\b|color-mix\(in\b/g))
        context.report({ loc: sourceCode.getLocFromIndex(index), message: `${name} is missing in ${MINIMUM_TEXT}. For 1dvh there is var(--dvh).` })

      for (const style of sourceCode.text.matchAll(/^(<style[^>]*>)(.*?)^<\/style>/gms)) {
        // The build's fallbacks run first, so that whatever they cover is not reported.
        for (const { node, name } of findInStyle(postcss(styleFallbacks).process(style[2]).sync().root)) {
          // A block at 100 with the tag <style> and a node at 5 give 100 + 7 + 5 = 112.
          const loc = sourceCode.getLocFromIndex(style.index + style[1].length + (node.source?.start?.offset ?? 0))
          context.report({ loc, message: `${name} is missing in ${MINIMUM_TEXT}. Do without it, or give it a fallback or an @supports rule.` })
        }
      }
    },
  }),
}
