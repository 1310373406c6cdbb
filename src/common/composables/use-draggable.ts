import type { ShallowRef } from 'vue'
import { computed, reactive, ref } from 'vue'

/**
 * Makes a small fixed element draggable. Its centre follows the finger, within the page's height;
 * with `dock` it snaps to the nearer side on release. Bind `style` to the element and `touch` to its handle.
 */
export function useDraggable(element: Readonly<ShallowRef<HTMLElement | null>>, { edge = 10, foot = 0, dock = true } = {}) {
  const place = reactive({ left: 0, top: 0 })
  const isHeld = ref(false)
  const fingers = new Set<number>()
  let from = { clientX: 0, clientY: 0 }
  let moved = false

  /** Measured each time: the element may grow, and the phone may rotate. */
  function room() {
    const { offsetWidth: width, offsetHeight: height } = element.value!
    const page = element.value!.closest('.page')!
    return { page, width, height, right: page.clientWidth - width - edge, bottom: page.clientHeight - foot - height - edge, middle: (page.clientWidth - width) / 2 }
  }

  function letGo({ pointerId }: PointerEvent) {
    if (!fingers.delete(pointerId)) return
    isHeld.value = false
    const { right, middle } = room()
    if (dock && moved) place.left = place.left < middle ? edge : right
  }

  return {
    place,
    room,
    style: computed(() => ({ left: `${place.left}px`, top: `${place.top}px`, transition: isHeld.value || !dock ? 'none' : 'left 0.3s, top 0.3s' })),
    touch: {
      onPointerdown(event: PointerEvent) {
        fingers.add(event.pointerId)
        ;(event.currentTarget as HTMLElement).setPointerCapture?.(event.pointerId)
        if (fingers.size > 1) return
        from = event
        moved = false
      },
      onPointermove({ pointerId, clientX, clientY }: PointerEvent) {
        if (fingers.size !== 1 || !fingers.has(pointerId)) return
        // A finger always moves a little: a tap must not become a drag.
        if (!moved && Math.hypot(clientX - from.clientX, clientY - from.clientY) < 5) return
        isHeld.value = moved = true
        const { page, width, height, bottom } = room()
        const { left, top } = page.getBoundingClientRect()
        place.left = clientX - left - width / 2
        place.top = Math.max(edge, Math.min(bottom, clientY - top - height / 2))
      },
      onPointerup: letGo,
      onPointercancel: letGo,
    },
    /** Whether the last touch was a drag rather than a tap. */
    wasMoved: () => moved,
  }
}
