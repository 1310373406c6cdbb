import { computed, onScopeDispose, reactive, shallowReactive, shallowRef } from 'vue'
import { useReload } from '@/common/composables/use-reload'
import { useRequest } from '@/common/composables/use-request'
import { useTimers } from '@/common/composables/use-timers'
import { storage } from '@/kit/storage'
import { REQUEST_TIMEOUT } from '@/kit/toast'
import { call, mapi } from '@/shell/api'
import { isRecord, sameId } from '@/shell/schema'
import type { LayoutRow } from './api'
import { componentsList } from './api'
import { loadBlock } from './blocks'
import { hasContent } from './content-requests'
import { requestContents } from './contents'
import { useFirstScreen } from './first-screen'
import { useTabGoods } from './tab-goods'

/** One block of the page. */
export interface DecorationComponent extends LayoutRow {
  /** The block's content; an empty record until it has loaded. */
  component_data: object
  /** `failed` also when the reply is overdue; it may still arrive. */
  state: 'loading' | 'loaded' | 'failed'
  /** A reload failed, so it shows its old content. */
  isOutdated?: boolean
}

/** These blocks float at the edges of the home page, outside the column. */
const FLOATING = ['customer_server_com', 'videohp_com', 'float_btn']
/** A micro page neither requests nor draws these. */
const HOME_ONLY = ['img_map_area', 'videohp_com', 'float_btn', 'group_rebate_com', 'today_reco_com', 'goods_presale_com', 'shop_procurement']

/** They know what the shopper has taken, also on other pages. */
const isCoupons = (block: LayoutRow) => block.component_name === 'coupon_com'

const floats = (block: LayoutRow) => FLOATING.includes(block.component_name)

/**
 * Loads a decorated page: first the list of blocks, then their contents in a few parallel requests.
 * A micro page passes its id and uses the micro-page client; without an id this is the home page.
 */
export function useLayout(micro?: string) {
  const isHome = micro === undefined
  const via = isHome ? call : mapi
  const goods = useTabGoods(via)
  const request = useRequest()
  const { after } = useTimers()
  const rows = shallowRef<LayoutRow[]>([])
  const blocks = shallowRef<DecorationComponent[]>([])
  const coupons = useReload(() => fill(blocks.value.filter(block => isCoupons(block) && block.state === 'loaded'), true))
  // Replies for blocks that are gone are dropped.
  onScopeDispose(() => { blocks.value = [] })

  const column = computed(() => blocks.value.filter(block => !floats(block)))
  const firstScreen = useFirstScreen(column)

  const load = () => request.send(() => via(componentsList, { template_view_id: micro }), (layout) => {
    request.state.value = 'ended'
    rows.value = layout
    // A block keeps its old content until the new one arrives, so a reload does not flicker.
    const before = blocks.value.filter(block => block.state === 'loaded')
    blocks.value = layout.filter(row => hasContent(row) && (isHome || !HOME_ONLY.includes(row.component_name))).map((row) => {
      const old = before.find(({ id, component_name }) => sameId(id, row.id) && component_name === row.component_name)
      return shallowReactive<DecorationComponent>({ ...row, component_data: old?.component_data ?? {}, state: old ? 'loaded' : 'loading' })
    })
    fill(blocks.value)
    for (const { component_name } of firstScreen.blocks.value) void loadBlock(component_name)
  })

  function fill(requested: DecorationComponent[], isRetry = false) {
    const waiting = new Set(requested)
    if (requested.some(isCoupons)) coupons.started()
    function onFailed(block: DecorationComponent) {
      if (!waiting.delete(block) || !blocks.value.includes(block)) return
      if (block.state === 'loading') block.state = 'failed'
      else block.isOutdated = true
      if (isCoupons(block)) coupons.ended(Boolean(block.isOutdated))
    }
    function onEnded(block: DecorationComponent) {
      waiting.delete(block)
      Object.assign(block, { state: 'loaded', isOutdated: false })
      if (isCoupons(block)) coupons.ended(false)
    }
    requestContents(requested, {
      via,
      isRetry,
      isFar: block => !firstScreen.blocks.value.includes(block),
      painted: column.value.length ? firstScreen.painted : Promise.resolve(),
      // Counted from the request: a background tab paints nothing, so far blocks may wait there for long.
      onSent: sent => after(REQUEST_TIMEOUT, () => sent.forEach(onFailed)),
      onFailed,
      onRefused(block) {
        if (blocks.value.includes(block)) onEnded(block)
      },
      onContent(block, content, item) {
        if (!blocks.value.includes(block)) return
        // The category page shows the same search bar.
        if (isHome && item && block.component_name === 'search_com') storage.set('searchData', item)
        const record = isRecord(content) ? content : {}
        block.component_data = block.component_name === 'goods_option' && isRecord(content) ? goods.fill(block.id, record) : record
        onEnded(block)
      },
    })
  }

  const failed = computed(() => blocks.value.filter(block => block.state === 'failed' || block.isOutdated))
  const isLayoutMissing = computed(() => request.state.value === 'failed' || request.state.value === 'slow')

  /** Requests the contents that failed, or else the whole page. */
  function retry() {
    if (isLayoutMissing.value || !failed.value.length) return void load()
    const again = failed.value
    for (const block of again) Object.assign(block, { state: block.isOutdated ? 'loaded' : 'loading', isOutdated: false })
    fill(again, true)
  }

  return reactive({
    state: request.state,
    error: request.error,
    column,
    firstScreen,
    floating: computed(() => blocks.value.filter(floats)),
    /** The offset in px at which the back-to-top button appears. Entries that draw nothing count too. */
    top: computed(() => 150 * rows.value.filter(row => isHome ? !floats(row) : row.component_name !== 'customer_server_com').length),
    hasFailed: computed(() => isLayoutMissing.value || failed.value.length > 0),
    load,
    retry,
    moreGoods: goods.more,
  })
}
export type Layout = ReturnType<typeof useLayout>
