import { endOfToday } from '@/common/utils/time'
import type { Slot } from './api'
import { SlotStatus } from './api'

/** The two lines of a slot's tab. */
export function tabOf({ status, flash_sale_start_num, flash_sale_start_date }: Slot) {
  if (status === undefined) return { label: '', note: '' }
  if (status === SlotStatus.hot) return { label: '热卖中', note: '不能错过' }
  return { label: `${flash_sale_start_num}:00`, note: status === SlotStatus.running ? '抢购中' : flash_sale_start_date }
}

/** What a slot counts down to, in milliseconds. A running one lasts until the next starts, or until the end of the day. */
export function countdownOf({ status, flash_sale_start }: Slot, next: Slot | undefined): { text: string, end?: number } | undefined {
  if (status === SlotStatus.hot) return undefined
  if (status === SlotStatus.coming) return { text: '开始', end: flash_sale_start * 1000 }
  if (status === SlotStatus.running) return { text: '本场结束', end: next ? next.flash_sale_start * 1000 : endOfToday() }
  return { text: '' }
}

export const firstShown = (slots: Slot[]) => Math.max(0, slots.findLastIndex(slot => slot.status === SlotStatus.running))
