const QUIET = 1000

/** Resolves when nothing has been loaded for a while. */
const networkIdle = () => new Promise<void>((resolve) => {
  const done = () => {
    observer.disconnect()
    resolve()
  }
  let timer = setTimeout(done, QUIET)
  const observer = new PerformanceObserver(() => {
    clearTimeout(timer)
    timer = setTimeout(done, QUIET)
  })
  observer.observe({ type: 'resource' })
})

/** The code of the page that a shopper most likely opens next is there before the tap, and never in the way of the first screen. */
export async function prefetch() {
  await networkIdle()
  const { loadFile } = await import('./pages')
  await loadFile('/pages_user/goods_detail/goods_detail')
}
