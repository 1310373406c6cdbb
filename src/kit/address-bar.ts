import { linkedRoute } from './route'
import { linkTarget } from './stack'

/** Mirrors the page stack in the browser's history, so that a reload, back and forward restore it. */
export interface AddressBar {
  /** The addresses of the pages to start with. */
  first: () => string[]
  write: (addresses: string[]) => void
}

/** Browsers keep about 50 entries and drop the oldest. Pages deeper than this share the last entry. */
const MAX_ENTRIES = 30
/** `history.go()` reports nothing when the entry is gone. */
const GO_TIMEOUT = 3000

/** The history entries of a stack. Each holds the addresses of all pages up to its own, as JSON for comparing. */
const toEntries = (pages: string[]) => pages.slice(0, MAX_ENTRIES).map((_, i) => JSON.stringify(i < MAX_ENTRIES - 1 ? pages.slice(0, i + 1) : pages))

/** Absent in an entry that the app did not write: a typed address or a link. */
const savedPages = () => (history.state as { pages?: string[] } | null)?.pages

function linkedPages(): string[] {
  const link = linkedRoute(location)
  return link ? [linkTarget(link.replace(/^\/*/, '/'), 'outside')] : []
}

/** `onMove` gets the stack that the browser went to, and whether the browser has animated the move itself (an edge swipe). */
export function browserAddressBar(onMove: (addresses: string[], isAnimated: boolean) => void): AddressBar {
  let wanted = savedPages() ?? ['']
  /** What the history is believed to hold, forward entries included. Only the current entry can be read. */
  let entries = toEntries(wanted)
  let index = entries.length - 1
  let isSyncing = false
  let onArrival: (() => void) | undefined

  addEventListener('popstate', ({ hasUAVisualTransition }) => {
    const pages = savedPages()
    const from = index
    if (pages) {
      const actual = toEntries(pages)
      index = actual.length - 1
      if (entries[index] !== actual[index]) entries = actual
    }
    else {
      entries = [...entries.slice(0, ++index), '']
    }
    if (onArrival) return onArrival()
    const isBackFromSharedEntry = wanted.length > MAX_ENTRIES && index === from - 1
    onMove(isBackFromSharedEntry ? wanted.slice(0, -1) : pages ?? [...wanted, ...linkedPages()], hasUAVisualTransition)
  })

  /** A push right after `history.go()` is lost, so each move is awaited. False: the browser did not move. */
  const goTo = (target: number) => new Promise<boolean>((resolve) => {
    const timer = setTimeout(finish, GO_TIMEOUT, false)
    function finish(hasMoved: boolean) {
      clearTimeout(timer)
      onArrival = undefined
      resolve(hasMoved)
    }
    onArrival = () => finish(true)
    history.go(target - index)
  })

  function save(method: 'pushState' | 'replaceState', pages: string[]) {
    history[method]({ pages }, '', `${import.meta.env.BASE_URL}#${pages[pages.length - 1]}`)
    entries = toEntries(pages)
    index = entries.length - 1
  }

  async function sync() {
    isSyncing = true
    try {
      for (;;) {
        const target = toEntries(wanted)
        const stale = target.findIndex((entry, i) => entries[i] !== entry)
        if (stale < 0 && index === target.length - 1) return
        if (stale >= 0 && (index === stale || index === stale - 1)) save(index === stale ? 'replaceState' : 'pushState', JSON.parse(target[stale]))
        // This may go forward: a page that handled back itself returns to its entry, since browsers skip entries pushed without a tap.
        else if (!await goTo(stale < 0 ? target.length - 1 : Math.max(stale - 1, 0))) save('replaceState', wanted)
      }
    }
    // Safari throws when the history changes too often; the next write catches up.
    finally { isSyncing = false }
  }

  return {
    first: () => savedPages() ?? linkedPages(),
    write(addresses) {
      wanted = addresses
      if (!isSyncing) void sync()
    },
  }
}
