import { HOME } from '@/kit/route'
import { closeOverlays, reLaunch, renewPages, showAgain, topPage } from '@/kit/stack'
import type { StorageKey, StorageKeys } from '@/kit/storage'
import { storage } from '@/kit/storage'
import { reportNewShopper } from './changes'
import type { Id } from './schema'

/** What belongs to the phone or the shop. Every other record is the shopper's, and ends with their session. */
const OF_THE_PHONE: readonly StorageKey[] = [
  // Whoever shared the links that were opened here.
  'sid',
  'pid',
  'inviter_id',
  'share_goods_id',
  'share_user_id',
  // What the shop has set.
  'appid',
  'informationText',
  'searchData',
  'vip_com',
  'distributor_name',
  // How lists look.
  'showHotSearh',
  'similarTemplate',
  'collectTemplate',
  // These name their shopper.
  'openAttempts',
  'keptRecords',
]

/** What returns with its shopper. Without the first six, something could be paid twice. */
const KEPT = ['orderNo', 'earlierOrderNos', 'paidOrders', 'isPay', 'unpaidGiftCards', 'paidInWechat', 'orderVouchers', 'startedPayments', 'switchVal'] as const
type Kept = Partial<Pick<StorageKeys, typeof KEPT[number]>>

declare module '@/kit/storage' {
  interface StorageKeys {
    /** By the shopper's id. */
    keptRecords: Record<string, Kept>
  }
}

const pending = new Set<() => void>()

/** Resolves with 'ended' if the shopper signs out or a guest signs in first: a late reply must change nothing for whoever comes next. */
export const untilSessionEnds = <Data>(work: Promise<Data>) => new Promise<Data | 'ended'>((resolve, reject) => {
  const end = () => resolve('ended')
  pending.add(end)
  work.then(resolve, reject).finally(() => pending.delete(end))
})

function endPending() {
  for (const end of pending) end()
  pending.clear()
  closeOverlays()
}

/** What a guest did is theirs after signing in, but the pages show a shopper other prices and offers. */
export function endGuestVisit() {
  endPending()
  renewPages('tabs')
  showAgain(reportNewShopper)
}

/** Another shopper has signed in over the earlier one, whose page may still be on screen. The sign-in page leads on by itself. */
export function leaveEarlierPage() {
  if (!topPage().settings.signIn) reLaunch(HOME)
}

/** Gives the shopper back what was kept at the end of their last session. */
export function beginSession(shopper: Id) {
  const { [shopper]: kept, ...others } = storage.get('keptRecords') ?? {}
  if (kept) {
    for (const key of KEPT) {
      if (kept[key] !== undefined) storage.set(key, kept[key])
    }
    storage.set('keptRecords', others)
  }
}

/** After it, neither a guest nor another shopper sees or sends anything of this one. */
export function endSession(shopper: Id) {
  storage.readOtherTabs()
  const kept: Kept = Object.fromEntries(KEPT.map(key => [key, storage.get(key)]))
  storage.set('keptRecords', { ...storage.get('keptRecords'), [shopper]: kept })
  storage.keepOnly(OF_THE_PHONE)
  endPending()
  renewPages('all')
}
