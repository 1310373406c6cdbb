/*
 * Treats a second `openStorage` as a restart, since that call empties memory and reads the disk
 * again. The type test relies on the type checker, where an expected error that does not occur is
 * itself an error.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { openStorage, storage } from './storage'

afterEach(() => vi.restoreAllMocks())

it('keeps values with their types over a restart, except memory-only ones; take() removes', async () => {
  localStorage.clear()
  await openStorage()
  storage.set('pid', '3')
  storage.set('share_goods_id', 3)
  storage.set('switchVal', false)
  storage.set('token', 't')
  storage.set('token', undefined)
  storage.setInMemory('appleId', 'a')
  expect(storage.get('appleId')).toBe('a')
  await openStorage()
  expect((['pid', 'share_goods_id', 'switchVal', 'token', 'appleId'] as const).map(storage.get)).toEqual(['3', 3, false, undefined, undefined])
  expect([storage.take('pid'), storage.get('pid')]).toEqual(['3', undefined])
})

it('makes a misspelt key, a wrong value and persisting personal data type errors', () => {
  // @ts-expect-error unknown key
  storage.get('tokn')
  // @ts-expect-error wrong value
  storage.set('token', 1)
  // @ts-expect-error memory only
  storage.set('appleId', 'a')
})

it('works when localStorage is full, forbidden or corrupt', async () => {
  localStorage.clear()
  // The text breaks off after the key, so `JSON.parse` throws and `get` answers `undefined`.
  localStorage.setItem('userInfo', '{"a":')
  await openStorage()
  expect(storage.get('userInfo')).toBeUndefined()

  const forbid = () => { throw new DOMException('forbidden') }
  // Opening gets as far as the throwing `getItem`, and `openStorage` swallows that. `set` and
  // `remove` change memory before they try the disk, so both still work.
  vi.stubGlobal('localStorage', { setItem: forbid, removeItem: forbid, getItem: forbid, get length() { return forbid() } })
  await openStorage()
  storage.set('token', 't')
  expect(storage.get('token')).toBe('t')
  storage.remove('token')
  expect(storage.get('token')).toBeUndefined()
  vi.unstubAllGlobals()
})
