import type { TradeType } from '@/goods/api'
import { identityNeeded } from '@/goods/api'
import type { GiftClaimForm } from './api'

export const asksForIdNumber = (trade?: TradeType) => identityNeeded(trade) > 0
export const asksForIdPhotos = (trade?: TradeType) => identityNeeded(trade) === 2

/** The first thing that is missing. The phone number, and the ID number for bonded goods, are left to the server. */
export function claimProblem(form: GiftClaimForm, trade?: TradeType): string | undefined {
  if (!form.username) return '请填写收货人姓名'
  if (!form.province || !form.city || !form.district) return '请选择所在地区'
  if (!form.address) return '请填写详细地址'
  if (asksForIdNumber(trade) && trade !== 1 && !form.id_card) return '请填写身份证号码'
  if (!asksForIdPhotos(trade)) return undefined
  if (!form.id_card_front_img) return '请上传身份证正面照片'
  return form.id_card_back_img ? undefined : '请上传身份证反面照片'
}
