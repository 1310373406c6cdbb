/*
 * Creates contests whose phases are set by an offset in days from the present, and fills them with
 * players, pictures and votes. The figures come from formulas on the contest and the player's
 * place, not from chance. Contests hold their players and players point back to their contest, so
 * either can be reached from the other.
 */
import type { EntryFields, VoteTimes } from '@/games/vote/api'
import { EntryStatus } from '@/games/vote/api'
import { DAY, HOUR, MINUTE, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import type { Shopper } from '#demo/core/shoppers'
import { picture } from '#demo/media/pictures'
import { video } from '#demo/media/videos'

/**
 * `contest` closes a circle with `Contest.players`, so an answer has to pick fields:
 * `JSON.stringify` would throw on the whole object.
 */
export interface Player { id: number, no: number, contest: Contest, shopper: Shopper, fields: EntryFields, status: number, tickets: { voter: Shopper, at: number }[] }
export interface Contest { id: number, name: string, area: string, hue: number, things: string[], times: VoteTimes, players: Player[] }

const THEMES = {
  pets: { name: '萌宠之星', hue: 28, things: ['cat-face', 'dog-face', 'paw-prints', 'rabbit-face', 'hamster', 'panda', 'fox', 'parrot', 'poodle', 'cat', 'turtle', 'hedgehog'] },
  food: { name: '美食达人秀', hue: 350, things: ['shortcake', 'sushi', 'croissant', 'pizza', 'doughnut'] },
  travel: { name: '旅拍大赛', hue: 200, things: ['camera', 'airplane', 'desert-island', 'mount-fuji', 'ferris-wheel'] },
  flowers: { name: '最美花艺师', hue: 310, things: ['bouquet', 'tulip', 'sunflower', 'rose', 'hibiscus'] },
}
const AREAS = ['全国赛区', '上海赛区', '浙江/杭州', '广东/深圳']

/** Enrolment opens `days` from now and lasts ten days; voting follows a day later for ten more. */
function timesFrom(days: number): VoteTimes {
  // Cut down to the full hour, so the times don't end in odd minutes. An offset of -4 means that
  // enrolment began four days ago, ends in six, and that voting opens in seven.
  const start = now() - now() % HOUR + days * DAY
  return { apply_start_time: start, apply_end_time: start + 10 * DAY, vote_start_time: start + 11 * DAY, vote_end_time: start + 21 * DAY }
}

/** A contest in each phase, and twelve that are over. `regular` has an entry in most of them. */
export function seedContests(regular: Shopper, crowd: Shopper[]) {
  const nextId = idSequence(0)
  const nextPlayerId = idSequence(500)
  const all: Contest[] = []

  function addPlayer(contest: Contest, shopper: Shopper, fields: EntryFields, status: number): Player {
    // `no` is taken before the push, so the first player gets 1.
    const player = { id: nextPlayerId(), no: contest.players.length + 1, contest, shopper, fields, status, tickets: [] }
    contest.players.push(player)
    return player
  }

  function seedPlayer(contest: Contest, shopper: Shopper, status: number = EntryStatus.approved) {
    const { things, hue, times, players: { length: n } } = contest
    // `n` is the number of players before this one. The profile uses the things at n and n + 1,
    // the artwork those at n + 2 and n + 3, wrapping at the end: with five things and n = 4 these
    // are 4, 0, 1 and 2.
    const pictures = (w: number, h: number, from: number) => [0, 1].map(i => picture(things[(n + from + i) % things.length], { hue: (hue + n * 37 + i * 60) % 360, w, h, scale: 0.66 })).join()
    const description = `大家好，我是${shopper.username}。这些作品记录了生活里最让我心动的瞬间，喜欢的话请为我投上一票吧！`
    const fields = { name: shopper.username, age: '28', sex: '女', nationality: '汉族', phone: shopper.user_phone, id_card: '310115199205183421', description, profile: pictures(750, 440, 0), artifact: pictures(800, 600, 2), artifact_video: video('perfume') }
    const player = addPlayer(contest, shopper, fields, status)
    // Gives 23 to 83 votes, and none before voting has begun. Contest id 1 with n = 0 gives 23 + 7
    // = 30, and with n = 1 it gives 23 + 36 = 59.
    const votes = times.vote_start_time < now() ? 23 + (n * 29 + contest.id * 7) % 61 : 0
    // The tickets run from newest to oldest, 41 minutes apart. Even 83 of them span about 57
    // hours, which fits into the four days that the `voting` contest has been open.
    player.tickets = Array.from({ length: votes }, (_, i) => ({ voter: crowd[(n + i) % crowd.length], at: times.vote_start_time + (votes - i) * 41 * MINUTE }))
  }

  function add(theme: keyof typeof THEMES, season: number, days: number, players: Shopper[]): Contest {
    // The name with the season must come after the spread, which would otherwise put back the
    // theme's plain name. The area is chosen before the push, so the first contest gets the first
    // area.
    const contest = { ...THEMES[theme], id: nextId(), name: `第${season}届${THEMES[theme].name}`, area: AREAS[all.length % AREAS.length], times: timesFrom(days), players: [] }
    all.push(contest)
    for (const shopper of players) seedPlayer(contest, shopper)
    return contest
  }

  const voting = add('pets', 4, -15, [...crowd, regular])
  const enrolling = add('food', 4, -4, crowd.slice(3, 7))
  seedPlayer(enrolling, regular, EntryStatus.refused)
  const announced = add('travel', 4, 3, [])
  // Half a day after enrolment closed and half a day before voting opens, which is the gap that
  // `timesFrom` leaves.
  const waiting = add('flowers', 4, -10.5, [...crowd.slice(8, 12), regular])
  // The offsets run from -30 down to -360 in steps of 30, so the newest comes first. `past[0]`
  // began 30 days ago and its voting ended nine days ago.
  const past = [3, 2, 1].flatMap(season => (['flowers', 'travel', 'food', 'pets'] as const).map((theme, i) => add(theme, season, -30 - (3 - season) * 120 - i * 30, [regular, ...crowd.slice(i, i + season + 1)])))

  return { all, addPlayer, voting, enrolling, announced, waiting, past }
}
