import { ref } from 'vue'
import { useTimers } from '@/common/composables/use-timers'

/** Cells 0 to 7 run clockwise from the top left corner; this one is the button in their middle. */
export const CENTRE = 8
const LAPS = 4
const STEP = 50
/** The last steps get slower and slower. */
const BRAKING_STEPS = 6

/** Moves a highlight around the grid. */
export function useLotteryAnimation() {
  const current = ref(-1)
  const { after } = useTimers()

  /** Resolves on the stop cell; never, if the page is closed before. */
  async function run(winingIndex: number) {
    const last = LAPS * CENTRE + winingIndex
    for (let step = 0; step <= last; step++) {
      current.value = step === last ? winingIndex : step % CENTRE
      const slowness = Math.max(1, BRAKING_STEPS - (last - step))
      await new Promise<void>(resolve => after(STEP * slowness, resolve))
    }
  }
  return { current, run }
}
