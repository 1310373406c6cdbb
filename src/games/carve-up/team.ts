import { readShopTime } from '@/common/utils/time'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { CarveUpEvent, CarveUpTeam, Member } from './api'

const TEAM_LIFETIME = 86_400_000

type TeamState = 'waiting' | 'invited' | 'missed' | 'complete' | 'over'

function stateOf(team: CarveUpTeam, me: Member | undefined): TeamState {
  if (!me) return team.status < 1 ? 'invited' : 'missed'
  return me.status < 1 ? 'waiting' : me.status === 1 ? 'complete' : 'over'
}

export const isMember = (team: CarveUpTeam, shopperId: Id | undefined) => [team, ...team.group].some(({ user }) => sameId(user?.id, shopperId))

/** The server may answer with an earlier team in place of a new one. */
export const isNewTeam = (team: CarveUpTeam, openerId: Id | undefined) => sameId(team.user?.id, openerId) && team.status < 1

/** A team as one shopper sees it, who may have come by a sharer's link. */
export function viewTeam(team: CarveUpTeam, { number_of_friends }: CarveUpEvent, shopperId: Id | undefined, sharerId: Id) {
  const members: Member[] = [team, ...team.group]
  const find = (id: Id | undefined) => members.find(({ user }) => sameId(user?.id, id))
  const createdAt = readShopTime(team.create_time)
  return {
    state: stateOf(team, find(shopperId)),
    /** Undefined for a place that is still free. */
    avatars: Array.from({ length: Math.min(number_of_friends, 5) }, (_, i) => members[i] && (members[i].user?.avatar ?? '')) as (string | undefined)[],
    hasMorePlaces: number_of_friends > 5,
    missing: Math.max(0, number_of_friends - members.length),
    sharer: (find(sharerId) ?? team).user?.username ?? '',
    endsAt: createdAt && createdAt + TEAM_LIFETIME,
  }
}
export type TeamView = ReturnType<typeof viewTeam>
