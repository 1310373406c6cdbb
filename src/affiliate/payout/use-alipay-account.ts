/*
 * Keeps the state behind the Alipay form, from loading the bound account to leaving after a
 * binding. The loaded account flows into `form` through a watcher, and both `requestCode` and
 * `submit` read their values from there.
 */
import { computed, reactive, watch } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { UserCashDetail } from '../withdrawal/api'
import { userCashDetail } from '../withdrawal/api'
import { ALREADY_BOUND, bindAlipay, sendAlipayCode } from './api'
import { followRecord } from './follow-record'

/**
 * Without a reply or an account the fields are empty strings, the same as in an untouched form,
 * which the comparison in `followRecord` depends on.
 */
const accountOf = ({ GetUserInfo: account }: Partial<UserCashDetail> = {}) => ({ user_phone: account?.user_alipay_number ?? '', user_alipay_name: account?.user_alipay_name ?? '' })

/** The Alipay form, which starts with the account that is bound. */
export function useAlipayAccount() {
  const page = usePage()
  const form = reactive({ ...accountOf(), code: '' })
  const stored = useLoad(() => call(userCashDetail), { onRefused: toastRefusal(1500) })

  // On the first load `earlier` is undefined and counts as blank: an empty field takes the
  // account's value, a typed one stays.
  watch(() => stored.data, (newer, earlier) => followRecord(form, accountOf(newer), accountOf(earlier)))

  async function requestCode() {
    const reply = await call(sendAlipayCode, { user_phone: form.user_phone })
    // Just the text changes. The reply remains a refusal, so the caller handles it like the
    // others.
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
