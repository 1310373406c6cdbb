const IDLE_TIME = 1000

/** Resolves when nothing has been loaded for a while. */
const networkIdle = () => new Promise<void>((resolve) => {
  const done = () => {
    observer.disconnect()
    resolve()
  }
  let timer = setTimeout(done, IDLE_TIME)
  const observer = new PerformanceObserver(() => {
    clearTimeout(timer)
    timer = setTimeout(done, IDLE_TIME)
  })
  observer.observe({ type: 'resource' })
})

/** Loads the code of the page that is most likely opened next, without competing with the first screen. */
export async function prefetch() {
  await networkIdle()
  const { loadFile } = await import('./pages')
  await loadFile('/pages_user/goods_detail/goods_detail')
}
