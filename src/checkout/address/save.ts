/*
 * Cleans and checks an address form, then passes the cleaned copy to the `send` function that the
 * caller supplies. A failed check sends nothing. Success and an ended session leave the page;
 * other refusals only show a toast.
 */
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { logout } from '@/shell/store'
import type { AddressForm } from './api'
import { cleanName, MAX_STREET } from './receiver'

const SESSION_ENDED = 'TOKEN失效,请重新登录'

/** Saves an address and leaves the page. The button stays disabled until then, so nothing is saved twice. */
export function useSaving(required: (keyof AddressForm)[], incomplete: string, saved: string) {
  const page = usePage()
  const { busy, run } = useBusy()
  const toConfirm = (form: AddressForm, send: (form: AddressForm) => Promise<Reply<unknown>>) => run(async () => {
    const clean = { ...form, username: cleanName(form.username), address: form.address.trim() }
    // Tests the cleaned values, so a name like "***" becomes empty and counts as missing. A 0
    // counts as missing too.
    if (required.some(field => !clean[field])) return toast(incomplete)
    if (clean.address.length > MAX_STREET) return toast(`详细地址不可超过${MAX_STREET}字`)
    const done = loading('请稍后')
    const reply = await send(clean)
    done()
    if (reply.ok) return leaveWithToast(page, saved, { delay: 1000 })
    // Code, reason and exact text must all match; a 404 with another message is just toasted.
    if (reply.reason !== 'refused' || reply.code !== 404 || reply.msg !== SESSION_ENDED) return toast(reply.msg)
    await leaveWithToast(page, '登录失效，请重新登录', { delay: 500, to() {
      logout()
      page.switchTab('/pages/user/user')
    } })
  })
  return { busy, toConfirm }
}
