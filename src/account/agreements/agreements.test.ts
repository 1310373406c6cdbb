/*
 * Checks that an agreement page names the edition given in `isFrom`: its company once, its short
 * name 23 times.
 */
import { expect, it } from 'vitest'
import { openApp } from '@/testing/open-app'

// `constructor` is a key every plain object inherits; it must still lead to the default edition.
it.each([
  ['privacy', '丰禾', '丰禾', '丰禾食品有限公司', 9],
  ['service', '晨星优品', '晨星优品', '晨星国际贸易有限公司', 0],
  ['plantform', 'constructor', '栖云', '栖云科技有限公司', 0],
])('%s for "%s" names %s', async (route, isFrom, name, company, important) => {
  const { page } = await openApp(`/pages_user/login_phone/${route}?isFrom=${encodeURIComponent(isFrom)}`)
  const text = page.text()
  expect(text.split(company)).toHaveLength(2)
  // A company name can contain the short name, so it is removed before counting. 23 mentions split
  // the text into 24 pieces.
  expect(text.replace(company, '').split(name)).toHaveLength(24)
  expect(text).not.toMatch(/[{}*]/)
  expect(text.includes('OAID')).toBe(route === 'privacy')
  expect(page.element().querySelectorAll('strong')).toHaveLength(important)
  // Named editions hide the back arrow and rely on the phone's back.
  expect(page.element().querySelectorAll('header button')).toHaveLength(name === '栖云' ? 1 : 0)
})
