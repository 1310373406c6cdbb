import { computed, ref, watch } from 'vue'
import { useCountdown } from '@/common/composables/use-countdown'
import { useLoad } from '@/common/composables/use-load'
import { onShow } from '@/kit/page'
import { call } from '@/shell/api'
import { orderDetail, OrderStatus, payDeadline } from '../api'

/** An order that is loaded at every show. An unpaid one counts down, and reads as cancelled when its time is up. */
export function useOrder(order_id: string) {
  const request = useLoad(() => call({ ...orderDetail, ignoreCode: true }, { order_id }), { immediate: false })
  onShow(request.load)

  const deadline = ref<number>()
  watch(() => request.data, (order) => {
    deadline.value = order?.order_status === OrderStatus.unpaid ? payDeadline(order) : undefined
  }, { flush: 'sync' })
  const countdown = useCountdown(deadline)

  return {
    request,
    order: computed(() => request.data && deadline.value && countdown.over ? { ...request.data, order_status: OrderStatus.cancelled } : request.data),
    /** Milliseconds left to pay, if that is known. */
    payTime: computed(() => countdown.over ? undefined : countdown.left),
  }
}
