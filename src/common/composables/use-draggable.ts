import { useEventListener } from '@vueuse/core'
import type { ShallowRef } from 'vue'
import { computed, reactive, ref } from 'vue'

/** This stays free all round, in px, within the phone's safe area. */
const EDGE = 10
/** `head` stays free at the top in place of the edge, and `foot` at the bottom on top of it. */
interface DragOptions { head?: number, foot?: number, dock?: boolean }

/**
 * Makes a small fixed element draggable. Its centre follows the finger, within the page's height;
 * with `dock` it snaps to the nearer side on release. Bind `style` to the element and `touch` to its handle.
 */
export function useDraggable(element: Readonly<ShallowRef<HTMLElement | null>>, { head = EDGE, foot = 0, dock = true }: DragOptions = {}) {
  const position = reactive({ left: 0, top: 0 })
  const isDragging = ref(false)
  const pointers = new Set<number>()
  let from = { clientX: 0, clientY: 0 }
  let moved = false
  const wasResized = ref(false)

  /** Measured each time: the element may grow, and the phone may rotate. */
  function bounds() {
    const { offsetWidth: width, offsetHeight: height } = element.value!
    const page = element.value!.closest('.page')!
    const style = getComputedStyle(document.documentElement)
    const safe = (side: 'top' | 'bottom') => Number.parseFloat(style.getPropertyValue(`--safe-${side}`)) || 0
    return {
      page,
      width,
      height,
      top: safe('top') + head,
      right: page.clientWidth - width - EDGE,
      bottom: page.clientHeight - safe('bottom') - foot - height - EDGE,
      middle: (page.clientWidth - width) / 2,
    }
  }

  function release({ pointerId }: PointerEvent) {
    if (!pointers.delete(pointerId)) return
    isDragging.value = false
    const { right, middle } = bounds()
    if (dock && moved) position.left = position.left < middle ? EDGE : right
  }

  // A rotated phone must not leave the element outside the page.
  useEventListener('resize', () => {
    if (!element.value?.offsetWidth) return
    const { right, bottom } = bounds()
    wasResized.value = true
    Object.assign(position, { left: Math.min(position.left, right), top: Math.min(position.top, bottom) })
  })

  return {
    position,
    bounds,
    isDragging,
    style: computed(() => ({ left: `${position.left}px`, top: `${position.top}px`, transition: isDragging.value || wasResized.value || !dock ? 'none' : 'left 0.3s, top 0.3s' })),
    touch: {
      onPointerdown(event: PointerEvent) {
        pointers.add(event.pointerId)
        ;(event.currentTarget as HTMLElement).setPointerCapture?.(event.pointerId)
        if (pointers.size > 1) return
        from = event
        moved = wasResized.value = false
      },
      onPointermove({ pointerId, clientX, clientY }: PointerEvent) {
        if (pointers.size !== 1 || !pointers.has(pointerId)) return
        // A finger always moves a little: a tap must not become a drag.
        if (!moved && Math.hypot(clientX - from.clientX, clientY - from.clientY) < 5) return
        isDragging.value = moved = true
        const { page, width, height, top, bottom } = bounds()
        const origin = page.getBoundingClientRect()
        position.left = clientX - origin.left - width / 2
        position.top = Math.max(top, Math.min(bottom, clientY - origin.top - height / 2))
      },
      onPointerup: release,
      onPointercancel: release,
    },
    /** Whether the last touch was a drag rather than a tap. */
    wasDragged: () => moved,
  }
}
