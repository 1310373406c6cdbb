import { getCurrentScope, onScopeDispose } from 'vue'

/** What pages call out to whoever listens, because they never touch each other. */
interface Events {
  /** The network is back. */
  refreshData: undefined
  /** An order was paid (true): prices and stock on the home page may have changed. */
  reflashIndex: boolean
}

const listeners: { [Name in keyof Events]: Set<(value: Events[Name]) => void> } = { refreshData: new Set(), reflashIndex: new Set() }

export function announce<Name extends keyof Events>(name: Name, ...[value]: Events[Name] extends undefined ? [] : [Events[Name]]) {
  for (const listener of listeners[name]) listener(value as Events[Name])
}

/** Listens for as long as the page or component lives. */
export function onAnnounced<Name extends keyof Events>(name: Name, run: (value: Events[Name]) => void) {
  listeners[name].add(run)
  if (getCurrentScope()) onScopeDispose(() => listeners[name].delete(run))
}
