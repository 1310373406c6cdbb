import type { Position } from '@/kit/services/location'
import { locate } from '@/kit/services/location'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { parse } from '@/shell/schema'
import { lookUpLocation, Place, PlaceNames } from './api'

const format = (position?: Position) => position ? `${position.latitude},${position.longitude}` : ''

/** The city where the phone is; "" if that is unknown. */
export async function currentCity() {
  const position = await locate()
  if (!position.ok) return ''
  const reply = await call(lookUpLocation, { location: format(position.value), type: 1 })
  if (!reply.ok) toast(reply.msg)
  return reply.ok ? parse(Place, reply.data).ad_info.city : ''
}

/** Places to suggest for a post. Undefined if the request fails. */
export async function placesNear(position?: Position) {
  const reply = await call(lookUpLocation, { location: format(position), type: 1, get_poi: 1, poi_options: 'address_format=short;radius=500;policy=4' })
  return reply.ok ? parse(PlaceNames, reply.data) : undefined
}
