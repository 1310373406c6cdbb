import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { usePagedList } from '@/common/composables/use-paged-list'
import type { Call } from '@/shell/api'
import { flag, list, number, parse, sameId, text } from '@/shell/schema'
import type { Infer } from '@/shell/schema'
import { store } from '@/shell/store'
import { goodsOfTab, Tab } from './api'
import { GOODS_PER_PAGE, tabParams } from './content-requests'

const listOf = (tab: Tab, via: Call) => usePagedList(goodsOfTab, {
  via,
  limit: GOODS_PER_PAGE,
  immediate: false,
  params: () => tabParams(tab),
  rows: data => data.list,
})
export type GoodsTab = Tab & { goods: ReturnType<typeof listOf> }

const GoodsOptionStyle = {
  /** 1 two cards in a row, 2 large cards, 3 lines. */
  show_type: number,
  goods_background_color: text,
  goods_margin: number,
  img_fillet: number,
  /** The name is shown. */
  goods_title_color_show: flag,
  goods_title_color: text,
  /** The price is shown. */
  goods_price_color_show: flag,
  goods_price_color: text,
}
export type GoodsOptionStyle = Infer<typeof GoodsOptionStyle>
export const GoodsOptionContent = { GoodsOptionComponentList: list(Tab), GoodsOptionComponentStyle: GoodsOptionStyle }

/** The content of the tabbed goods block, each tab with its list. */
export interface GoodsOption { GoodsOptionComponentList: GoodsTab[], GoodsOptionComponentStyle: GoodsOptionStyle }

/** False for the content of any other block. */
export function isLoadingFirstGoods(content: Partial<GoodsOption>) {
  const goods = content.GoodsOptionComponentList?.[0]?.goods
  return goods?.state === 'loading' && !goods.rows.length
}

/**
 * The goods lists of a page's tabbed blocks. The page owns them rather than the block,
 * so the first request starts as soon as the tabs are known.
 */
export function useTabGoods(via: Call) {
  const scope = getCurrentScope()!
  const blocks = new Map<string, { tabs: GoodsTab[], current: number }>()

  /** The current tab reloads at once and keeps its rows meanwhile; the others reload when they are selected. */
  function refresh({ tabs, current }: { tabs: GoodsTab[], current: number }) {
    tabs.forEach(({ goods }, i) => i === current ? void goods.reload() : goods.reset())
  }

  /** Creates a list for each tab, reusing the existing ones on a reload. */
  function fill(block: unknown, data: object): GoodsOption {
    const content = parse(GoodsOptionContent, data)
    const before = blocks.get(String(block))
    const tabs = content.GoodsOptionComponentList.map((tab): GoodsTab => {
      const known = before?.tabs.find(({ id, assembly_id }) => sameId(id, tab.id) && String(assembly_id) === String(tab.assembly_id))
      return { ...tab, goods: known?.goods ?? scope.run(() => listOf(tab, via))! }
    })
    const filled = { tabs, current: Math.min(before?.current ?? 0, Math.max(0, tabs.length - 1)) }
    blocks.set(String(block), filled)
    refresh(filled)
    return { ...content, GoodsOptionComponentList: tabs }
  }

  /** A tab was selected: it loads its first page, or its next one. */
  function more(block: unknown, tab: number) {
    const known = blocks.get(String(block))
    if (!known?.tabs[tab]) return
    known.current = tab
    known.tabs[tab].goods.start()
    known.tabs[tab].goods.more()
  }

  // Prices depend on who is signed in.
  watch(() => store.hasLogin, () => blocks.forEach(refresh))
  onScopeDispose(() => blocks.clear())

  return { fill, more }
}
