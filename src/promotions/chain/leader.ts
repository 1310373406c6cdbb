/*
 * Decides what the recruitment button says and whether an application can be sent. Both helpers
 * work by order: the button takes the first state that applies, and the form reports the first
 * entry of its list that fails. The phone has two entries, so an empty one and a malformed one get
 * different messages.
 */
import { firstProblem } from '@/common/utils/first-problem'
import { isAssignedMobile, isLandline } from '@/common/utils/phone-number'
import type { LeaderApplicationForm, LiveRelayEvent } from './api'
import { RelayApplyState } from './api'

/** The recruitment page's button. With a `refusal` it does not open the form. */
export function applyButton({ live_end_time, live_type, getRelayGroupDetail: { relay_type } }: LiveRelayEvent): { text: string, refusal?: string, strong?: true } {
  // An event that ends this very second is already over, and one both over and closed is reported
  // as over.
  if (live_end_time <= Date.now() / 1000) return { text: '活动已结束', refusal: '活动已结束' }
  if (live_type === 1) return { text: '活动已关闭', refusal: '活动已关闭' }
  if (relay_type === RelayApplyState.waiting) return { text: '申请中', refusal: '申请中,请勿重复申请' }
  // States other than waiting and `mayApplyAgain` count as a first application.
  return relay_type === RelayApplyState.mayApplyAgain ? { text: '再次申请' } : { text: '申请加入', strong: true }
}

/** The first thing wrong with an application. */
export const applicationProblem = (form: LeaderApplicationForm) => firstProblem([
  [form.relay_name.trim(), '请输入姓名'],
  [form.relay_phone, '请输入手机号'],
  [isLandline(form.relay_phone) || isAssignedMobile(form.relay_phone), '请输入正确的电话'],
  [form.relay_area_path && form.relay_area_path_alias, '请选择省市区'],
  [form.relay_area_detail.trim(), '请输入详细地址'],
  [form.relay_num.trim(), '请输入群人数'],
  [form.content.trim(), '请输入备注'],
])
