/*
 * Finds the position to search from, loads the stores for it and words their distance and opening
 * hours. `phonePosition` yields a string even on failure, so its result can go straight to
 * `loadStores`.
 */
import { callWithTimeout } from '@/common/utils/timeout'
import { confirm } from '@/kit/dialog'
import { locate } from '@/kit/services/location'
import { hasAppSettings, openAppSettings } from '@/kit/services/settings'
import type { PickUpStore } from './api'
import { pickUpStores } from './api'

/** "850m", "1.50km". */
export const distanceText = (metres: number) => metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`

/**
 * Ordinary spaces would collapse into one in HTML.
 */
export const openingHours = ({ business_day, business_time }: PickUpStore) => `周${business_day}\u00A0\u00A0${business_time}`

export const NO_POSITION = ','

/**
 * Shared by all callers until the app reloads.
 */
let hasOfferedSettings = false

/** "latitude,longitude". A shopper who has denied the permission is offered the settings once. */
export async function phonePosition(): Promise<string> {
  let position = await locate()
  if (!position.ok && position.reason === 'refused' && hasAppSettings() && !hasOfferedSettings) {
    // Set before the dialog opens, so a call made meanwhile doesn't ask again.
    hasOfferedSettings = true
    if (await confirm({ title: '', text: '需要定位权限', confirmText: '设置' }) && await openAppSettings()) position = await locate()
  }
  return position.ok ? `${position.value.latitude},${position.value.longitude}` : NO_POSITION
}

/** The stores, nearest first. Undefined if the request fails. */
export async function loadStores(locations: string, store_name?: string): Promise<PickUpStore[] | undefined> {
  const reply = await callWithTimeout(pickUpStores, { page: 1, limit: 99999, locations, store_name })
  // Sorts a copy, leaving the reply's own array as it came.
  return reply.ok ? reply.data.toSorted((a, b) => a.distance - b.distance) : undefined
}
