/*
 * Runs the egg game for one page: every show loads the event and the prize records, and from the
 * event come the shopper's chances. `smash` checks login and event, then gives `draw` a callback
 * that starts the cracking and the request together. The reply handler afterwards fills `giftTip`
 * and `prizeVisible`, from which `egg` derives what is drawn, and loads the event again so that
 * the count is the server's.
 */
import { computed, ref, shallowRef } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { requireLogin } from '@/common/utils/guards'
import { onShow, usePage } from '@/kit/page'
import { sleep } from '@/kit/sleep'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { notLoadedText } from '../not-loaded'
import { useDraw } from '../use-draw'
import { usePrizeRecords } from '../use-prize-records'
import { eggsEvent, eggsWinners, myEggsPrizes, NOT_WON, smashEgg } from './api'

export type EggState = 'whole' | 'cracking' | 'won' | 'lost'
interface Prize { prize_title: string, prize_name: string, prize_image: string }

/** From the tap until the shell has cracked. */
const SMASH_TIME = 1000

export function useGoldenEggs() {
  const page = usePage()
  const showRefusal = ({ msg }: { msg: string }) => toast(msg)
  const event = useLoad(() => call(eggsEvent), {
    immediate: false,
    // Drops the old event, so that `smash` stops at its data check instead of playing on with an
    // outdated count.
    onRefused(refusal) {
      event.data = undefined
      showRefusal(refusal)
    },
  })
  const records = usePrizeRecords({ winners: eggsWinners, mine: myEggsPrizes, codes: { 1: 'cash', 2: 'points', 3: 'coupon' }, report: showRefusal })
  const reload = () => void Promise.all([event.load(), records.reload()])
  onShow(reload)

  // A `day_num` of 0 lifts the limit, and `surplus_number` is then neither read nor lowered.
  // Before the event has loaded this is false, which leaves 0 chances.
  const isUnlimited = computed(() => event.data?.day_num === 0)
  const hasChances = computed(() => isUnlimited.value || (event.data?.surplus_number ?? 0) > 0)

  const isCracking = ref(false)
  let cracked: Promise<unknown> | undefined
  const giftTip = shallowRef<{ isWon: boolean, prize?: Prize }>()
  const prizeVisible = ref(false)

  /** The last egg stays broken until there is a chance for a new one. */
  const egg = computed((): EggState => {
    if (isCracking.value) return 'cracking'
    // With 3 chances a smash leaves 2, so closing the prize dialog brings a whole egg.
    if (!giftTip.value || (hasChances.value && !prizeVisible.value)) return 'whole'
    return giftTip.value.isWon ? 'won' : 'lost'
  })

  // `cracked` is passed through a function because it gets its promise later, when `crack` runs
  // inside the draw.
  const draw = useDraw<Prize | undefined>('golden-eggs', () => cracked, (reply) => {
    // `NOT_WON` arrives as a failed reply but is a completed draw: it opens the dialog without a
    // prize.
    const isDrawn = reply.ok || reply.code === NOT_WON
    if (!isDrawn) toast(reply.msg)
    isCracking.value = false
    giftTip.value = isDrawn ? { isWon: reply.ok, prize: reply.ok ? reply.data : undefined } : undefined
    prizeVisible.value = isDrawn
    // A refusal adds no record, and a toast about the records would replace its text.
    if (!isDrawn && reply.reason === 'refused') void event.load()
    else reload()
  })

  function crack() {
    // Counts the chance down at the tap, before the server has answered; the load after the reply
    // corrects it if the draw was refused.
    if (event.data && !isUnlimited.value) event.data = { ...event.data, surplus_number: event.data.surplus_number - 1 }
    isCracking.value = true
    cracked = sleep(SMASH_TIME)
  }

  async function smash() {
    if (prizeVisible.value || !await requireLogin(page, '砸金蛋之前需要登录')) return
    if (!event.data) return toast(event.isEmpty || event.error ? '没有开启的活动' : notLoadedText(event))
    await draw(() => {
      // Without chances the egg stays as it is, and the server says why.
      if (hasChances.value) crack()
      return call(smashEgg)
    })
  }

  return { event, records, isUnlimited, egg, giftTip, prizeVisible, smash }
}
