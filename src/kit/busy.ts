import type { Directive } from 'vue'

function stopWhileBusy(event: Event) {
  if ((event.currentTarget as Element).getAttribute('aria-busy') !== 'true') return
  event.preventDefault()
  event.stopImmediatePropagation()
}

function update(button: HTMLElement, { value }: { value: boolean }) {
  for (const name of ['aria-busy', 'aria-disabled']) button.setAttribute(name, String(value))
}

/** While true, a button takes no click, and Enter in a field doesn't submit its form. Unlike with `disabled`, it keeps the focus. */
export const vBusy: Directive<HTMLElement, boolean> = {
  created(button, binding) {
    button.addEventListener('click', stopWhileBusy, true)
    update(button, binding)
  },
  updated: update,
}
