/*
 * Runs the lucky draw: it loads the counters and the winners at every show, spins the highlight,
 * sends the draw and exposes the prize. Draws and purchases of chances go through `useSendOnce`,
 * each with a reading of a counter taken just before sending. After a lost reply, `check` loads
 * the index again and compares the counter with that reading to learn whether the request took
 * effect.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { usePagedList } from '@/common/composables/use-paged-list'
import type { CheckResult } from '@/common/composables/use-send-once'
import { useSendOnce } from '@/common/composables/use-send-once'
import { today } from '@/common/utils/time'
import { onShow, usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { CENTRE, useLotteryAnimation } from './animation'
import type { Lottery, WinningInfo } from './api'
import { buyChance, drawPrize, lotteryIndex, ownPrizes, shopWinners } from './api'

type Counter = (lottery: Lottery) => number
/** A counter as it stood when a request was sent. */
type Reading = { day: string, count: number } | undefined

/** Tasks add chances meanwhile, so the remaining ones alone don't tell. */
const chancesSpent: Counter = now => now.today_share_time + now.today_shopping_time + now.today_integral_time - now.remain_time
const chancesBought: Counter = now => now.today_integral_time

/** After a lost reply: whether the counter has moved since. The counters start over every day. */
async function hasMoved(counter: Counter, before: Reading): Promise<'moved' | 'not-done' | 'unknown'> {
  // Readings of different days can't be compared: with 3 chances spent before midnight and 1 after
  // it, a draw that arrived would look as if it had not. A missing reading ends here too.
  if (before?.day !== today()) return 'unknown'
  const reply = await call(lotteryIndex)
  if (!reply.ok) return 'unknown'
  return counter(reply.data) > before.count ? 'moved' : 'not-done'
}

export function useLottery() {
  const page = usePage()
  const index = useLoad(() => call(lotteryIndex), { immediate: false })
  const winners = useLoad(() => call(shopWinners), { immediate: false })
  const prizes = usePagedList(ownPrizes, { limit: 10, rows: ({ data }) => data })
  onShow(() => void Promise.all([index.load(), winners.load()]))

  /** Undefined while the record may be out of date: an earlier request's change would then pass for this one's. */
  const read = (counter: Counter): Reading => index.state === 'ended' ? { day: today(), count: counter(index.data!) } : undefined

  const winningInfo = shallowRef<WinningInfo>()
  const showsPrize = ref(false)
  const drawing = useSendOnce<WinningInfo | undefined, Reading>('lottery-draw', {
    action: '抽奖',
    async onSuccess(prize) {
      if (!page.isOpen()) return toast('已开奖，请在我的奖品中查看', { ms: 3000 })
      winningInfo.value = prize
      // The prize can be undefined when `check` found that the draw took place but the record was
      // empty.
      if (prize) showsPrize.value = true
      else toast('抽奖成功，请稍后查看奖品')
      void prizes.restart()
      await index.load()
    },
    async check(before): Promise<CheckResult<WinningInfo | undefined>> {
      const verdict = await hasMoved(chancesSpent, before)
      if (verdict !== 'moved') return verdict
      // The first row is taken for this draw's prize, which relies on the newest coming first. The
      // record has no icon, so an empty one completes the type.
      const reply = await call(ownPrizes, { page: 1, limit: 10 })
      return reply.ok ? { data: reply.data.data[0] && { icon: '', ...reply.data.data[0] } } : 'unknown'
    },
  })

  const animation = useLotteryAnimation()
  const isSpinning = ref(false)
  async function draw() {
    // `isSpinning` is tested again after the await, as a second tap can pass the first test while
    // `canSend` is pending, and both would then spin.
    if (isSpinning.value || !await drawing.canSend() || isSpinning.value) return
    if (index.data!.remain_time <= 0) {
      toast('没有抽奖机会了亲,可以做任务获得抽奖机会 ！', { ms: 3000 })
      return page.scrollTo(9999, true)
    }
    isSpinning.value = true
    // The stop cell is only for show: the server draws the prize afterwards.
    await animation.run(Math.floor(Math.random() * (index.data!.template_type === 1 ? CENTRE : CENTRE + 1)))
    // Not awaited, so the spin ends at once and `drawing.busy` keeps `isDrawing` true. The reading
    // is taken after the spin, so that it includes a reload of the index made meanwhile.
    void drawing.send(() => call(drawPrize), read(chancesSpent))
    isSpinning.value = false
  }

  const buying = useSendOnce<unknown, Reading>('lottery-chance', {
    action: '兑换',
    onSuccess(_, msg) {
      toast(msg || '兑换成功')
      return index.load()
    },
    async check(before) {
      const verdict = await hasMoved(chancesBought, before)
      return verdict === 'moved' ? { data: undefined } : verdict
    },
  })

  return reactive({
    index,
    winners,
    prizes,
    winningInfo,
    showsPrize,
    current: animation.current,
    isDrawing: computed(() => isSpinning.value || drawing.busy.value),
    isBuying: buying.busy,
    draw,
    buy: () => buying.send(() => call(buyChance), read(chancesBought)),
  })
}
