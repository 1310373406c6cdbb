/*
 * Checks which build settings findWrongSetting accepts and which path pathOf derives from a web
 * address. The rows change a valid set of settings and give part of the expected message, or
 * undefined where nothing is wrong.
 */
import { expect, it } from 'vitest'
import { findWrongSetting, pathOf } from './settings'

const good = { VITE_EDITION: 'qiyun', VITE_API_HOST: 'https://api.example.com', VITE_WEB_URL: 'https://shop.example.com/h5/' }

// The toString row names a property that every object inherits, so it passes only if the edition
// is looked up among the file's own keys.
it.each([
  ['web', {}, undefined],
  ['web', { VITE_API_HOST: '', VITE_WEB_URL: '' }, undefined],
  ['web', { VITE_API_HOST: 'http://192.168.1.5:8080' }, undefined],
  ['web', { VITE_API_HOST: 'api.example.com' }, 'VITE_API_HOST is "api.example.com"'],
  ['web', { VITE_API_HOST: 'https://' }, 'VITE_API_HOST'],
  ['web', { VITE_API_HOST: 'https://api.example.com:99999' }, 'VITE_API_HOST'],
  ['web', { VITE_API_HOST: 'https://api,example' }, 'VITE_API_HOST'],
  ['web', { VITE_WEB_URL: 'shop' }, 'VITE_WEB_URL is "shop"'],
  ['web', { VITE_WEB_URL: 'https://shop.example.com/#/' }, 'VITE_WEB_URL'],
  ['web', { VITE_PAY_URL: 'pay.example.com' }, 'VITE_PAY_URL'],
  ['web', { VITE_EDITION: 'toString' }, 'qiyun, fenghe, songbai, lqsc'],
  ['phone', {}, undefined],
  ['phone', { VITE_API_HOST: '' }, 'no demo shop'],
  ['phone', { VITE_API_HOST: 'http://api.example.com' }, 'https://api.example.com'],
  ['phone', { VITE_WEB_URL: '' }, 'Set VITE_WEB_URL'],
])('%s build with %o', (platform, changed, problem) => {
  // The row's values are spread last, so an empty string replaces the good value.
  const found = findWrongSetting({ ...good, ...changed }, platform === 'phone')
  if (problem) expect(found).toContain(problem)
  else expect(found).toBeUndefined()
})

it.each([[undefined, '/'], ['https://shop.example.com', '/'], ['https://shop.example.com:8443/h5', '/h5/']])('serves the web build of %s from %s', (webUrl, path) => {
  expect(pathOf(webUrl)).toBe(path)
})
