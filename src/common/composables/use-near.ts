import type { ShallowRef } from 'vue'
import { onMounted, onScopeDispose, ref } from 'vue'

/** Turns true, for good, once the element is within one screen of the viewport: for rendering lazily. */
export function useNear(element: Readonly<ShallowRef<HTMLElement | null>>, now = false) {
  const isNear = ref(now)
  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (isNear.value || !element.value) return
    observer = new IntersectionObserver((entries) => {
      if (!entries.some(entry => entry.isIntersecting)) return
      isNear.value = true
      observer?.disconnect()
    }, { root: element.value.closest('.scroller'), rootMargin: '100% 0%' })
    observer.observe(element.value)
  })
  onScopeDispose(() => observer?.disconnect())
  return isNear
}
