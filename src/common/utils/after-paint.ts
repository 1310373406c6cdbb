/** Resolves once what is rendered now has reached the screen. */
export const afterPaint = () => new Promise<void>((resolve) => {
  requestAnimationFrame(() => requestAnimationFrame(() => resolve()))
})
