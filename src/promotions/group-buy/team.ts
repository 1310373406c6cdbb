/*
 * Turns a group's reply into the row of seats, the headline and the actions for one viewer.
 * Whether the viewer is a member and how many seats are missing are worked out once and steer all
 * three results. Text and actions choose separately, so their order of checks differs.
 */
import type { Seat } from '../TeamCard.vue'
import type { Team } from './api'

const MOST_AVATARS = 5

export type TeamAction = 'join' | 'open' | 'invite' | 'order' | 'shop'

/** What the viewer sees of a group. Guests are undefined: their reply describes the sharer, so it says nothing about them. */
export function describeTeam({ groupInfo, qualifications, user_info }: Team, viewer: { avatar?: string } | undefined) {
  const missing = groupInfo.surplus_number
  const isMember = Boolean(viewer && groupInfo.grouping)
  // A limit other than 0 or 1 keeps a signed-in viewer from joining.
  const mayJoin = !viewer || qualifications.limit === 0 || (qualifications.limit === 1 && qualifications.user_attribute === 'new')

  const members = user_info.map(({ avatar }, i): Seat => ({ kind: i ? 'member' : 'leader', avatar }))
  // Five members fit as they are; six become 1, 2, 3, a gap and 6.
  const seats: Seat[] = members.length > MOST_AVATARS ? [...members.slice(0, 3), { kind: 'gap' }, members.at(-1)!] : members
  // Added after the shortening, so the viewer's seat is never the one cut out. `members` is a new
  // array, so the reply is not changed.
  if (missing && !isMember) seats.push({ kind: 'viewer', avatar: viewer?.avatar ?? '' })

  function text() {
    // Comes before the check for a full group, so an old user reads this advice even when no seat
    // is left.
    if (viewer && qualifications.limit === 1 && qualifications.user_attribute === 'old') return '你是老用户,请直接开团'
    if (!missing) return '本团已完结'
    return isMember ? `再邀 ${missing} 人，超值商品马上到手！` : `还差 ${missing} 人，快点加入拼团吧！`
  }
  function actions(): TeamAction[] {
    if (isMember) return missing ? ['invite', 'order'] : ['order']
    if (!missing) return ['shop']
    return [mayJoin ? 'join' : 'open']
  }
  return { seats, text: text(), actions: actions() }
}
