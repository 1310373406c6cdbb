import type { Refusal } from '@/common/composables/use-request'
import { toast } from '@/kit/toast'

/** An `onRefused` that shows the server's text for this long. */
export const toastRefusal = (ms = 2000) => ({ msg }: Refusal) => toast(msg, { ms })
