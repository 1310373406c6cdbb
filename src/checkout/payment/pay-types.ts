import { computed, reactive, ref, shallowRef } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { yuan } from '@/common/utils/money'
import type { Query } from '@/kit/route'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import type { PayTypeOption } from './api'
import { PayType, payTypes } from './api'
import type { Bill } from './bill'
import { payable, voucherMoney } from './bill'
import { isUnavailable, methodOf } from './pay-methods'

/** The offered pay types, the chosen one, and the amount due with it. */
export function usePayTypes(query: Query, bill: () => Bill | undefined) {
  const options = shallowRef<PayTypeOption[]>([])
  const selectPay = ref<number>()
  const card_id = ref<Id>()

  const methodFor = (type?: number) => methodOf(type, query.fromPoint === 'true')
  const unavailable = (type?: number) => isUnavailable(methodFor(type))
  const firstUsable = () => options.value.map(option => option.pay_type_id).find(type => methodFor(type) && !unavailable(type))

  const list = useLoad(async () => {
    const reply = await call(payTypes)
    if (reply.ok) {
      options.value = allowedPayTypes(reply.data.pay_list, query, store.isChannels)
      const preferred = reply.data.pay_default.pay_type_id
      selectPay.value = unavailable(preferred) ? firstUsable() : preferred
    }
    return reply
  }, { reloads: false })

  const selected = computed(() => options.value.find(option => option.pay_type_id === selectPay.value))
  const namesBenefits = (option = selected.value) => !option || Boolean(methodFor(option.pay_type_id)?.sendsBenefits)
  /** The selected points, if this pay type can't use them. */
  const unusablePoints = (option = selected.value) => namesBenefits(option) ? 0 : bill()?.points ?? 0
  /** It can't name the vouchers: another phone placed the order, or it names nothing and the order is a claim. */
  const lacksVouchers = (option: PayTypeOption) => {
    const due = bill()
    return due && voucherMoney(due, namesBenefits(option)) < due.coupon.money + due.envelope.money
  }
  const amount = computed(() => {
    const due = bill()
    // It depends on the pay type, so it waits for the list.
    return due && list.state !== 'loading'
      ? yuan(payable(due, selected.value && { namesBenefits: namesBenefits(), isRandomReduced: selected.value.is_random_reduce === 1 }))
      : undefined
  })

  return reactive({ list, options, selectPay, selected, method: computed(() => methodFor(selectPay.value)), card_id, unavailable, unusablePoints, lacksVouchers, amount })
}

/** The pay types that cross-border goods, group buys and WeChat Channels allow. */
export function allowedPayTypes(options: PayTypeOption[], { address_type, collage, direct_purchase }: Query, isChannels: boolean): PayTypeOption[] {
  const { balance, alipay, storedValueCard } = PayType
  const isCrossBorder = address_type === '1' || address_type === '2'
  const isGroup = collage === '1' && direct_purchase === '2'
  const excluded: number[] = isCrossBorder ? [balance, alipay, storedValueCard] : isGroup || isChannels ? [balance, alipay] : []
  return options.filter(option => !excluded.includes(option.pay_type_id))
}
