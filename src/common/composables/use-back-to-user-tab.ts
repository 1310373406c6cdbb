import { usePage, useWayBack } from '@/kit/page'

/** Going back opens the user tab, as on pages that a payment leads to: that must not be reopened. */
export function useBackToUserTab(options?: Parameters<typeof useWayBack>[1]) {
  const page = usePage()
  useWayBack(() => page.switchTab('/pages/user/user'), options)
}
