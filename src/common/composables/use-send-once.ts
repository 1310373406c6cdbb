import type { MaybeRefOrGetter } from 'vue'
import { computed, ref, toValue, watch } from 'vue'
import { onShow, usePage } from '@/kit/page'
import type { PagePath } from '@/kit/route'
import { sleep } from '@/kit/sleep'
import { clearToast, REQUEST_TIMEOUT, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { SETTLE_TIME } from '@/shell/changes'
import { store } from '@/shell/store'
import type { Receiver } from '../utils/attempt-receivers'
import { addReceiver, receiverOf } from '../utils/attempt-receivers'
import type { Attempt } from '../utils/open-attempts'
import { RESEND_DELAY, useOpenAttempts } from '../utils/open-attempts'
import { explainUnknownResult, unknownResultText } from '../utils/unknown-result'
import type { Refusal } from './use-request'

/**
 * `{ data }`: it went through, and `onSuccess` gets this data, but a partial result only once the server must have finished.
 * `unknown`: the server could not be asked.
 */
export type CheckResult<Data> = { data: Data, isPartial?: boolean } | 'not-done' | 'unknown'

export interface SendOnceOptions<Data, Memo = void> {
  /** The verb in the texts for the shopper: "提现" gives "提现结果尚未确认，请勿重复提现". */
  action?: string
  /**
   * Runs once for a request that went through, however late: on the newest open page that shares a key with it, else on the
   * one that sent it. `isSender`: this page sent it, so the shopper has just seen what it was for.
   */
  onSuccess: (data: Data, msg: string, memo: Memo, isSender: boolean) => unknown
  /** Replaces the toast with the server's text. */
  onRefused?: (refusal: Refusal) => unknown
  /** Asks the server what became of an unanswered request. Without it, only the shopper can decide to send again. */
  check?: (memo: Memo) => Promise<CheckResult<Data>>
  /** The page where the shopper can look the result up. */
  records?: PagePath
}

/** Its shopper is told at the next sign-in. */
const hasSessionEnded = (reply: Reply<unknown>) => !reply.ok && reply.reason === 'session' && !reply.code

const orTimeout = <T>(work: T) => Promise.race([work, sleep(REQUEST_TIMEOUT)])

/**
 * For a request that must not take effect twice: an order, a payment, a withdrawal, a transfer, a draw, a claim.
 * `key` names the thing (several, if one request covers several), so that it stays protected when its page is reopened,
 * and on any other page for one of these things.
 *
 * After a lost connection or 15 s without a reply, the shopper is told that the result is unknown. `send` then sends nothing
 * until `check` finds that the request failed, or, a minute after it, the shopper confirms sending again.
 */
export function useSendOnce<Data, Memo = void>(key: MaybeRefOrGetter<string | string[]>, { action = '提交', onSuccess, onRefused, check, records }: SendOnceOptions<Data, Memo>) {
  const page = usePage()
  const attempts = useOpenAttempts()
  const owner = () => `${store.userInfo.id}:`
  const keys = () => [toValue(key)].flat().map(one => owner() + one)
  /** This shopper's request for one of these things, from any page, whose outcome isn't known yet. */
  const open = computed(() => attempts.find(keys()))
  /** The checks and callbacks that run here because of it. */
  const tasks = ref(0)
  const busy = computed(() => tasks.value > 0 || open.value?.status === 'sending')
  const sentHere = new WeakSet<Attempt>()
  /** False once its shopper has signed out. */
  const isOwn = (attempt: Attempt) => attempt.keys[0].startsWith(owner())

  async function whileBusy(task: unknown) {
    tasks.value++
    try { await orTimeout(task) }
    finally { tasks.value-- }
  }

  const self: Receiver = {
    keys,
    async receive(reply, attempt) {
      if (reply.ok) await whileBusy(onSuccess(reply.data, reply.msg, attempt.memo as Memo, sentHere.has(attempt)))
      else if (reply.reason === 'refused') await whileBusy(onRefused ? onRefused(reply) : toast(reply.msg))
    },
  }
  addReceiver(self)

  async function settle(attempt: Attempt, reply: Reply<Data>) {
    if (attempt.status === 'settled') return
    attempt.status = 'settled'
    attempts.remove(attempt)
    await (receiverOf(attempt) ?? self).receive(reply as Reply<never>, attempt)
  }

  async function runCheck(attempt: Attempt): Promise<void> {
    attempts.correctClock(attempt)
    if (!check || !isOwn(attempt)) return
    const activeFor = attempt.activeUntil - Date.now()
    const result = await check(attempt.memo as Memo)
    if (attempt.status === 'settled' || !isOwn(attempt)) return
    if (typeof result === 'object' && (activeFor <= 0 || !result.isPartial)) {
      // After a lost connection the client's toast says that it failed.
      clearToast()
      return settle(attempt, { ok: true, data: result.data, msg: '' })
    }
    attempt.status = result === 'not-done' && activeFor <= 0 ? 'failed' : 'unknown'
    if (result !== 'unknown' && activeFor > 0 && activeFor <= SETTLE_TIME) await sleep(activeFor).then(() => runCheck(attempt))
  }

  /** Tells the shopper that the result is unknown. True: they want to send again all the same. */
  async function explain(attempt: Attempt, mayResend = false): Promise<boolean> {
    if (!isOwn(attempt)) return false
    if (!page.isTop()) {
      toast(unknownResultText(action, mayResend), { ms: 3000 })
      return false
    }
    const known = new AbortController()
    const stop = watch(() => attempt.status, () => known.abort())
    const choice = await explainUnknownResult(action, { check: Boolean(check), records: Boolean(records), resend: mayResend }, known.signal)
    stop()
    if (choice === 'check') void recheck()
    if (choice === 'records') page.navigateTo(records!, { lookup: 1 })
    return choice === 'resend'
  }

  async function checkAndReport(attempt: Attempt) {
    await whileBusy(runCheck(attempt))
    if (attempt.status === 'failed') toast(`${action}失败，请重新${action}`, { ms: 2000 })
    if (attempt.status === 'unknown') void explain(attempt)
  }

  async function recheck() {
    if (open.value && !busy.value) await checkAndReport(open.value)
  }

  async function canSend(): Promise<boolean> {
    const attempt = open.value
    if (busy.value) return false
    if (!attempt) return true
    // An earlier verdict no longer counts: the server may have finished since.
    attempt.status = 'unknown'
    await whileBusy(runCheck(attempt))
    const { status } = attempt as Attempt
    const isClear = status === 'failed' || (status === 'unknown' && await explain(attempt, Date.now() - attempt.sentAt >= RESEND_DELAY))
    if (!isClear || !page.isTop()) return false
    attempts.remove(attempt)
    // Another one may cover some of the same things.
    return canSend()
  }

  async function send(request: () => Promise<Reply<Data>>, memo: Memo): Promise<'done' | 'refused' | 'unknown' | 'not-sent'> {
    if ((open.value && !await canSend()) || busy.value) return 'not-sent'
    const attempt = attempts.add(keys(), memo)
    sentHere.add(attempt)
    const answered = Promise.resolve().then(request).catch((error): Reply<Data> => {
      console.error(error)
      return { ok: false, reason: 'offline', msg: '' }
    })
    const settled = answered.then((reply) => {
      if (hasSessionEnded(reply)) return void Object.assign(attempt, { status: 'unknown', activeUntil: attempt.sentAt + RESEND_DELAY })
      if (reply.ok || reply.reason !== 'offline') return settle(attempt, reply)
      attempt.activeUntil = Date.now() + SETTLE_TIME
    })
    const reply = await orTimeout(answered)
    if (attempt.status === 'sending' && (!reply || (!reply.ok && reply.reason === 'offline'))) {
      attempt.status = 'unknown'
      // After a timeout the shopper has waited long enough: the check runs behind the dialog.
      if (reply) await checkAndReport(attempt)
      else void Promise.all([explain(attempt), runCheck(attempt)])
      return 'unknown'
    }
    await settled
    if (attempt.status === 'unknown') return 'unknown'
    return reply?.ok ? 'done' : 'refused'
  }

  onShow(() => { if (open.value?.status === 'unknown' && !busy.value) void runCheck(open.value) })

  return {
    /**
     * Sends the request, unless one is under way or its result is unknown. Pass a plain `call`, without a timeout.
     * `check` and `onSuccess` get `memo` back, even on another page or after a restart. It is stored: no personal data.
     */
    send,
    /** The test that `send` starts with, for a flow that asks for something else first, such as a password. */
    canSend,
    /** Runs `check` and tells the shopper what it found. */
    recheck,
    busy,
    /** Show this on the page, and lock what the request was built from. */
    isUnknown: computed(() => open.value?.status === 'unknown'),
  }
}
