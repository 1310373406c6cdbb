// @vitest-environment node
import type { Node } from 'estree'
import postcss from 'postcss'
import { parseAst } from 'vite'
import { expect, it } from 'vitest'
import { styleFallbacks } from './fallbacks.js'
import { findInScript } from './script.js'
import { findInStyle } from './style.js'

// The rows that expect nothing guard against false alarms: a typeof test or an optional call
// counts as handled, at and toSorted are polyfilled, and v.union belongs to an imported namespace,
// not to Set.
it.each([
  ['fetch(url, { signal: AbortSignal.timeout(5) })', ['AbortSignal.timeout']],
  ['window.URL.canParse(url)', ['URL.canParse']],
  ['structuredClone(a); Object.groupBy(a, b); crypto.randomUUID()', ['structuredClone', 'Object.groupBy', 'crypto.randomUUID']],
  ['pen.roundRect(); dialog.showModal()', ['roundRect', 'showModal']],
  ['/(?<=a)b/.test(text)', ['a lookbehind in a regular expression']],
  ['if (typeof requestIdleCallback === "function") requestIdleCallback(run)', []],
  ['navigator.vibrate?.(10); list.at(-1); list.toSorted(); box.replaceChildren()', []],
  ['import * as v from "valibot"; v.union([])', []],
])('script: %s', (code, names) => {
  // Names must match in the order of the walk, which visits a node before its children.
  expect(findInScript(parseAst(code) as Node).map(({ name }) => name)).toEqual(names)
})

// An earlier 10vh covers for 10svh, but not beside rpx: that turns into var(), and browsers
// discard such a value too late to fall back.
it.each([
  ['a { color: color-mix(in srgb, red, blue) }', ['color-mix()']],
  ['a:has(img) { translate: 0 1px; width: 5cqw; overflow: clip }', [':has', 'translate', 'cqw', 'overflow: clip']],
  ['@container (width > 1px) { a { --height: 10svh } }', ['@container', 'svh']],
  ['a { height: 10vh; height: 10svh }', []],
  ['a { height: 10vh; height: calc(10svh - 2rpx) }', ['svh']],
  ['@supports (rotate: 0deg) { a { rotate: 9deg } }', []],
  ['a:focus-visible { top: 0 } a:active, a:focus-visible { top: 0 }', [':focus-visible']],
  ['a { height: 100dvh; inset: 0; aspect-ratio: 1; overflow-wrap: anywhere; align-self: end; backdrop-filter: blur(2px) }', []],
])('style: %s', (css, names) => {
  // The fallbacks run first, so 100dvh is already calc(100 * var(--dvh)) when the search sees it.
  expect(findInStyle(postcss(styleFallbacks).process(css).sync().root).map(({ name }) => name)).toEqual(names)
})
