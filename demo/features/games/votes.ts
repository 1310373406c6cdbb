/*
 * Runs contests from enrolment through review to voting and ranking. An entry waits for a
 * scheduled review; once approved, it appears in the lists and can receive votes. Counts, rankings
 * and daily limits are all derived from the tickets kept on each player, so a vote is a single
 * insertion there. The contest's `times` decide which phase accepts an entry or a vote, and a
 * review may move them forward.
 */
import { sumBy } from '#demo/core/sum'
import { castVote, enrol, EntryStatus, pastEvents, ranking, receivedVotes, voteCount, voteEvent, votePlayer, votePlayers } from '@/games/vote/api'
import { entryProblem, toForm } from '@/games/vote/entry-form'
import { phaseOf, VotePhase } from '@/games/vote/phase'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, MINUTE, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { banner } from '#demo/media/banners'
import { flyer } from '#demo/media/flyers'
import type { Contest, Player } from './contests'
import { seedContests } from './contests'
import { isToday, REVIEW_TIME } from './payouts'

const VOTES_PER_DAY = 3
/**
 * Indexed by the entry's numeric status, so the order must match `EntryStatus`.
 */
const STATUS_TEXTS = ['待审核', '已通过', '已拒绝']
const RULE = `<p><b>报名</b></p><p>年满18岁即可报名，提交形象照、作品图片和视频，审核通过后参赛。</p><p><b>投票</b></p><p>每人每天有${VOTES_PER_DAY}票，同一位选手每天限投1票。</p><p><b>奖励</b></p><p>前三名获得进口好物礼盒 & 全年包邮。</p>
<p><b>演示说明</b></p><p>报名约${REVIEW_TIME}秒后完成审核。通过后1分钟报名截止，再过1分钟开始投票，投票持续10分钟。</p>`

const approved = ({ players }: Contest) => players.filter(player => player.status === EntryStatus.approved)
/**
 * Number 7 becomes "007". The search compares against this padded form.
 */
const numberOf = (player: Player) => String(player.no).padStart(3, '0')
/**
 * Compares shopper objects by identity; without a shopper it is false.
 */
const votedToday = (player: Player, shopper?: Shopper) => player.tickets.some(({ voter, at }) => voter === shopper && isToday(at))

function eventRecord(contest: Contest, visitor?: Shopper) {
  const { id, name, hue, things, times } = contest
  // Splits after the last "届" that has text behind it: "第三届摄影大赛" gives "第三届" and "摄影大赛". Every
  // contest name must fit this pattern, as a failed match would throw here.
  const [, season, title] = name.match(/(.+届)(.+)/)!
  // The visitor's own entry is found in any status, so `join_info` can also show one that is
  // waiting or refused. Its full fields go to that shopper alone.
  const own = contest.players.find(player => player.shopper === visitor)
  return {
    id,
    event_name: name,
    banner: banner({ hue, tag: season, title, line: '人气由你决定', button: '为TA加油', things: things.slice(0, 4) }),
    area: { associated_path_alias: contest.area },
    ...times,
    player_count: approved(contest).length,
    player_ticket_count: sumBy(approved(contest), player => player.tickets.length),
    rule: RULE,
    share_title: `${name}，快来投票`,
    share_img: flyer({ color: `hsl(${hue} 90% 90%)`, textColor: `hsl(${hue} 62% 32%)`, hue, kicker: 'VOTE FOR ME', title, line: `${season} · 人气由你决定`, things, backdrop: 'arches' }, ['扫码查看参赛作品', '每天都能为TA投票', '前三名赢进口好物礼盒'], { forCode: true }),
    op: { join_status: own ? 2 : 1, join_info: own && { ...own.fields, id: own.id, status: own.status, status_txt: STATUS_TEXTS[own.status] } },
  }
}

/** Without the personal data. */
function playerRecord(player: Player, visitor?: Shopper) {
  // Fields are picked by name, so a new form field stays out of public replies until it is added
  // here.
  const { name, profile, description, artifact, artifact_video } = player.fields
  return { id: player.id, event_id: player.contest.id, player_no: numberOf(player), name, profile, description, artifact, artifact_video, player_ticket_count: player.tickets.length, op: { vote_status: votedToday(player, visitor) ? 0 : 1 } }
}

export function votes({ on, scheduler }: Shop, regular: Shopper, crowd: Shopper[]) {
  const contests = seedContests(regular, crowd)
  const find = (id: Id) => contests.all.find(contest => sameId(contest.id, id))
  const contestOf = (id: Id) => find(id) ?? refuse('活动不存在')
  // Looks among approved players only, so an entry under review cannot be viewed or voted for by
  // its id.
  const playerOf = (id: Id) => contests.all.flatMap(approved).find(player => sameId(player.id, id)) ?? refuse('选手不存在')

  /** Once an entry is approved its contest moves on quickly, so that a visitor can follow it to its end. */
  function review(player: Player, time: number) {
    player.status = Number(player.fields.age) >= 18 ? EntryStatus.approved : EntryStatus.refused
    if (player.status === EntryStatus.refused) return
    const { times } = player.contest
    // Only ever brings the end of enrolment closer. Counted from the review, enrolment ends after
    // 1 minute, and voting runs from minute 2 to minute 12. `times` belongs to the contest, so
    // this moves the schedule for all its players.
    if (times.apply_end_time > time + MINUTE) Object.assign(times, { apply_end_time: time + MINUTE, vote_start_time: time + 2 * MINUTE, vote_end_time: time + 12 * MINUTE })
    // Must follow the change above, since it reads the new start of voting. Twelve votes arrive 20
    // seconds apart, the last 220 seconds after the start.
    crowd.slice(0, 12).forEach((voter, i) => scheduler.at(times.vote_start_time + i * 20, at => player.tickets.unshift({ voter, at })))
  }

  on(voteEvent, ({ id }, { visitor }) => {
    // Without a usable id the contest now in `contests.voting` is shown; an unknown id yields an
    // empty list instead of a refusal.
    const contest = Number(id) ? find(id) : contests.voting
    return contest ? eventRecord(contest, visitor) : []
  })
  // The arrow function matters: passing `eventRecord` straight to `map` would hand it the index as
  // the visitor.
  on(pastEvents, paging => ({ data: paginate(contests.all.filter(({ times }) => times.vote_end_time < now()), paging, 'size').map(contest => eventRecord(contest)) }))
  on(votePlayers, ({ event_id, query, ...paging }, { visitor }) => {
    // Matches part of the name or of the padded number, so "07" finds player 007. A blank query
    // matches everyone.
    const found = approved(contestOf(event_id)).filter(player => player.fields.name.includes(query.trim()) || numberOf(player).includes(query.trim()))
    return { data: paginate(found, paging, 'size').map(player => playerRecord(player, visitor)) }
  })
  on(votePlayer, ({ id }, { visitor }) => ({ ...playerRecord(playerOf(id), visitor), event: eventRecord(playerOf(id).contest) }))

  on(enrol, ({ event_id, id, ...fields }, { shopper }) => {
    const contest = contestOf(event_id)
    if (phaseOf(contest.times).phase !== VotePhase.enrolling) refuse('当前不在报名时间内')
    const own = contest.players.find(player => player.shopper === shopper)
    // One entry per shopper and contest. Only a refused entry can be sent again, and only with its
    // own id.
    if (own && (own.status !== EntryStatus.refused || !sameId(own.id, id))) refuse('您已报名，请勿重复提交')
    const problem = entryProblem(toForm(fields))
    if (problem) refuse(problem)
    // A resubmission updates the existing player in place and so keeps its id, rather than adding
    // a second one.
    const player = own ? Object.assign(own, { fields, status: EntryStatus.inReview }) : contests.addPlayer(contest, shopper, fields, EntryStatus.inReview)
    scheduler.at(now() + REVIEW_TIME, time => review(player, time))
    return null
  })

  on(castVote, ({ player_id }, { shopper }) => {
    const player = playerOf(player_id)
    if (phaseOf(player.contest.times).phase !== VotePhase.voting) refuse('当前不在投票时间内')
    if (votedToday(player, shopper)) refuse('今天已经为TA投过票了')
    // A shopper has at most one vote a day for each player, so counting the players voted for
    // today counts the votes used in this contest.
    if (player.contest.players.filter(other => votedToday(other, shopper)).length >= VOTES_PER_DAY) refuse('今日票数已用完，明天再来吧')
    // Added at the front, which keeps the list of received votes newest first.
    player.tickets.unshift({ voter: shopper, at: now() })
    return withMessage('投票成功')
  })

  // Players with equal votes keep their order in the contest, because the sort is stable.
  on(ranking, ({ event_id, ...paging }) => paginate(approved(contestOf(event_id)).toSorted((a, b) => b.tickets.length - a.tickets.length), paging, 'size')
    .map(player => ({ id: player.id, user: { avatar: player.shopper.avatar }, name: player.fields.name, player_no: numberOf(player), vote_total: player.tickets.length })))
  on(receivedVotes, ({ player_id, ...paging }) => paginate(playerOf(player_id).tickets, paging, 'size')
    .map(({ voter: { avatar, username }, at }) => ({ user: { avatar, username }, create_time: clockTime(at) })))
  on(voteCount, ({ player_id }) => {
    const { tickets } = playerOf(player_id)
    // Someone who votes for the same player on two days counts as one person and two tickets.
    return { playerTicketPeopleCount: new Set(tickets.map(({ voter }) => voter)).size, playerTicketCount: tickets.length }
  })

  return contests
}
