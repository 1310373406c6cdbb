/*
 * Derives from an event's four times which phase it is in, and from that what its buttons say and
 * do. `phaseOf` comes first; its phase then picks a row of `PHASE_TEXTS` and steers `voteButton`
 * and `entryButton`, which add the shopper's own state. Nothing is stored here, so a caller has to
 * ask again once `until` has passed.
 */
import type { Participation, VotePlayer, VoteTimes } from './api'
import { EntryStatus } from './api'

export const VotePhase = { announced: 1, enrolling: 2, waiting: 3, voting: 4, ended: 5 } as const
export type VotePhase = typeof VotePhase[keyof typeof VotePhase]

/** The phase now, and the time in seconds at which it ends. Where the two windows overlap, enrolment comes first. */
export function phaseOf({ apply_start_time, apply_end_time, vote_start_time, vote_end_time }: VoteTimes): { phase: VotePhase, until?: number } {
  // Whole seconds make both windows include their end: with an end of 200, the moment 200.9 still
  // counts as 200.
  const now = Math.floor(Date.now() / 1000)
  // Each test relies on the ones before it having failed, so their order matters. With enrolment
  // from 100 to 200 and voting from 150 to 400, second 180 is enrolment and 201 goes straight to
  // voting.
  if (now < apply_start_time) return { phase: VotePhase.announced, until: apply_start_time }
  if (now <= apply_end_time) return { phase: VotePhase.enrolling, until: apply_end_time }
  if (now < vote_start_time) return { phase: VotePhase.waiting, until: vote_start_time }
  if (now <= vote_end_time) return { phase: VotePhase.voting, until: vote_end_time }
  return { phase: VotePhase.ended }
}

/** The countdown's label, and the buttons of the current event, of a player's card and of a player's page. */
export const PHASE_TEXTS = {
  [VotePhase.announced]: { countdown: '距离报名开始还有:', event: '报名未开始', card: '报名未开始', player: '投票未开始' },
  [VotePhase.enrolling]: { countdown: '距离报名结束还有:', event: '去报名', card: '投票未开始', player: '投票未开始' },
  [VotePhase.waiting]: { countdown: '距离投票开始还有:', event: '投票未开始', card: '投票未开始', player: '投票未开始' },
  [VotePhase.voting]: { countdown: '距离投票结束还有:', event: '去投票', card: '投票', player: '我要投票' },
  [VotePhase.ended]: { countdown: '投票已结束:', event: '投票结束', card: '投票结束', player: '投票结束' },
}

export function voteButton(phase: VotePhase, { op: { vote_status } }: VotePlayer, place: 'card' | 'player') {
  const isVoting = phase === VotePhase.voting
  // The two places treat a missing `vote_status` differently: a card stays active unless the
  // status is 0, a player's page is active only when it is 1. Outside the voting phase neither is
  // active.
  return { label: isVoting && vote_status === 0 ? '已投票' : PHASE_TEXTS[phase][place], isActive: isVoting && (place === 'card' ? vote_status !== 0 : vote_status === 1) }
}

export const approvedEntry = ({ join_info }: Participation) => join_info?.status === EntryStatus.approved ? join_info : undefined

/** The main button of an event's page. */
export function entryButton(phase: VotePhase, op: Participation): { label: string, isGrey: boolean, opens?: 'form' | 'votes' } {
  if (phase === VotePhase.announced) return { label: '报名未开始', isGrey: true }
  if (phase === VotePhase.enrolling) return { label: op.join_status >= 2 ? '我的报名' : '我要报名', isGrey: false, opens: 'form' }
  const isEnded = phase === VotePhase.ended
  // Without an approved entry the button opens nothing. It is grey only if there is no entry at
  // all, so one in review or refused keeps its colour.
  if (!approvedEntry(op)) return { label: isEnded ? '投票结束' : '报名已结束', isGrey: !op.join_info }
  return isEnded ? { label: '我的投票', isGrey: false, opens: 'votes' } : { label: '我的报名', isGrey: false, opens: 'form' }
}
