import { HOME, linkedRoute, resolveRoute } from './route'
import { linkTarget } from './stack'

/**
 * Mirrors the page stack in the browser's history, so that a reload, back and forward restore it. Under a stack that the app has
 * replaced (order submission by the payment, one tab by another) lies the home page: without that entry, back would leave the site.
 */
export interface AddressBar {
  /** The addresses of the pages to start with. */
  first: () => string[]
  write: (addresses: string[]) => void
}

/** Browsers keep about 50 entries and drop the oldest. Pages deeper than this share the last entry. */
const MAX_ENTRIES = 30
/** `history.go()` reports nothing when the entry is gone. */
const GO_TIMEOUT = 3000

interface State {
  /** The addresses of all pages up to this entry's own. */
  pages: string[]
  /** The page by which the visitor entered. From there and from the home page, back leaves the site. */
  entrance?: string
  /** Whoever was signed in. Nobody else gets their pages back by forward or a reload, as the addresses can hold names. */
  visitor?: string
}

/** Absent in an entry that the app did not write: a typed address or a link. */
const savedState = () => history.state as State | null

function linkedPages(): string[] {
  const link = linkedRoute(location)
  return link ? [linkTarget(link.replace(/^\/*/, '/'), 'outside')] : []
}

/**
 * `onMove` gets the stack that the browser went to, and whether the browser has animated the move itself (an edge swipe).
 * `visitor` names whoever is signed in; it is empty for a guest.
 */
export function browserAddressBar(onMove: (addresses: string[], isAnimated: boolean) => void, visitor: () => string): AddressBar {
  let { pages: wanted, entrance } = savedState() ?? { pages: [''] } as State
  /** What the history is believed to hold, forward entries included. Only the current entry can be read. */
  let entries = toEntries(wanted)
  let index = entries.length - 1
  let isSyncing = false
  let onArrival: (() => void) | undefined
  /** Since the browser's last own move. Going back skips an entry that was left by a push without a tap, so one is reused then. */
  let hasTap = true
  for (const event of ['pointerup', 'keydown']) addEventListener(event, () => { hasTap = true }, true)

  const isOfAnother = (state: State) => Boolean(state.visitor) && state.visitor !== visitor()

  /** The history entries of a stack, as JSON for comparing. */
  function toEntries(pages: string[]) {
    const entries = pages.slice(0, MAX_ENTRIES).map((_, i) => JSON.stringify(i < MAX_ENTRIES - 1 ? pages.slice(0, i + 1) : pages))
    const isExit = pages[0] === (entrance ?? pages[0]) || resolveRoute(pages[0]).path === HOME
    return isExit ? entries : [JSON.stringify([HOME]), ...entries]
  }

  addEventListener('popstate', ({ hasUAVisualTransition }) => {
    const state = savedState()
    const pages = state?.pages
    const from = index
    let isReplaced = false
    if (pages) {
      const actual = toEntries(pages)
      index = actual.length - 1
      isReplaced = index > from && (isOfAnother(state) || entries.slice(0, from + 1).some((entry, i) => entry !== actual[i]))
      if (entries[index] !== actual[index]) entries = actual
    }
    else {
      entries = [...entries.slice(0, ++index), '']
    }
    if (onArrival) return onArrival()
    hasTap = false
    // Forward must not reopen what lay on a page that has been replaced, such as a finished checkout.
    if (isReplaced) return void sync()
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
    history[method]({ pages, entrance, visitor: visitor() } satisfies State, '', `${import.meta.env.BASE_URL}#${pages[pages.length - 1]}`)
    entries = toEntries(pages)
    index = entries.length - 1
  }

  async function sync() {
    if (isSyncing) return
    isSyncing = true
    try {
      for (;;) {
        const target = toEntries(wanted)
        const stale = target.findIndex((entry, i) => entries[i] !== entry)
        if (stale < 0 && index === target.length - 1) {
          if (savedState()?.visitor !== visitor()) save('replaceState', wanted)
          return
        }
        const mayPush = hasTap || stale >= entries.length
        if (stale >= 0 && index === stale) save('replaceState', JSON.parse(target[stale]))
        else if (index === stale - 1 && mayPush) save('pushState', JSON.parse(target[stale]))
        // This may go forward, to an entry that a page has kept by handling back itself.
        else if (!await goTo(stale < 0 ? target.length - 1 : mayPush ? Math.max(stale - 1, 0) : stale)) save('replaceState', wanted)
      }
    }
    // Safari throws when the history changes too often; the next write catches up.
    finally { isSyncing = false }
  }

  return {
    first() {
      const state = savedState()
      return state && !isOfAnother(state) ? state.pages : linkedPages()
    },
    write(addresses) {
      entrance ??= addresses[0]
      wanted = addresses
      void sync()
    },
  }
}
