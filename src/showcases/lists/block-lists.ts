/*
 * Decides, from the route and query of a goods list opened by a block, where its goods come from
 * and how it loads them. A table keyed by the last part of the route holds the differences, and
 * `blockListOf` turns an entry into plain values for the page. Lists of chosen goods, unlike goods
 * groups, are wrapped in `withToast`.
 */
import { cubeGoods, graphGoods, imageTextGoods } from '@/decoration/api'
import type { Query } from '@/kit/route'
import { storage } from '@/kit/storage'
import type { GoodsSource } from '../sources'
import { byLimit, bySize, groupSource, isMicroPath, withToast } from '../sources'
import { categoryAdGoods, chosenGoods, floatingButtonGoods } from './api'

interface BlockList {
  source: (query: Query) => GoodsSource
  /** The values of `goods_type` for which the goods are shown. By default all. */
  types?: number[]
  /** The twins that request a further page at once. The others wait a second first. */
  prompt?: ('home' | 'micro')[]
  onOpen?: () => void
}

const isGroup = (query: Query) => Number(query.goods_type) === 1

/**
 * For type 1 the group's id is sent, for any other type the record's own `id`. Both go to the same
 * endpoint, so `goods_type` is sent along to tell them apart.
 */
const groupOrRecord = (endpoint: typeof graphGoods): BlockList => ({
  types: [1, 2],
  source: ({ goods_type, activity_group_id, id }) => isGroup({ goods_type })
    ? bySize(endpoint, { goods_type, activity_group_id })
    : withToast(bySize(endpoint, { id, goods_type })),
})

/** The goods lists that blocks open, by the last part of their routes. */
const blockLists: Record<string, BlockList> = {
  product_List: {
    types: [1, 2],
    prompt: ['home'],
    source: query => isGroup(query) ? groupSource(query.goods_data) : withToast(byLimit(chosenGoods, { goods_ids: query.goods_data })),
  },
  Monograph_List: groupOrRecord(graphGoods),
  imgtxt_list: groupOrRecord(imageTextGoods),
  actuve_list: { types: [1], source: ({ goods_type, activity_group_id, id }) => bySize(cubeGoods, { goods_type, activity_group_id, id }) },
  floatBtnList: {
    types: [1, 2],
    // The same endpoint serves both cases: `type` says whether `value` is a group's id or the
    // chosen goods.
    source: query => isGroup(query)
      ? bySize(floatingButtonGoods, { type: 'goods_group', value: query.activity_group_id })
      : withToast(bySize(floatingButtonGoods, { type: 'single_goods', value: query.id })),
  },
  hotspot_list: { source: query => groupSource(query.activity_group_id) },
  classifybannerlist: {
    prompt: ['home', 'micro'],
    source: ({ ad_id, activity_group_id, goods_type }) => bySize(categoryAdGoods, { ad_id, activity_group_id, goods_type }),
    onOpen: () => storage.remove('page'),
  },
}

/**
 * The last part of the path must be a key of the table, or taking the entry apart throws. The
 * source is built even if `showsGoods` is false. The delay depends on the twin: `product_List`
 * requests a further page at once on its home route, but after 1000 ms on its micro route.
 */
export function blockListOf(path: string, query: Query) {
  const { source, types, prompt, onOpen } = blockLists[path.split('/').at(-1)!]
  return {
    source: source(query),
    showsGoods: types?.includes(Number(query.goods_type)) ?? true,
    delay: prompt?.includes(isMicroPath(path) ? 'micro' : 'home') ? 0 : 1000,
    onOpen,
  }
}
