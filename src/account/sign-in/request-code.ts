import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { CodeFor } from '../api'
import { registerSendCode, sur_type } from '../api'

/** Requests an SMS code without a session. The server validates the number. */
export async function requestCode(user_phone: string, state: CodeFor) {
  const reply = await call(registerSendCode, { user_phone, state, sur_type })
  toast(reply.msg, { ms: 2000 })
  return reply.ok
}
