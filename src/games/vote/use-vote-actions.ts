/*
 * Gives a page the vote for a player and the poster that leads to an event or a player. Both ask
 * for a login first and send nothing without it. A vote runs through `useSendOnce`, which can look
 * the player up again when the outcome is unclear, and `onVoted` lets the page refresh itself
 * after a success.
 */
import { computed, ref } from 'vue'
import { useSendOnce } from '@/common/composables/use-send-once'
import { shareCode } from '@/common/poster/api'
import { useSharePoster } from '@/common/poster/use-share-poster'
import { requireLogin } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { writeScene } from '@/shell/scene'
import type { Id } from '@/shell/schema'
import type { ShareContent } from '@/shell/share'
import { sharerIds } from '../sharer'
import type { VotePlayer } from './api'
import { castVote, votePlayer } from './api'

/**
 * The paths have no leading slash, as the poster's code request takes them; `shareContent` puts
 * one in front for links.
 */
const PAGES = { vote: 'pages_microPage/voteActive/voteInfo', player: 'pages_microPage/voteActive/playerInfo' }

/** What a link or poster leads to: an event or one of its players. */
export interface ShareTarget { kind: keyof typeof PAGES, id: Id }

export const shareContent = (title: string, { kind, id }: ShareTarget): ShareContent => ({ title, path: `/${PAGES[kind]}`, query: { id, ...sharerIds() } })

/** Voting and sharing, on an event's page and on a player's. */
export function useVoteActions(onVoted: () => Promise<void>) {
  const page = usePage()
  const { poster, showPoster } = useSharePoster()
  const player = ref<Id>()
  const { busy, send } = useSendOnce<unknown, Id>('vote', {
    action: '投票',
    onSuccess(_, msg) {
      toast(msg || '投票成功')
      return onVoted()
    },
    // A refused lookup tells nothing about the vote, so it must not pass for one that was not
    // cast.
    async check(id) {
      const reply = await call(votePlayer, { id })
      if (!reply.ok) return 'unknown'
      return reply.data?.op.vote_status === 0 ? { data: undefined } : 'not-done'
    },
  })
  // `player` keeps its id after a vote has ended, so it means something only while `busy` is true.
  const votingFor = computed(() => busy.value ? player.value : undefined)

  async function vote({ event_id, id }: VotePlayer) {
    if (!await requireLogin(page, '投票之前需要登录')) return
    player.value = id
    // The id is passed a second time because `check` receives it from there.
    await send(() => call(castVote, { event_id, player_id: id }), id)
  }

  async function makePoster({ kind, id }: ShareTarget, bg: string) {
    if (!await requireLogin(page, '分享之前需要登录')) return
    await showPoster(() => call(shareCode, { is_get_new: 1, page: PAGES[kind], scene: writeScene(kind, { id, ...sharerIds() }) }), qrcode => ({
      width: 280,
      height: 450,
      items: [
        ...bg ? [{ picture: bg, x: 0, y: 0, width: 280, height: 450 }] : [],
        { picture: qrcode, x: 100, y: 345, width: 79.5, height: 79.5 },
      ],
    }))
  }

  return { busy, votingFor, vote, poster, makePoster }
}
