import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { CodeFor } from '../api'
import { registerSendCode, sur_type } from '../api'

/** Has a code sent to a phone that is not signed in. The shop judges the number. */
export async function requestCode(user_phone: string, state: CodeFor) {
  const reply = await call(registerSendCode, { user_phone, state, sur_type })
  toast(reply.msg, { ms: 2000 })
  return reply.ok
}
