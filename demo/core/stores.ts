/*
 * Holds a list of pick-up stores that starts empty and is filled through `all`, looks one up by
 * id, and measures the distance to it. A lookup without a match is refused.
 */
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import type { Region } from './regions'

/** A pick-up store. */
interface Store {
  id: number
  name: string
  logo: string
  region: Region
  street: string
  at: [latitude: number, longitude: number]
  days: string
  hours: string
  phone: string
  closed?: boolean
}

const rad = (degrees: number) => degrees * Math.PI / 180

export function createStores() {
  const all: Store[] = []
  return {
    all,
    get: (id: Id | undefined) => all.find(store => sameId(store.id, id)) ?? refuse('请选择自提地址'),
    /** Great-circle distance in metres, from central Shanghai if the phone has no position. */
    distance({ at }: Store, locations: string): number {
      // Without a digit in `locations` the default applies; otherwise "31.2,121.5" becomes
      // latitude 31.2 and longitude 121.5, in that order.
      const [latitude, longitude] = /\d/.test(locations) ? locations.split(',').map(Number) : [31.2304, 121.4737]
      // Haversine of the angle a - b; identical points give h = 0 and so 0 metres.
      const half = (a: number, b: number) => Math.sin(rad(a - b) / 2) ** 2
      const h = half(at[0], latitude) + Math.cos(rad(at[0])) * Math.cos(rad(latitude)) * half(at[1], longitude)
      return Math.round(12_742_000 * Math.asin(Math.sqrt(h)))
    },
  }
}
