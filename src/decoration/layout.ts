import { computed, onScopeDispose, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { storage } from '@/kit/storage'
import { call, mapi } from '@/shell/api'
import { isRecord, sameId } from '@/shell/schema'
import type { LayoutRow } from './api'
import { batches, componentsList, singles } from './api'
import { withDefaults } from './defaults'
import { useTabGoods } from './tab-goods'

/** One block of the page. */
export interface DecorationComponent extends LayoutRow {
  /** The block's content; an empty record until it has loaded. */
  component_data: object
  /** Its content has loaded or failed. */
  settled: boolean
}

/** These blocks float at the screen's edges, outside the column. */
const floating = ['customer_server_com', 'videohp_com', 'float_btn']
const floats = (block: LayoutRow) => floating.includes(block.component_name)

/**
 * Loads a decorated page: first the list of blocks, then their contents in a few parallel requests.
 * A micro page passes its id and uses the micro-page client; without an id this is the home page.
 */
export function useLayout(micro?: string) {
  const via = micro === undefined ? call : mapi
  const goods = useTabGoods(via)
  const blocks = shallowRef<DecorationComponent[]>([])
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  let latest = 0
  onScopeDispose(() => { latest++ })

  async function load() {
    const mine = ++latest
    state.value = 'loading'
    const reply = await via(componentsList, { template_view_id: micro })
    if (mine !== latest) return
    state.value = reply.ok ? 'ready' : 'failed'
    if (!reply.ok) return
    // A block keeps its old content until the new one arrives, so a reload does not flicker.
    const before = blocks.value
    blocks.value = reply.data.map((row) => {
      const old = before.find(({ id, component_name }) => sameId(id, row.id) && component_name === row.component_name)
      return shallowReactive({ ...row, component_data: old?.component_data ?? {}, settled: old?.settled ?? false })
    })
    askContents(blocks.value, () => mine !== latest)
  }

  function askContents(entries: DecorationComponent[], isLate: () => boolean) {
    function show(entry: DecorationComponent, content: unknown) {
      if (isLate()) return
      const record = isRecord(content) ? content : {}
      entry.component_data = entry.component_name === 'goods_option' ? goods.fill(entry.id, record) : record
      entry.settled = true
    }

    for (const entry of entries) {
      const { id, component_name } = entry
      if (!singles[component_name]) continue
      const { endpoint, alsoId, under = [], tidy } = singles[component_name]
      void via(endpoint, { component_id: id, id: alsoId && id }).then((reply) => {
        if (reply.ok) {
          const data = withDefaults(component_name, reply.data, micro === undefined ? 'home' : 'micro')
          const content = under.reduce<unknown>((record, key) => isRecord(record) ? record[key] : undefined, data)
          show(entry, tidy && isRecord(content) ? tidy(content) : content)
        }
        entry.settled = true
      })
    }

    for (const { endpoint, field, kinds, always } of batches) {
      const asked = entries.filter(entry => kinds.includes(entry.component_name))
      if (!asked.length && !always) continue
      const items = asked.map(({ id, template_view_id, component_name }) => ({ component_id: id, template_view_id, component_name }))
      void via(endpoint, { [field]: items }).then((reply) => {
        for (const item of reply.ok ? reply.data : []) {
          item.component_data = withDefaults(item.component_name, item.component_data)
          // The category page shows the same search bar.
          if (item.component_name === 'search_com' && micro === undefined) storage.set('searchData', item)
          const entry = asked.find(({ id }) => sameId(id, item.component_id))
          if (entry) show(entry, item.component_data)
        }
        for (const entry of asked) entry.settled = true
      })
    }

    for (const entry of entries) {
      if (!(entry.component_name in singles) && !batches.some(({ kinds }) => kinds.includes(entry.component_name))) entry.settled = true
    }
  }

  return reactive({
    state,
    column: computed(() => blocks.value.filter(block => !floats(block))),
    floating: computed(() => blocks.value.filter(floats)),
    load,
    moreGoods: goods.more,
  })
}
export type Layout = ReturnType<typeof useLayout>
