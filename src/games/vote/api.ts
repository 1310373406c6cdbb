import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer, Shape } from '@/shell/schema'
import { anything, id, isRecord, list, mapped, number, optional, parse, required, text } from '@/shell/schema'

interface Paging { page: number, size: number }

/** Several URLs in one text. */
export const splitUrls = (urls: string) => urls.split(',').filter(Boolean)

export const EntryStatus = { inReview: 0, approved: 1, refused: 2 } as const

const EntryFields = { name: text, age: text, sex: text, nationality: text, phone: text, id_card: text, description: text, profile: text, artifact: text, artifact_video: text }
export type EntryFields = Infer<typeof EntryFields>

/** The shopper's own state in an event. `join_status` is 2 or more once they have enrolled. */
export const Participation = { join_status: number, join_info: optional({ ...EntryFields, id, status: optional(number), status_txt: text }) }
export type Participation = Infer<typeof Participation>

const VoteTimes = { apply_start_time: number, apply_end_time: number, vote_start_time: number, vote_end_time: number }
export type VoteTimes = Infer<typeof VoteTimes>

const EventSummary = { id: required(id), event_name: text, banner: text, area: { associated_path_alias: text }, player_ticket_count: number }
export type EventSummary = Infer<typeof EventSummary>

const SharedEvent = { ...VoteTimes, share_title: text, share_img: text }
const VoteEvent = { ...EventSummary, ...SharedEvent, player_count: number, rule: text, op: Participation }
export type VoteEvent = Infer<typeof VoteEvent>

/** Id 0: the current event. The shopper's own entry in it holds an identity number. */
export const voteEvent = query<{ id: Id }>('GET /api/vote/event', { cache: 'no-store' }).returns(optional(VoteEvent))
export const pastEvents = query<Paging>('GET /api/vote/event_list').returns({ data: list(EventSummary) })

const VotePlayer = {
  id: required(id),
  event_id: id,
  player_no: text,
  name: text,
  profile: mapped(text, splitUrls),
  player_ticket_count: number,
  /** 1: the shopper may vote for this player now. 0: has done so. */
  op: { vote_status: optional(number) },
}
export type VotePlayer = Infer<typeof VotePlayer>

/** Its page updates the players in place by itself. */
export const votePlayers = query<Paging & { event_id: Id, query: string }>('GET /api/vote/event_player', { shared: true }).returns({ data: list(VotePlayer) })
export const votePlayer = query<{ id: Id }>('GET /api/vote/event_player/:id')
  .returns(optional({ ...VotePlayer, description: text, artifact: mapped(text, splitUrls), artifact_video: text, event: SharedEvent }))

/** An entry that is sent again also carries its id and whatever else it came with. */
export const enrol = mutation<EntryFields & { event_id: Id, id?: Id }>('POST /api/vote/event_player')
export const castVote = mutation<{ event_id: Id, player_id: Id }>('POST /api/vote/event_player_ticket')

/** These lists come bare or inside `data`. */
const rows = <Row extends Shape>(row: Row) => mapped(anything, sent => parse(list(row), isRecord(sent) && 'data' in sent ? sent.data : sent))

export const ranking = query<Paging & { event_id: Id }>('GET /api/vote/event_player_ranking').returns(rows({ user: { avatar: text }, name: text, player_no: text, vote_total: number }))
export const receivedVotes = query<Paging & { player_id: Id }>('GET /api/vote/event_player_ticket').returns(rows({ user: { avatar: text, username: text }, create_time: text }))
export const voteCount = query<{ player_id: Id }>('GET /api/vote/event_player_ticket_count').returns({ playerTicketPeopleCount: optional(number), playerTicketCount: optional(number) })
