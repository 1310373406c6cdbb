import { usePage } from '@/kit/page'
import type { Reply } from '@/shell/api'
import { leaveWithToast } from '../utils/guards'
import type { Load, LoadOptions } from './use-load'
import { useLoad } from './use-load'

interface OpenEventOptions<Event> extends Pick<LoadOptions, 'immediate' | 'reloads'> {
  closedText: string
  /** By default any record counts as open. */
  isOpen?: (event: Event) => boolean
  /** Shown after a refusal in place of the server's text. */
  refusedText?: string
  /** Starts what depends on the event, such as its goods list. */
  onOpen?: (event: Event) => void
}

/** The usual `isOpen`: now lies between the two times (Unix seconds). */
export function isRunning({ start_time, end_time }: { start_time: number, end_time: number }) {
  const now = Math.floor(Date.now() / 1000)
  return start_time < now && now < end_time
}

/**
 * Loads a page's event; show it with `LoadState`. A closed, absent or refused event is toasted and the page goes back.
 * After a network failure the page stays and offers a retry.
 */
export function useOpenEvent<Data>(request: () => Promise<Reply<Data>>, { closedText, isOpen, refusedText, onOpen, ...options }: OpenEventOptions<NonNullable<Data>>): Load<NonNullable<Data>> {
  const page = usePage()
  let isLeaving = false

  return useLoad(async (): Promise<Reply<NonNullable<Data>>> => {
    const reply = await request()
    if (!reply.ok && reply.reason !== 'refused') return reply
    if (reply.ok && reply.data && (isOpen?.(reply.data) ?? true)) {
      onOpen?.(reply.data)
      return { ...reply, data: reply.data }
    }
    return { ok: false, reason: 'refused', code: 0, msg: reply.ok ? closedText : refusedText ?? reply.msg }
  }, {
    ...options,
    async onRefused({ msg }) {
      if (isLeaving) return
      isLeaving = true
      await leaveWithToast(page, msg)
      isLeaving = false
    },
  })
}
