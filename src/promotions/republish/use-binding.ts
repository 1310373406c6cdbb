import { computed, reactive, ref } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useCountdown } from '@/common/composables/use-countdown'
import { usePageInterval } from '@/common/composables/use-page-interval'
import { leaveWithToast } from '@/common/utils/guards'
import { pad } from '@/common/utils/time'
import { onShow, usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { config } from '@/shell/config'
import { store } from '@/shell/store'
import { kttAuthCode, kttAuthStatus } from './api'

/** With half a second to spare, so that a tick that comes a little late still shows its own second. */
const CODE_LIFETIME = 60_500
const POLL_EVERY = 5000

export const requestAuthStatus = () => call(kttAuthStatus, { user_id: store.userInfo.id, shop_id: store.userInfo.shop_id })

/** A QR code that authorizes the shopper's account on the external platform. The page closes once the binding has arrived. */
export function useBinding() {
  const page = usePage()
  const code = ref<{ url: string, expires: number, isAwaited: boolean }>()
  const countdown = useCountdown(() => code.value?.expires)

  const { run } = useBusy()
  const renew = () => run(async () => {
    const done = loading()
    const reply = await call(kttAuthCode, { success_redirect_url: `${config.webUrl}#/pages_microPage/ktt/Authorization`, is_return_qrcode_url: 1 })
    done()
    if (!page.isOpen()) return
    if (!reply.ok) return toast(reply.msg, { ms: 2000 })
    code.value = { url: reply.data, expires: Date.now() + CODE_LIFETIME, isAwaited: true }
    void poll()
  })

  async function poll() {
    const current = code.value
    if (!current?.isAwaited) return
    const reply = await requestAuthStatus()
    if (code.value !== current || !current.isAwaited || !page.isOpen()) return
    current.isAwaited = reply.ok ? !['bound', 'declined'].includes(reply.data) : reply.reason === 'offline'
    if (!reply.ok) toast(reply.msg, { ms: 2000 })
    else if (reply.data === 'bound') await leaveWithToast(page, '授权成功', { ms: 1000, delay: 1000 })
  }
  // The last tick falls together with the expiry, and may come before the countdown's.
  const pollWhileValid = () => code.value!.expires - Date.now() >= 1000 ? poll() : undefined
  usePageInterval(pollWhileValid, () => code.value?.isAwaited && !countdown.over ? POLL_EVERY : 0)
  // The code is scanned in another app. Polling rests meanwhile, and the code may have expired by the shopper's return.
  onShow(poll)
  void renew()

  return reactive({
    url: computed(() => code.value?.url),
    isExpired: computed(() => countdown.over),
    seconds: computed(() => pad(Math.floor(countdown.left / 1000))),
    renew,
  })
}
