import { ref } from 'vue'
import { freightOf } from '@/checkout/submit/api'
import { latestOnly } from '@/common/utils/latest-only'
import type { Amount } from '@/common/utils/money'
import { callWithTimeout } from '@/common/utils/timeout'
import type { ParamsOf } from '@/shell/endpoint'
import type { DeliveryArea } from './delivery-area'

type Parcel = Omit<ParamsOf<typeof freightOf>, 'create_order_type' | 'address_id' | 'area_path'>

/** The freight of a choice to the delivery area, and whether it can be delivered there. */
export function createFreightCheck(delivery: DeliveryArea) {
  /** Undefined while unknown. */
  const freight = ref<Amount>()
  /** False while the server refuses to deliver. */
  const goodsSend = ref(true)
  const startRequest = latestOnly()

  /** Returns the text of a refusal, and the test whether it still applies. Without a parcel it only drops the pending reply. */
  async function check(parcel?: Parcel) {
    const isLatest = startRequest()
    if (!parcel) return undefined
    await delivery.load()
    if (!isLatest() || !delivery.area.place) return undefined
    const reply = await callWithTimeout(freightOf, { create_order_type: 1, ...parcel, ...delivery.area.place })
    if (!isLatest()) return undefined
    freight.value = reply.ok ? reply.data.freight || 0 : undefined
    if (reply.ok || reply.reason === 'refused') goodsSend.value = reply.ok
    return !reply.ok && reply.msg ? { text: reply.msg, isLatest } : undefined
  }

  return { freight, goodsSend, check }
}
