import { computed, reactive, ref, shallowRef } from 'vue'
import { latestOnly } from '@/common/utils/latest-only'
import { callWithTimeout } from '@/common/utils/timeout'
import { storage } from '@/kit/storage'
import type { ParamsOf } from '@/shell/endpoint'
import { sameId } from '@/shell/schema'
import type { UserAddress } from './address/api'
import { addressesFor, addressList } from './address/api'

/**
 * The address that the shopper has chosen in the address book for an order. Undefined: the default one counts.
 * `goods` is what the book was opened for, if it was for one goods.
 */
export function useChosenAddress(goods: () => ParamsOf<typeof addressesFor> | undefined) {
  const chosen = shallowRef<UserAddress>()
  const state = ref<'loading' | 'ended' | 'failed'>('ended')
  const startRequest = latestOnly()

  /** Call it at each show of the page: the address may have been corrected or deleted since. */
  async function refresh() {
    chosen.value = storage.take('selectAddress') ?? chosen.value
    const isLatest = startRequest()
    if (!chosen.value) return
    state.value = 'loading'
    const params = goods()
    const reply = await (params ? callWithTimeout(addressesFor, params) : callWithTimeout(addressList))
    if (!isLatest()) return
    state.value = reply.ok || reply.reason === 'refused' ? 'ended' : 'failed'
    if (reply.ok) chosen.value = reply.data.find(({ id }) => sameId(id, chosen.value?.id))
  }

  return reactive({
    chosen,
    /** `failed`: no answer came, so the chosen address may be out of date. */
    state: computed(() => chosen.value ? state.value : 'ended'),
    refresh,
  })
}
