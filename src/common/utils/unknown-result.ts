import { choose } from '@/kit/dialog'
import { clearToast } from '@/kit/toast'

const CHOICES = ['check', 'records', 'resend'] as const
/** What the shopper can do about a request without a known result: ask the server, look it up, or send it again. */
type Choice = typeof CHOICES[number]

/** `action` is a verb: "提现" gives "提现结果尚未确认，请勿重复提现". */
export const unknownResultText = (action: string, mayResend?: boolean) =>
  mayResend ? `上一次${action}的结果尚未确认，再次${action}可能会重复` : `${action}结果尚未确认，请勿重复${action}`

/** Tells the shopper that the result is unknown, and asks what to do. Abort `signal` once it is known. */
export async function explainUnknownResult(action: string, offers: Partial<Record<Choice, boolean>>, signal?: AbortSignal): Promise<Choice | undefined> {
  // The client's toast after a lost connection would cover the dialog, and it advises trying again.
  clearToast()
  const labels = { check: '重新查询', records: '查看记录', resend: `仍要再次${action}` }
  const choices = CHOICES.filter(choice => offers[choice])
  const index = await choose('提示', choices.map(choice => labels[choice]), unknownResultText(action, offers.resend), {
    cancelText: '我知道了',
    consent: offers.resend ? `我明白可能会重复${action}` : undefined,
    signal,
  })
  return index === undefined ? undefined : choices[index]
}
