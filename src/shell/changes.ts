import type { PageEntry } from '@/kit/stack'
import { topPage } from '@/kit/stack'
import { REQUEST_TIMEOUT } from '@/kit/toast'

/** Where the result of a mutation shows: on all pages, or only on the page that sends it (a like, a cart line). */
export type Affected = 'all' | 'sender'
type Listener = (concerns: (page: PageEntry) => boolean) => void

/** The server may finish a request this long after its connection was lost. */
export const SETTLE_TIME = 3000

const listeners = new Set<Listener>()

/** Runs `listener` when the server may have changed what these pages show. Returns the way to end that. */
export function onChange(listener: Listener) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function report(concerns: (page: PageEntry) => boolean) {
  for (const listener of listeners) listener(concerns)
}

/** For what changed without a request of ours, such as a payment in WeChat's sheet. The page on top updates itself. */
export function reportChange() {
  const top = topPage()
  report(page => page !== top)
}

/**
 * Follows a mutation from its sending; call the result with its outcome. While that is known in time, the page that sent it
 * updates itself, and only the others are told. After 15 s, or a lost connection, nobody knows, so all are.
 */
export function followChange(affected: Affected) {
  const sender = topPage()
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
      setTimeout(reportUnknown, SETTLE_TIME)
    }
    if (outcome !== 'done') return
    if (isOverdue || topPage() !== sender) reportUnknown()
    else if (affected === 'all') reportChange()
  }
}
