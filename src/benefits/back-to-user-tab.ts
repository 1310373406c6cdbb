import { onBackPress, stack, usePage } from '@/kit/page'

/** Going back opens the user tab. Returns the `urlType` for `H5Navigation`, whose button leads home where no page is below. */
export function useBackToUserTab() {
  const page = usePage()
  onBackPress(() => page.switchTab('/pages/user/user'))
  return stack.length > 1 ? 4 : ''
}
