import { useSendOnce } from '@/common/composables/use-send-once'
import { requireLogin } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { VotePlayer } from './api'
import { castVote, votePlayer } from './api'

/** `votes`: how many the player had before. */
interface Sent { id: Id, votes: number }

/** Votes for one player. */
export function useVote(playerId: () => Id | undefined, onVoted: () => unknown) {
  const page = usePage()
  const { busy, send } = useSendOnce<unknown, Sent>(() => `vote:${playerId()}`, {
    action: '投票',
    onSuccess(_, msg) {
      toast(msg || '投票成功')
      return onVoted()
    },
    async check({ id, votes }) {
      const reply = await call(votePlayer, { id })
      if (!reply.ok || !reply.data) return 'unknown'
      // The shopper's votes may have gone to others meanwhile, so the player's button alone proves nothing.
      if (reply.data.player_ticket_count <= votes) return 'not-done'
      // With several votes for one player, the new ones may be from others.
      return reply.data.op.vote_status === 0 ? { data: undefined } : 'unknown'
    },
  })

  async function vote({ event_id, id, player_ticket_count }: VotePlayer) {
    if (await requireLogin(page, '投票之前需要登录')) await send(() => call(castVote, { event_id, player_id: id }), { id, votes: player_ticket_count })
  }
  return { busy, vote }
}
