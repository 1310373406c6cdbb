import type { Order } from './orders'
import { featureInSetup } from './setup-scope'
import type { Shopper } from './shoppers'

interface ShopEvents {
  /** `inviter` is the shopper whose link or poster brought the new one. */
  registered: [shopper: Shopper, inviter?: Shopper]
  orderPlaced: [Order]
  orderPaid: [Order]
  orderShipped: [Order]
  orderReceived: [Order]
  orderCancelled: [Order]
}
type Listener<Name extends keyof ShopEvents> = (...payload: ShopEvents[Name]) => void

/** Lets a feature react to what happens elsewhere in the shop. */
export function createEvents() {
  const listeners: { name: keyof ShopEvents, feature: string, listener: unknown }[] = []
  return {
    on<Name extends keyof ShopEvents>(name: Name, listener: Listener<Name>) {
      listeners.push({ name, feature: featureInSetup(), listener })
    },
    /** While a feature seeds its data, only its own listeners run: the result must not depend on which features came before. */
    emit<Name extends keyof ShopEvents>(name: Name, ...payload: ShopEvents[Name]) {
      const seeding = featureInSetup()
      for (const entry of listeners) {
        if (entry.name === name && (!seeding || entry.feature === seeding)) (entry.listener as Listener<Name>)(...payload)
      }
    },
  }
}
