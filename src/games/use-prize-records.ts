/*
 * Loads two lists of prizes for a game, everybody's winners and the shopper's own, and words their
 * rows. Both go through the same loader and differ in what they report. The caller's `codes` turn
 * a row's number into a kind of reward, from which text and picture follow. Winners are put behind
 * the samples and masked as the last step, so that no full name or phone number leaves here in
 * that list.
 */
import { computed } from 'vue'
import type { Load } from '@/common/composables/use-load'
import { useLoad } from '@/common/composables/use-load'
import { hideMobile } from '@/common/utils/phone-number'
import type { Winner } from '@/common/utils/winners'
import { sampleWinners } from '@/common/utils/winners'
import { call } from '@/shell/api'
import type { GamePrize, PrizeRecords } from './api'
import type { RewardCodes } from './rewards'
import { rewardPicture } from './rewards'

const SAMPLES = sampleWinners(['8.8元现金红包', '100积分奖励', '优惠券', '1.8元现金红包', '50积分奖励', '优惠券', '200积分奖励', '6.6元现金红包', '优惠券', '20积分奖励'])

function hideName(name: string) {
  // Destructuring splits a string by code points, so a first character outside the basic plane
  // stays whole. '林小满' becomes '林**', while a name of one character, or none, is returned as it
  // is.
  const [first, ...rest] = name
  return rest.length ? `${first}**` : name
}

/** A reply without a list leaves the rows as they were. */
function useRecords(endpoint: PrizeRecords, { onRefused, onNoList }: { onRefused?: Report, onNoList?: Report }) {
  // The type is written out because the loader reads `records` itself, and TypeScript cannot infer
  // a constant from an initializer that refers to it.
  const records: Load<GamePrize[]> = useLoad(async () => {
    const reply = await call(endpoint, { page: 1, limit: 999 })
    if (!reply.ok) return reply
    if (!reply.data.list) onNoList?.(reply)
    return { ...reply, data: reply.data.list ?? records.data ?? [] }
  }, { immediate: false, onRefused })
  return records
}

type Report = (reply: { msg: string }) => void
interface Options {
  winners: PrizeRecords
  mine: PrizeRecords
  codes: RewardCodes
  /** Gets a refusal of the winners, and a reply that lacks the shopper's prizes. */
  report?: Report
}

/** A prize game's winners, after ten marked samples, and the shopper's own prizes. Nothing is requested before `reload`. */
export function usePrizeRecords({ codes, report, ...endpoints }: Options) {
  const others = useRecords(endpoints.winners, { onRefused: report })
  const mine = useRecords(endpoints.mine, { onNoList: report })

  function describe({ prize_type, prize_data, create_time }: GamePrize) {
    // A code that the game does not list gives no kind, and so an empty text and no picture. With
    // { 2: 'points' }, type 2 and data 50 read '50积分奖励'; a coupon's data is left out of its text.
    const kind = codes[prize_type]
    const text = kind ? { cash: `${prize_data}元现金红包`, points: `${prize_data}积分奖励`, coupon: '优惠券' }[kind] : ''
    return { text, time: create_time, picture: rewardPicture(kind) }
  }

  const winners = computed(() => [...SAMPLES, ...(others.data ?? []).map((row): Winner => ({ name: row.username, phone: row.user_phone, prize: describe(row).text }))]
    .map(winner => ({ ...winner, name: hideName(winner.name), phone: hideMobile(winner.phone) })))

  return { winners, mine, describe, reload: () => Promise.all([others.load(), mine.load()]) }
}
