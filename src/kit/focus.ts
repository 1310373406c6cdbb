/**
 * Remembers what the shopper was on before something opens over the page; the answer puts the focus back there.
 * Not on a field, which would bring the keyboard up again.
 */
export function keepFocus() {
  const before = document.activeElement as HTMLElement | null
  return () => { if (before?.isConnected && !before.matches('input, textarea')) before.focus({ preventScroll: true }) }
}
