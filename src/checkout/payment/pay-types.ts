import { computed, reactive, ref, shallowRef } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { yuan } from '@/common/utils/money'
import type { Query } from '@/kit/route'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import type { PayTypeOption } from './api'
import { payTypes } from './api'
import type { Bill } from './bill'
import { payable } from './bill'
import { isUnavailable, offered, wayOf } from './ways'

/** The offered pay types, the chosen one, and the amount due with it. */
export function usePayTypes(query: Query, bill: () => Bill | undefined) {
  const options = shallowRef<PayTypeOption[]>([])
  const selectPay = ref<number>()
  const card_id = ref<Id>()

  const wayFor = (type?: number) => wayOf(type, query.fromPoint === 'true')
  const unavailable = (type?: number) => isUnavailable(wayFor(type))
  const firstUsable = () => options.value.map(option => option.pay_type_id).find(type => wayFor(type) && !unavailable(type))

  const list = useLoad(async () => {
    const reply = await call(payTypes)
    if (reply.ok) {
      options.value = offered(reply.data.pay_list, query, store.isChannels)
      const preferred = reply.data.pay_default.pay_type_id
      selectPay.value = unavailable(preferred) ? firstUsable() : preferred
    }
    return reply
  })

  const selected = computed(() => options.value.find(option => option.pay_type_id === selectPay.value))
  /** The ticked points, if this pay type can't use them. */
  const lostPoints = (option = selected.value) => option && !wayFor(option.pay_type_id)?.namesBenefits ? bill()?.points ?? 0 : 0
  const amount = computed(() => {
    const due = bill()
    // It depends on the pay type, so it waits for the list.
    return due && list.state !== 'loading'
      ? yuan(payable(due, { points: !lostPoints(), random: selected.value?.is_random_reduce === 1 }))
      : undefined
  })

  return reactive({ list, options, selectPay, selected, way: computed(() => wayFor(selectPay.value)), card_id, unavailable, lostPoints, amount })
}
