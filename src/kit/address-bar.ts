import { formatRoute, resolveRoute } from './route'

/**
 * Keeps the browser's history in step with the page stack: entry n belongs to page n and knows the addresses
 * of all pages up to it, so a reload or a step back can open them again.
 */
export interface AddressBar {
  /** The addresses to start with. */
  first: () => string[]
  write: (addresses: string[]) => void
}

export function browserAddressBar(moved: (addresses: string[]) => void): AddressBar {
  let written = read()
  let wanted = written
  let busy = false
  let arrived: (() => void) | undefined

  function read(): string[] {
    const known = (history.state as { pages?: string[] } | null)?.pages
    if (known?.length) return known
    const typed = location.hash.slice(1) || (location.search && `/pages/index/index${location.search}`)
    return typed ? [formatRoute(resolveRoute(typed))] : []
  }

  addEventListener('popstate', () => {
    if (arrived) return arrived()
    written = wanted = read()
    moved(written)
  })

  // A push right after history.back() is lost: each step waits until the one before has arrived.
  const go = (steps: number) => new Promise<void>((resolve) => {
    arrived = () => { arrived = undefined; resolve() }
    history.go(steps)
  })

  async function sync() {
    if (busy) return
    busy = true
    for (;;) {
      const target = wanted
      const differs = target.findIndex((address, i) => written[i] !== address)
      const same = differs < 0 ? target.length : differs
      const stand = Math.min(same, target.length - 1)
      if (written.length - 1 > stand) {
        await go(stand - (written.length - 1))
        written = written.slice(0, stand + 1)
      }
      else if (same === target.length) {
        break
      }
      else {
        const state = { pages: target.slice(0, same + 1) }
        const url = `#${target[same]}`
        if (same < written.length || !written.length) history.replaceState(state, '', url)
        else history.pushState(state, '', url)
        written = state.pages
      }
    }
    busy = false
  }

  return {
    first: read,
    write(addresses) {
      wanted = addresses
      void sync()
    },
  }
}
