import { formatRoute, linkedRoute, resolveRoute } from './route'

/**
 * Keeps the browser's history in step with the page stack: entry n belongs to page n and knows the addresses
 * of all pages up to it, so a reload or a step back can open them again.
 */
export interface AddressBar {
  /** The addresses to start with. */
  first: () => string[]
  write: (addresses: string[]) => void
}

/** `moved` hears where the browser went, and whether it has shown the way itself, as after a swipe from the edge. */
export function browserAddressBar(moved: (addresses: string[], isDrawn: boolean) => void): AddressBar {
  const known = () => (history.state as { pages?: string[] } | null)?.pages

  /** What each entry of the browser holds, those ahead of the current one too. One that is not ours yet is empty. */
  let entries = known() ?? ['']
  let at = entries.length - 1
  let wanted = entries
  let busy = false
  let arrived: (() => void) | undefined

  function typed(): string[] {
    const text = linkedRoute(location)
    return text ? [formatRoute(resolveRoute(text))] : []
  }

  addEventListener('popstate', ({ hasUAVisualTransition }) => {
    if (arrived) return arrived()
    const pages = known()
    if (pages) {
      if (pages.some((address, i) => entries[i] !== address)) entries = pages
      at = pages.length - 1
      moved(pages, hasUAVisualTransition)
    }
    else {
      // A typed address or a link: the browser has made an entry for it already.
      const below = entries.slice(0, at + 1)
      entries = [...below, '']
      at = below.length
      moved([...below, ...typed()], hasUAVisualTransition)
    }
  })

  // A push right after history.back() is lost: each step waits until the one before has arrived.
  const go = (steps: number) => new Promise<void>((resolve) => {
    arrived = () => {
      arrived = undefined
      at = (known()?.length ?? at + 1) - 1
      resolve()
    }
    history.go(steps)
  })

  async function sync() {
    if (busy) return
    busy = true
    for (;;) {
      const target = wanted
      const differs = target.findIndex((address, i) => entries[i] !== address)
      if (differs < 0) {
        if (at === target.length - 1) break
        // Forward as well: a page that has answered back itself gets its own entry again. Browsers pass over one pushed without a tap.
        await go(target.length - 1 - at)
      }
      else if (at === differs || at === differs - 1) {
        const pages = target.slice(0, differs + 1)
        history[at === differs ? 'replaceState' : 'pushState']({ pages }, '', `${import.meta.env.BASE_URL}#${target[differs]}`)
        entries = pages
        at = differs
      }
      else {
        await go(Math.max(differs - 1, 0) - at)
      }
    }
    busy = false
  }

  return {
    first: () => known() ?? typed(),
    write(addresses) {
      wanted = addresses
      void sync()
    },
  }
}
