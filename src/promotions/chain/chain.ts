/*
 * Places a chain event on its time line, words the state of an order row's profit, and checks the
 * form of a new chain. Event times are Unix seconds, so the clock is divided by 1000 before it is
 * compared.
 */
import type { ChainForm, RelayGroupEvent, RelayOrderRow } from './api'

export const MOST_GOODS = 5
export const CREDITED = 3

type Phase = 'upcoming' | 'running' | 'ended'

export function phaseOf({ start_at, end_at }: RelayGroupEvent): Phase {
  const now = Date.now() / 1000
  // The start is inclusive and the end exclusive: for 100 to 200, second 100 is running and second
  // 200 has ended.
  return now >= end_at ? 'ended' : now < start_at ? 'upcoming' : 'running'
}

export function profitState({ status, _status }: RelayOrderRow) {
  // `_status` goes first, so a refund or after-sales case is shown even when `status` is credited.
  if (_status === 12) return '(已退款)'
  if (_status === 10 || _status === 11) return '(售后中)'
  return status === CREDITED ? '' : '(未入账)'
}

/** The first thing wrong with a new chain. Its times are the server's to judge. */
export function chainProblem({ name, start_at, end_at, title, goods_ids }: ChainForm) {
  if (!name.trim()) return '请输入活动名称'
  // Spreading counts code points, so an emoji that takes two UTF-16 units counts once.
  if ([...name].length > 50) return '活动名称不可超过50个字'
  if (!start_at) return '请选择开始时间'
  if (!end_at) return '请选择结束时间'
  if (!title.trim()) return '请输入活动简介'
  if (!goods_ids.length) return '请选择商品'
}
