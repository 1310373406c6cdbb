import { REQUEST_TIMEOUT, SLOW_NETWORK, toast } from '@/kit/toast'
import type { Call, Reply } from '@/shell/api'
import { call } from '@/shell/api'

/**
 * Treats a reply that takes longer than `REQUEST_TIMEOUT` as a lost connection, and drops it.
 * For a step that a longer flow must not wait on. A button needs only `useBusy`, under which a late reply still counts.
 */
export function withTimeout<Data>(request: Promise<Reply<Data>>): Promise<Reply<Data>> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      toast(SLOW_NETWORK)
      resolve({ ok: false, reason: 'offline', msg: '' })
    }, REQUEST_TIMEOUT)
    void request.then((reply) => {
      clearTimeout(timer)
      resolve(reply)
    })
  })
}

export const callWithTimeout: Call = (endpoint, ...params) => withTimeout(call(endpoint, ...params))
