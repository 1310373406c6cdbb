/*
 * Provokes three kinds of fault on a mounted page and checks that each leaves its message in
 * `errors`.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, resolveComponent } from 'vue'
import { errors } from './console'
import { openComponent } from './mount'

function fail(): never {
  throw new Error('broken')
}

it.each([
  ['a handler that throws', () => h('button', { onClick: fail }, '确定'), /broken/],
  ['an async handler that rejects', () => h('button', { onClick: async () => fail() }, '确定'), /broken/],
  ['a Vue warning', () => h('button', ['确定', h(resolveComponent('Missing'))]), /Failed to resolve component/],
])('records %s', async (_, render, message) => {
  const { page } = await openComponent(defineComponent(() => render))
  await page.tap('确定')
  // Emptying the list while reading it keeps the check that runs after the test from failing.
  expect(errors.splice(0).join()).toMatch(message)
})
