import { computed, reactive, ref, watch } from 'vue'
import { getVerifyCode } from '@/account/api'
import { useLoad } from '@/common/composables/use-load'
import { useSendOnce } from '@/common/composables/use-send-once'
import { sleep } from '@/kit/sleep'
import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { bankRegistration, registerBankCard } from './api'
import { firstGap, formOf, isSubmitted, toRegistration } from './bank-form'
import { followRecord } from './follow-record'

/** The bank card's form. It lives in memory only. */
export function useBankAccount() {
  const form = reactive(formOf())
  const stored = useLoad(() => call(bankRegistration))
  /** Accepted, while the server's record of it has not arrived yet. */
  const isAccepted = ref(false)
  const acceptedCount = ref(0)

  /** The form opens after the first answer of any kind. */
  const isReady = ref(false)
  watch(() => stored.state, () => isReady.value = true)

  watch(() => stored.data, (record, earlier) => {
    if (!record) return
    if (isAccepted.value || isSubmitted(record)) Object.assign(form, formOf(record))
    else followRecord(form, formOf(record), formOf(earlier))
    isAccepted.value = false
  })

  const { send } = useSendOnce<unknown>('bank-card', {
    onSuccess(_, msg) {
      toast(msg)
      isAccepted.value = true
      acceptedCount.value++
      void stored.load()
    },
    async check() {
      const reply = await call(bankRegistration)
      if (!reply.ok) return 'unknown'
      return isSubmitted(reply.data) ? { data: undefined } : 'not-done'
    },
  })

  /** There may be a registration, which a new one must not replace. */
  const isUnanswered = () => !stored.data && !stored.error && stored.state !== 'ended'

  async function submit() {
    const gap = firstGap(form)
    if (gap) return toast(gap)
    // A later answer must not send the form: the shopper may be editing it by then.
    if (isUnanswered()) await Promise.race([stored.load(), sleep(REQUEST_TIMEOUT)])
    if (isUnanswered() || isSubmitted(stored.data)) return
    await send(() => call(registerBankCard, toRegistration(form, stored.data)))
  }

  return reactive({
    form,
    stored,
    isReady,
    acceptedCount,
    isSubmitted: computed(() => isAccepted.value || isSubmitted(stored.data)),
    phone: computed(() => form.mobile),
    requestCode: () => call(getVerifyCode, { phone: form.mobile }),
    submit,
  })
}
