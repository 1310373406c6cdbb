import type { CategoryPath } from '@/decoration/storage-keys'
import type { Page } from '@/kit/page'
import { storage } from '@/kit/storage'
import { id, list, parse, text } from '@/shell/schema'

type Level = CategoryPath[number]

const RESULTS = '/pages_cart/DomeStictrade/DomeStictrade'

/** Opens the goods of a second- or third-level category. The path travels through storage, its key in the query. */
export function openCategory(page: Page, top: Level, second: Level, third?: Level) {
  const key = `${third ? 'cat' : 'dog'}${Number((third ?? second).id)}` as const
  const path = [top, second, third ?? { id: 0, name: 0 }]
  storage.set(key, path.map(({ id, name }) => ({ id, name })))
  page.navigateTo(RESULTS, { [third ? 'catPath' : 'dogPath']: key })
}

const isPathKey = (key: string): key is `${'cat' | 'dog'}${number}` => /^(?:cat|dog)\d+$/.test(key)

/** Reads and removes a stored path. The key comes from a link, so it must not name any other record. */
export function takeCategoryPath(key = ''): CategoryPath | undefined {
  const path = isPathKey(key) ? parse(list({ id, name: text }), storage.take(key)) : []
  return path.length === 3 ? path : undefined
}
