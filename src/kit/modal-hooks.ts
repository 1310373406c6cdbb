import type { InjectionKey, Ref } from 'vue'
import { computed, inject, onBeforeUnmount, onMounted, onScopeDispose, provide, ref } from 'vue'

const openModalsKey: InjectionKey<Ref<number>> = Symbol('open modals')

/** For a page's scroller: true while a modal is open on that page. */
export function provideScrollLock() {
  const openModals = ref(0)
  provide(openModalsKey, openModals)
  return computed(() => openModals.value > 0)
}

/** Keeps the page from scrolling while the calling component lives. */
export function useScrollLock() {
  const openModals = inject(openModalsKey, ref(0))
  onMounted(() => openModals.value++)
  onScopeDispose(() => openModals.value--)
}

const FOCUSABLE = 'a[href], button, iframe, input, select, textarea, [tabindex="0"]'

/**
 * Moves the focus into `panel` on mount and gives it back on unmount. The caller puts a focusable guard on each side of the
 * panel and calls the result from there: unlike a key handler, guards also catch a Tab pressed inside an iframe.
 */
export function useFocusTrap(panel: Readonly<Ref<HTMLElement | null>>) {
  const opener = document.activeElement as HTMLElement | null

  onMounted(() => (panel.value?.querySelector<HTMLElement>('[data-autofocus]') ?? panel.value)?.focus({ preventScroll: true }))
  onBeforeUnmount(() => {
    // Focusing a field would bring the keyboard up again.
    if (opener?.isConnected && !opener.matches('input, textarea')) opener.focus({ preventScroll: true })
  })

  return (end: 'first' | 'last') => {
    const stops = [...panel.value?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? []].filter(stop => !stop.matches(':disabled') && stop.getClientRects().length)
    ;(stops[end === 'first' ? 0 : stops.length - 1] ?? panel.value)?.focus()
  }
}
