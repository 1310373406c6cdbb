import { ref, shallowRef } from 'vue'
import type { PickUpStore } from '../pick-up/api'
import { onShow, usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { sameId } from '@/shell/schema'
import { loadStores, phonePosition } from '../pick-up/stores'

/** Where an order is collected, and by whom. The nearest store is chosen until the shopper picks another. */
export function usePickUp() {
  const page = usePage()
  let storeList: PickUpStore[] = []
  const pickUpInfo = shallowRef<PickUpStore>()
  onShow(() => { pickUpInfo.value = storage.take('pickUpInfo') ?? pickUpInfo.value })

  return {
    pickUpInfo,
    pickUpUser: ref({ username: '', phone: '' }),
    async findStores() {
      const stores = await loadStores(await phonePosition())
      if (!stores?.length) return
      storeList = stores
      // The merchant may have moved or closed the chosen store.
      pickUpInfo.value = stores.find(({ id }) => sameId(id, pickUpInfo.value?.id)) ?? stores[0]
    },
    toSelectStore() {
      storage.set('storeList', storeList)
      page.navigateTo('/pages_cart/selectStore/selectStore')
    },
  }
}
