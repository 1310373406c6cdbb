import { useIntersectionObserver } from '@vueuse/core'
import type { ShallowRef } from 'vue'
import { ref } from 'vue'

/** Turns true, for good, once the element is within one screen of the viewport: for rendering lazily. */
export function useNear(element: Readonly<ShallowRef<HTMLElement | null>>, initially = false) {
  const isNear = ref(initially)
  useIntersectionObserver(() => isNear.value ? null : element.value, (entries) => {
    if (entries.some(entry => entry.isIntersecting)) isNear.value = true
  }, { root: () => element.value?.closest<HTMLElement>('.scroller'), rootMargin: '100% 0%' })
  return isNear
}
