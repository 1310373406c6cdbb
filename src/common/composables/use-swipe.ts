import { ref } from 'vue'

/**
 * A sideways swipe on an element with `touch-action: pan-y`; `step` is 1 towards the next item.
 * The browser cancels the pointer once it scrolls anything, so scrolling, also of a strip inside, never counts.
 */
export function useSwipe(onSwipe: (step: 1 | -1) => void, threshold = 60) {
  /** How far the finger has moved, in px. */
  const distance = ref(0)
  let startX: number | undefined

  function stop() {
    startX = undefined
    distance.value = 0
  }
  const listeners = {
    pointerdown(event: PointerEvent) { if (event.pointerType === 'touch' && event.isPrimary) startX = event.clientX },
    pointermove(event: PointerEvent) {
      if (startX === undefined || !event.isPrimary) return
      // The first pixels may still turn out to be a tap or a scroll.
      if (distance.value || Math.abs(event.clientX - startX) > 16) distance.value = event.clientX - startX
    },
    pointerup() {
      if (Math.abs(distance.value) > threshold) onSwipe(distance.value < 0 ? 1 : -1)
      stop()
    },
    pointercancel: stop,
  }
  return { distance, listeners }
}
