import { computed, reactive, shallowRef } from 'vue'
import { recommendedGoods } from '@/common/api/goods'
import { usePagedList } from '@/common/composables/use-paged-list'
import { call } from '@/shell/api'
import type { CartLayout } from './api'
import { cartLayout } from './api'

/** The merchant's settings for the cart page. They include the first page of recommendations. */
export function useCartLayout() {
  const layout = shallowRef<CartLayout>()
  const goods = usePagedList(recommendedGoods, {
    limit: 10,
    async first() {
      const reply = await call(cartLayout)
      if (!reply.ok) return reply
      layout.value = reply.data
      return { ...reply, data: reply.data.recommendedGoods.recommendedGoods }
    },
  })
  const look = computed(() => layout.value?.recommendedGoods.componentData)
  return reactive({
    goods,
    look,
    /** Lines may change their specification. */
    specifications: computed(() => layout.value?.componentCart.specifications === 1),
  })
}
