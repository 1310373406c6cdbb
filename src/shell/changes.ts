import type { PageEntry } from '@/kit/stack'
import { topPage } from '@/kit/stack'
import { REQUEST_TIMEOUT } from '@/kit/toast'

/** Where the result of a mutation shows: on all pages, or only on the page that sends it (a like, a cart line). */
export type Affected = 'all' | 'sender'
/** `readAt`: the moment at which the page's content was read, see `nextMoment`. */
type Concerns = (page: PageEntry, readAt: number) => boolean
type Listener = (concerns: Concerns) => void

/** The server may finish a request this long after its connection was lost. */
export const SETTLE_TIME = 3000

const listeners = new Set<Listener>()
const settling = new WeakMap<PageEntry, Promise<void>>()
/** Waits until no request that was lost on the top page can reach the server any more, and the page is being read again. */
export const lostRequestsSettled = () => settling.get(topPage())

let moments = 0
/** Orders requests and replies, which the clock can't where they fall into one millisecond. */
export const nextMoment = () => ++moments

/** Runs `listener` when the server may have changed what these pages show. Returns the way to end that. */
export function onChange(listener: Listener) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function report(concerns: Concerns) {
  for (const listener of listeners) listener(concerns)
}

/** For what changed without a request of ours, such as a payment in WeChat's sheet. The page on top updates itself. */
export function reportChange() {
  const top = topPage()
  report(page => page !== top)
}

/** Whoever has signed in gets other prices and offers than a guest. */
export const reportNewShopper = () => report(() => true)

/**
 * Follows a mutation from its sending; call the result with its outcome. While that is known in time, the page that sent it
 * updates itself, and only the others are told. What it was reading meanwhile may be from before the change, so it reads that again.
 * After 15 s, or a lost connection, nobody knows the outcome, so all are told.
 */
export function followChange(affected: Affected) {
  const sender = topPage()
  const sentAt = nextMoment()
  let isOverdue = false
  const reportUnknown = () => report(page => affected === 'all' || page === sender)
  const timer = setTimeout(() => {
    isOverdue = true
    reportUnknown()
  }, REQUEST_TIMEOUT)

  return (outcome: 'done' | 'refused' | 'lost') => {
    clearTimeout(timer)
    if (outcome === 'lost') {
      reportUnknown()
      settling.set(sender, new Promise(resolve => setTimeout(() => {
        reportUnknown()
        resolve()
      }, SETTLE_TIME)))
    }
    if (outcome !== 'done') return
    if (isOverdue || topPage() !== sender) reportUnknown()
    else report((page, readAt) => page === sender ? readAt > sentAt : affected === 'all')
  }
}
