import { onScopeDispose } from 'vue'
import type { Reply } from '@/shell/api'
import type { Attempt } from './open-attempts'

/** A page's part in `useSendOnce`, which acts on the outcome of an attempt. */
export interface Receiver {
  keys: () => string[]
  receive: (reply: Reply<never>, attempt: Attempt) => Promise<unknown>
}

/** Newest first. */
let mounted: Receiver[] = []

export function addReceiver(receiver: Receiver) {
  mounted = [receiver, ...mounted]
  onScopeDispose(() => { mounted = mounted.filter(other => other !== receiver) })
}

/** The newest open page that shares a key with the attempt. */
export const receiverOf = (attempt: Attempt) => mounted.find(({ keys }) => keys().some(key => attempt.keys.includes(key)))
