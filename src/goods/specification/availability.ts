import { reactive, ref } from 'vue'
import { latestOnly } from '@/common/utils/latest-only'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { GoodsDetail } from '../api'
import { matchingItems } from '../api'
import type { Choice } from './choice'
import { specSku } from './choice'

/** Which items can be combined with the current choice, and which combinations are sold out. */
export function createAvailability(goods: GoodsDetail, choice: () => Choice) {
  /** By group; absent: all of its items. */
  const available = ref<(Id[] | undefined)[]>([])
  const soldOut = reactive(new Set<string>())
  const startRequest = [latestOnly(), latestOnly()]

  /** An item of the first group narrows the second group; any other narrows the first. */
  async function getSpec(group: number, id: Id) {
    if (goods.goods_spec_sku.length < 2) return
    const other = group === 0 ? 1 : 0
    const isLatest = startRequest[other]()
    const reply = await call(matchingItems, { goods_id: goods.goods_id, spec_sku: id, type: other })
    if (reply.ok && isLatest()) available.value[other] = reply.data.map(item => item.id)
  }

  const isAvailable = (group: number, id: Id) => available.value[group]?.some(other => sameId(other, id)) ?? true
  const isOutOfStock = (group: number, id: Id) => !isAvailable(group, id) || soldOut.has(specSku(choice().map((chosen, i) => i === group ? id : chosen)))

  return { getSpec, isAvailable, isOutOfStock, markSoldOut: () => soldOut.add(specSku(choice())) }
}
