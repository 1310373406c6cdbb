import { computed, reactive, watch } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { userCashDetail } from '../withdrawal/api'
import { ALREADY_BOUND, bindAlipay, sendAlipayCode } from './api'

/** The Alipay form, which starts with the account that is bound. */
export function useAlipayAccount() {
  const page = usePage()
  const form = reactive({ user_phone: '', user_alipay_name: '', code: '' })
  const stored = useLoad(() => call(userCashDetail), { onRefused: toastRefusal(1500) })

  watch(() => stored.data?.GetUserInfo, (account) => {
    form.user_phone ||= account?.user_alipay_number ?? ''
    form.user_alipay_name ||= account?.user_alipay_name ?? ''
  })

  async function requestCode() {
    const reply = await call(sendAlipayCode, { user_phone: form.user_phone })
    return !reply.ok && reply.reason === 'refused' && reply.code === ALREADY_BOUND ? { ...reply, msg: '该号码已被绑定！' } : reply
  }

  async function submit() {
    const gap = (!form.user_phone && '请输入支付宝账号') || (!form.code && '请输入短信验证码') || (!form.user_alipay_name && '请输入真实姓名')
    if (gap) return toast(gap, { ms: 2000 })
    const reply = await call(bindAlipay, { ...form })
    if (!reply.ok) return toast(reply.msg)
    // The page stays in the stack, and must not offer the used code again.
    form.code = ''
    await leaveWithToast(page, '绑定成功', { kind: 'success', ms: 2000, delay: 2000, to: () => page.navigateTo('/pages_distribution/distribution/distribution') })
  }

  return reactive({ form, stored, phone: computed(() => form.user_phone), requestCode, submit })
}
