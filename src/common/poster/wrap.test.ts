import { expect, it } from 'vitest'
import { wrapText } from './wrap'

it.each([
  ['资生堂红妍精华', 4, 3, ['资生堂红', '妍精华']],
  ['雅诗兰黛小棕瓶精华液', 4, 2, ['雅诗兰黛', '小棕瓶…']],
  ['刚好两行', 2, 2, ['刚好', '两行']],
  // Words and numbers are not split, and no line starts with punctuation.
  ['倩碧 50ml 黄油', 5, 3, ['倩碧', '50ml', '黄油']],
  ['真好，再买', 2, 3, ['真', '好，', '再买']],
  ['Supercalifragilistic', 8, 3, ['Supercal', 'ifragili', 'stic']],
  ['', 8, 3, []],
])('wraps "%s" at width %i into at most %i lines', (text, width, lines, expected) => {
  expect(wrapText(text, part => part.length, width, lines)).toEqual(expected)
})
