import type { PagePath, Path, QueryInput, TabPath } from './route'
import { HOME } from './route'
import * as stack from './stack'

/** Each method returns whether it navigated. */
export interface Navigation {
  /** Opens a page on top of this one. */
  navigateTo: (path: PagePath, query?: QueryInput) => boolean
  /** Opens a page in place of this one. */
  redirectTo: (path: PagePath, query?: QueryInput) => boolean
  /** Closes all pages, then opens this one. */
  reLaunch: (path: Path, query?: QueryInput) => boolean
  /** Shows a tab page and closes all pages that are not tabs. */
  switchTab: (path: TabPath) => boolean
  /** Closes `delta` pages. A page with nothing below it, as after a launch link, gives way to the home page. */
  navigateBack: (delta?: number) => boolean
  /**
   * Opens a route that came as text from the server: absolute or relative, with or without a query, tab or not.
   * An unknown route does nothing; an `internal` one leads to the home page.
   */
  followLink: (link: string, query?: QueryInput) => boolean
}

/** Navigation that does nothing while `isAllowed` is false. */
export function createNavigation(isAllowed: () => boolean): Navigation {
  const guard = <Args extends unknown[]>(navigate: (...args: Args) => boolean) => (...args: Args) => isAllowed() && navigate(...args)
  return {
    navigateTo: guard(stack.navigateTo),
    redirectTo: guard(stack.redirectTo),
    reLaunch: guard(stack.reLaunch),
    switchTab: guard(stack.switchTab),
    navigateBack: guard((delta?: number) => stack.navigateBack(delta) || (!stack.topPage().settings.tab && stack.switchTab(HOME))),
    followLink: guard((link: string, query?: QueryInput) => {
      const address = stack.linkTarget(link, 'merchant', query)
      return stack.navigateTo(address) || stack.switchTab(address)
    }),
  }
}

/** Navigates whichever page is on top. Only for start-up and the end of a session: pages use `usePage()`. */
export const appNavigation = createNavigation(() => true)
