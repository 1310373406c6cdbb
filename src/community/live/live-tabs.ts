import { LiveRoomStatus } from './api'

export const LIVE_TABS = [
  { status: LiveRoomStatus.upcoming, label: '即将开播', note: '精彩预定', limit: 6, empty: '暂时还没有可以订阅的直播哦~', ended: '' },
  { status: LiveRoomStatus.live, label: '正在直播', note: '', limit: 6, empty: '暂时还没有直播哦~', ended: '' },
  { status: LiveRoomStatus.replay, label: '精彩回放', note: '好物不错过', limit: 10, empty: '暂时还没有回放哦~', ended: '没有更多了' },
]
export type LiveTab = typeof LIVE_TABS[number]

/** The index of the tab that opens first, by the tabs' counts. An unknown count is not 0. */
export function firstTab(counts: (number | undefined)[]) {
  const [upcoming, live, replay] = LIVE_TABS.map((_, i) => counts[i] !== 0)
  if (live === upcoming && live === replay) return 1
  return !live && !upcoming ? 2 : 0
}
