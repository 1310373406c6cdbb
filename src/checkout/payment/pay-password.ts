import { reactive, ref } from 'vue'
import { shopperInfo } from '@/common/api/session'
import { leaveWithToast } from '@/common/utils/guards'
import { callWithTimeout } from '@/common/utils/timeout'
import { onShow, usePage } from '@/kit/page'
import { toast } from '@/kit/toast'

/** Opens the sheet for the payment password. A shopper without one sets it first. */
export function usePayPassword() {
  const page = usePage()
  const isAsking = ref(false)
  const forget = () => page.navigateTo('/pages_user/edit_msg/props/edit_passWord')

  /** Undefined if it could not be loaded. */
  let hasPassword: Promise<boolean | undefined>
  async function getPayPassword() {
    const reply = await callWithTimeout(shopperInfo)
    if (!reply.ok) toast(reply.msg)
    return reply.ok ? reply.data.pay_password : undefined
  }
  // It may have been set on another page.
  onShow(() => { hasPassword = getPayPassword() })

  async function ask() {
    if (await hasPassword === undefined) hasPassword = getPayPassword()
    const has = await hasPassword
    if (has === false) await leaveWithToast(page, '请先设置支付密码', { delay: 300, to: forget })
    else isAsking.value = has === true
  }

  return reactive({ isAsking, ask, forget })
}
