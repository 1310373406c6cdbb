import { afterEach, expect, it, vi } from 'vitest'
import { openStorage, storage } from './storage'

afterEach(() => vi.restoreAllMocks())

it('keeps types, also over a restart, and forgets a hand-over once it was taken', async () => {
  localStorage.clear()
  await openStorage()
  const records = { text: '3', number: 3, flag: false, record: { a: [1, null] }, empty: '' }
  for (const [key, value] of Object.entries(records)) storage.set(key, value)
  storage.set('gone', undefined)
  await openStorage()
  expect(Object.fromEntries(Object.keys(records).map(key => [key, storage.get(key)]))).toEqual(records)
  expect([storage.take('text'), storage.get('text'), storage.get('gone')]).toEqual(['3', undefined, undefined])
})

it('lets the app live without a store that is full, forbidden or spoilt', async () => {
  localStorage.clear()
  localStorage.setItem('spoilt', '{"a":')
  await openStorage()
  expect(storage.get('spoilt')).toBeUndefined()

  const forbid = () => { throw new DOMException('forbidden') }
  vi.stubGlobal('localStorage', { setItem: forbid, removeItem: forbid, getItem: forbid, get length() { return forbid() } })
  await openStorage()
  storage.set('token', 't')
  expect(storage.get('token')).toBe('t')
  storage.remove('token')
  expect(storage.get('token')).toBeUndefined()
  vi.unstubAllGlobals()
})
