import { computed, ref, watch } from 'vue'
import { useTimers } from '@/common/composables/use-timers'
import { onHide, onShow, usePage } from '@/kit/page'
import type { FeedRules } from './feed-rules'

const DELAY_AFTER_SWIPE = 300

/** Whether the feed's current video plays. `position` is undefined while there is none. */
export function usePlayback(position: () => number | undefined, { startDelay, alwaysResumes }: FeedRules) {
  const page = usePage()
  const timers = useTimers()
  /** `waiting`: it will start by itself, so it doesn't show as paused. */
  const state = ref<'waiting' | 'playing' | 'paused'>('waiting')

  function startAfter(delay: number) {
    timers.clear()
    state.value = 'waiting'
    timers.after(delay, () => { if (page.isShown() && position() !== undefined) state.value = 'playing' })
  }
  watch(position, (_, before) => startAfter(before === undefined ? startDelay : DELAY_AFTER_SWIPE), { flush: 'sync' })
  onShow(() => { if (alwaysResumes || state.value !== 'paused') startAfter(startDelay) })
  onHide(() => { if (state.value === 'playing') state.value = 'waiting' })

  return {
    isPlaying: computed(() => state.value === 'playing'),
    isPaused: computed(() => state.value === 'paused'),
    toggle() {
      timers.clear()
      if (page.isShown()) state.value = state.value === 'playing' ? 'paused' : 'playing'
    },
    /** The player stopped by itself: the phone refused to play, or the file is broken. */
    onStopped() { if (state.value === 'playing') state.value = 'paused' },
  }
}
