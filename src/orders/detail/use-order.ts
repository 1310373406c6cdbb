import { computed, ref, watch } from 'vue'
import { useCountdown } from '@/common/composables/use-countdown'
import { useLoad } from '@/common/composables/use-load'
import { readShopTime } from '@/common/utils/time'
import { onShow } from '@/kit/page'
import { call } from '@/shell/api'
import type { OrderDetail } from '../api'
import { orderDetail, OrderStatus } from '../api'

/** The time left is preferred to the deadline, because the phone's clock may be wrong. */
function payDeadline({ surplus_pay_pime, end_pay_time }: OrderDetail) {
  const [hours, minutes, seconds] = surplus_pay_pime.match(/^(-?\d+)小时(-?\d+)分钟(-?\d+)秒$/)?.slice(1).map(Number) ?? []
  // The second that the server counted has begun by now.
  return hours === undefined ? readShopTime(end_pay_time) : Date.now() + (hours * 3600 + minutes * 60 + seconds) * 1000 - 1
}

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
