import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import type { Call, Reply } from '@/shell/api'
import { call } from '@/shell/api'

/**
 * An answer that keeps the shopper waiting counts as none, so that no button waits for ever.
 * What was asked may be done all the same: `late` hears of it.
 */
export function withTimeout<Data>(asked: Promise<Reply<Data>>, late?: (reply: Reply<Data>) => void): Promise<Reply<Data>> {
  return new Promise((resolve) => {
    let isOver = false
    const timer = setTimeout(() => {
      isOver = true
      toast('网络有点慢，请稍后再试')
      resolve({ ok: false, reason: 'offline', msg: '' })
    }, REQUEST_TIMEOUT)
    void asked.then((reply) => {
      clearTimeout(timer)
      if (isOver) late?.(reply)
      else resolve(reply)
    })
  })
}

/** Asks the shop, and waits no longer than a shopper does. */
export const callWithTimeout: Call = (endpoint, ...params) => withTimeout(call(endpoint, ...params))
