/*
 * Checks how a rejected plugin call turns into a result, with the app made to believe that it runs
 * on a phone.
 */
import { expect, it, vi } from 'vitest'
import { locate } from './location'
import { refused, success } from './result'

const getCurrentPosition = vi.hoisted(() => vi.fn())
vi.mock('@capacitor/geolocation', () => ({ Geolocation: { getCurrentPosition } }))
vi.mock('../platform', async original => ({ ...await original<object>(), isPhone: () => true }))

const coords = { latitude: 31.2, longitude: 121.4 }

it.each([
  [{ code: 'OS-PLUG-GLOC-0015', message: 'Google Play Services error.' }, success(coords)],
  [{ code: 'OS-PLUG-GLOC-0003', message: 'Location permission request was denied.' }, refused],
])('asks the web view only where the plugin lacks Google\'s services: %o', async (error, result) => {
  getCurrentPosition.mockRejectedValue(error)
  // This position is on offer in both cases, so `refused` in the second one shows that the web
  // view was not asked.
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: (found: (position: object) => void) => found({ coords }) } })
  expect(await locate()).toEqual(result)
})
