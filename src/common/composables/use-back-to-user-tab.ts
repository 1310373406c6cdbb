import { usePage, useWayBack } from '@/kit/page'

/**
 * Going back opens the user tab, as on pages that a payment leads to: that must not be reopened.
 * With the query key `lookup` it leads back as usual: a form has opened the page to look up whether it was sent.
 */
export function useBackToUserTab(options?: Parameters<typeof useWayBack>[1]) {
  const page = usePage()
  if (!page.query.lookup) useWayBack(() => page.switchTab('/pages/user/user'), options)
}
