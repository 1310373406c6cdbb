import { expect, it } from 'vitest'
import { checkStyles } from './design-tokens.js'

const messages = (css: string, attributes = 'scoped') => checkStyles(`<style ${attributes}>\na:hover {\n  ${css}\n}\n</style>`).map(({ message }) => message)

it.each([
  ['font-size: 26rpx;', '--font-'],
  ['font: 600 14px/1 serif', '--font-'],
  ['border-top-left-radius: 12px;', '--radius'],
  ['border: 1px solid #EEE;', 'grey'],
  ['-webkit-line-clamp: 2;', 'clamp-2'],
  ['color: var(--mutted); /* a comment does not excuse this */', '--mutted is not a token'],
])('rejects %s', (css, advice) => {
  // The list must hold exactly one message: a second problem fails the case too.
  expect(messages(css)).toEqual([expect.stringContaining(advice)])
})

// Units such as em and % are not lengths here, and #ff6a55 is no grey: its channels lie 170 apart,
// above the limit of 12.
it.each([
  'font-size: var(--font-sm); color: var(--accent-tint);',
  'font-size: 0.7em; border-radius: 50%; color: #fff; background: #ff6a55;',
  'font-size: 120rpx; /* the prize */',
  '--size: 8rpx; width: var(--size); height: var(--set-by-parent, 8rpx);',
])('accepts %s', (css) => {
  expect(messages(css)).toEqual([])
})

it('leaves sizes and colours in a block of art alone', () => {
  expect(messages('font-size: 120rpx; color: #ccc;', 'scoped art')).toEqual([])
})
