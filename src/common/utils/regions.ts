import { markRaw } from 'vue'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import type { RegionNode } from '../api/regions'
import { regionTree } from '../api/regions'

/** Province, city and district. A missing level has the id of the one above, as addresses need all three, and "" as its name. */
export interface RegionChoice { id: Id[], name: string[] }

let pending: Promise<RegionNode[]> | undefined

/** The region tree, loaded once for all forms. After a failure the next call retries. */
export function loadRegions(): Promise<RegionNode[]> {
  if (store.addressList.length) return Promise.resolve(store.addressList)
  return pending ??= call(regionTree, { all: 1 }).then((reply) => {
    pending = undefined
    store.addressList = markRaw(reply.ok ? reply.data.list : [])
    return store.addressList
  })
}

/** The same, kept over restarts until the shopper signs out. Good enough for a freight estimate; an address needs the current tree. */
export async function loadStoredRegions(): Promise<RegionNode[]> {
  const stored = storage.get('addressList')
  if (stored?.length) return stored
  const tree = await loadRegions()
  if (tree.length) storage.set('addressList', tree)
  return tree
}

/** The next level. Some cities have no districts, and stand for their only one. */
export function regionsBelow(region?: RegionNode): RegionNode[] {
  if (region?.children?.length) return region.children
  return region ? [region] : []
}

/** The entries with these ids: province, city, district. */
export function regionPath(tree: RegionNode[], ids: readonly (Id | undefined)[]) {
  let nodes = tree
  return [0, 1, 2].map((level) => {
    const node = nodes.find(one => sameId(one.id, ids[level]))
    nodes = regionsBelow(node)
    return node
  })
}

export const regionChoice = (path: (RegionNode | undefined)[]): RegionChoice =>
  ({ id: path.map(node => node?.id ?? ''), name: path.map((node, level) => node && node !== path[level - 1] ? node.name : '') })

/** The region's ids of an address; requests that write one want them, while the record itself carries names. */
export function regionIds(path: string | undefined) {
  const [province = '', city = '', district = ''] = path?.split('_') ?? []
  return { province, city, district }
}
