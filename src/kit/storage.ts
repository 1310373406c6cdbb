import { isPhone } from './platform'

/**
 * The keys that survive a restart, with the types of their values.
 * Each feature adds its own in its `storage-keys.ts`, by declaration merging.
 */
export interface StorageKeys {}
/** Keys that must never reach the disk: addresses, identity numbers, photos. */
export interface MemoryKeys {}

export type StoredValues = StorageKeys & MemoryKeys
export type StorageKey = keyof StoredValues

// Reads are synchronous, from memory. A phone writes through to the system's own store, because the system may empty a web view's.
const memory = new Map<string, string>()
let write: (key: string, text: string | undefined) => void = (key, text) => {
  try {
    if (text === undefined) localStorage.removeItem(key)
    else localStorage.setItem(key, text)
  }
  catch { /* full or forbidden: the records stay in memory only */ }
}

function readBrowserStorage(keys: readonly string[] = Object.keys(localStorage)) {
  for (const key of keys) memory.set(key, localStorage.getItem(key) ?? '')
}

/** Loads the stored records into memory. Call it before the app starts. */
export async function openStorage() {
  memory.clear()
  try {
    if (isPhone()) await openPreferences()
    else readBrowserStorage()
  }
  catch { /* unreadable: start with what there is */ }
}

async function openPreferences() {
  const { Preferences } = await import('@capacitor/preferences')
  write = (key, text) => void (text === undefined ? Preferences.remove({ key }) : Preferences.set({ key, value: text })).catch(() => {})
  const { keys } = await Preferences.keys()
  await Promise.all(keys.map(async (key) => {
    const { value } = await Preferences.get({ key })
    if (value !== null) memory.set(key, value)
  }))
}

function get<Key extends StorageKey>(key: Key): StoredValues[Key] | undefined {
  const text = memory.get(key)
  if (text === undefined) return undefined
  try { return JSON.parse(text) }
  catch { return undefined }
}

function remove(key: StorageKey) {
  memory.delete(key)
  write(key, undefined)
}

/** Small JSON records that outlive a page or the app. */
export const storage = {
  get,
  remove,
  /** `undefined` removes the key. */
  set<Key extends keyof StorageKeys>(key: Key, value: StorageKeys[Key] | undefined) {
    if (value === undefined) return remove(key)
    const text = JSON.stringify(value)
    memory.set(key, text)
    write(key, text)
  },
  setInMemory<Key extends keyof MemoryKeys>(key: Key, value: MemoryKeys[Key]) {
    memory.set(key, JSON.stringify(value))
  },
  /** Also reads what other tabs of the browser have written since the start, under all keys or these. */
  readOtherTabs(keys?: readonly StorageKey[]) {
    try { if (!isPhone()) readBrowserStorage(keys) }
    catch { /* forbidden: there is nothing to read */ }
  },
  keepOnly(keys: readonly StorageKey[]) {
    for (const key of memory.keys()) {
      if (!keys.includes(key as StorageKey)) remove(key as StorageKey)
    }
  },
  /** Reads and removes a record that one page left for another, so that no later page picks it up. */
  take<Key extends StorageKey>(key: Key) {
    const value = get(key)
    remove(key)
    return value
  },
}
