import { isPhone } from './platform'

/**
 * Small records that outlive a page or the app. Read and written at once, and types are kept.
 * On a phone they live in memory and are written through to the system's own store, because the system may empty a web view's.
 * Identity numbers and photos are only ever passed on, never kept.
 */
const memory = new Map<string, string>()
let write: (key: string, text: string | undefined) => void = (key, text) => {
  try {
    if (text === undefined) localStorage.removeItem(key)
    else localStorage.setItem(key, text)
  }
  catch { /* full or forbidden: the records live as long as the app does */ }
}

/** Before the app starts: what was kept comes into memory. */
export async function openStorage() {
  memory.clear()
  try {
    if (isPhone()) {
      await openPreferences()
    }
    else {
      for (const key of Object.keys(localStorage)) memory.set(key, localStorage.getItem(key) ?? '')
    }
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

export const storage = {
  get<T>(key: string): T | undefined {
    const text = memory.get(key)
    if (text === undefined) return undefined
    try { return JSON.parse(text) as T }
    catch { return undefined }
  },
  set(key: string, value: unknown) {
    if (value === undefined) return storage.remove(key)
    const text = JSON.stringify(value)
    memory.set(key, text)
    write(key, text)
  },
  /** For the next page only, in memory: addresses, identity numbers, photos. It gets them by `take`. */
  setInMemory(key: string, value: unknown) {
    memory.set(key, JSON.stringify(value))
  },
  remove(key: string) {
    memory.delete(key)
    write(key, undefined)
  },
  /** Reads a hand-over and removes it: the next page must not take it for its own. */
  take<T>(key: string): T | undefined {
    const value = storage.get<T>(key)
    storage.remove(key)
    return value
  },
}
