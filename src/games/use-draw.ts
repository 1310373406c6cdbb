import { useSendOnce } from '@/common/composables/use-send-once'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'

/**
 * One play of a prize game at a time, whose reply is shown however late it comes.
 * A lost connection ends the play like any reply: the next one is a new play, and a prize is listed among the shopper's anyway.
 * `animate` runs before `onReply`. Who leaves before its end is told where the prize is.
 */
export function useDraw<Data>(game: string, animate: (reply: Reply<Data>) => Promise<unknown> | undefined, onReply: (reply: Reply<Data>) => unknown) {
  const page = usePage()
  const { send } = useSendOnce<Reply<Data>>(`draw:${game}`, {
    action: '抽奖',
    async onSuccess(reply) {
      if (page.isOpen()) await animate(reply)
      if (page.isOpen()) return onReply(reply)
      toast(reply.ok ? '已开奖，请在我的奖品中查看' : reply.msg, { ms: 3000 })
    },
  })
  return (request: () => Promise<Reply<Data>>) => send(async () => ({ ok: true, data: await request(), msg: '' }))
}
