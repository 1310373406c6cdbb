import { createNavigation } from '@/kit/navigation'
import type { Page } from '@/kit/page'
import { stack, topPage } from '@/kit/stack'

/** What `usePage()` gives the page that is on top now, for testing a function that takes one. */
export function currentPage(): Page {
  const entry = topPage()
  const isTop = () => topPage() === entry
  return { ...createNavigation(isTop), path: entry.path, query: entry.query, isTop, isShown: isTop, isOpen: () => stack.includes(entry), setTitle() {}, scrollTo() {} }
}
