import { getCurrentScope, onScopeDispose } from 'vue'
import type { Id } from './schema'

/** App-wide events: pages never call each other directly. */
interface Events {
  /** The network is back. */
  refreshData: undefined
  /** An order was paid (true): prices and stock on the home page may have changed. */
  reflashIndex: boolean
  /** The points for a payment have arrived. */
  pointsEarned: undefined
  /** A community post was edited or deleted, so it may have left any list on the server. */
  postChanged: Id
  /** The shopper's like or favourite of a community post was given or withdrawn. */
  postReactionChanged: Id
}

const listeners: { [Name in keyof Events]: Set<(value: Events[Name]) => void> } = {
  refreshData: new Set(),
  reflashIndex: new Set(),
  pointsEarned: new Set(),
  postChanged: new Set(),
  postReactionChanged: new Set(),
}

export function announce<Name extends keyof Events>(name: Name, ...[value]: Events[Name] extends undefined ? [] : [Events[Name]]) {
  for (const listener of listeners[name]) listener(value as Events[Name])
}

/** Unsubscribes when the page or component is unmounted. */
export function onAnnounced<Name extends keyof Events>(name: Name, run: (value: Events[Name]) => void) {
  listeners[name].add(run)
  if (getCurrentScope()) onScopeDispose(() => listeners[name].delete(run))
}
