import { accAdd, cents, yuanNumber } from '@/common/utils/money'
import { startOfDay, today } from '@/common/utils/time'
import type { KttSku } from './api'

/** A text was typed into its row; a number was computed from the uniform mark-up. */
export type MarkUp = string | number

export interface GroupForm {
  title: string
  /** As "2026-01-31"; empty until chosen. */
  startTime: string
  endTime: string
  /** By `spec_sku`. */
  markUps: Record<string, MarkUp>
}

const DEFAULT_DAYS = 90

const isAmount = (text: string) => /^(?:\d+\.?\d{0,2}|\.\d{1,2})$/.test(text.trim())

/** The same mark-up for each unit of every specification. */
export const uniformMarkUps = (skus: KttSku[], perUnit: string) =>
  Object.fromEntries(skus.map(sku => [sku.spec_sku, isAmount(perUnit) ? yuanNumber(cents(perUnit) * sku.spec_quantity) : 0]))

export const groupPrice = (sku: KttSku, markUp: MarkUp) => accAdd(sku.sale_price.spec_total_price, markUp)

export function groupProblem({ title, startTime, endTime, markUps }: GroupForm) {
  if (!title.trim()) return '请输入活动标题'
  if (!startTime !== !endTime) return '请检查时间设置'
  if (Object.values(markUps).some(markUp => typeof markUp === 'number' ? !markUp : !isAmount(markUp))) return '请检查加价金额'
}

/** From the first second of the start date to the last of the end date. */
export function periodOf({ startTime, endTime }: Pick<GroupForm, 'startTime' | 'endTime'>) {
  const days = endTime ? 1 : DEFAULT_DAYS + 1
  return { start_time: startOfDay(startTime || today()), end_time: startOfDay(endTime || today()) + days * 86_400 - 1 }
}
