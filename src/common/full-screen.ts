/** Shows a video on the whole screen: in the browser's way, or in the phone's own player. `ended` runs when the shopper comes back. */
export function enlarge(video: HTMLVideoElement, ended?: () => void) {
  const { webkitEnterFullscreen: enter } = video as HTMLVideoElement & { webkitEnterFullscreen?: () => void }
  if (video.requestFullscreen) {
    const left = () => {
      if (document.fullscreenElement === video) return
      document.removeEventListener('fullscreenchange', left)
      ended?.()
    }
    video.requestFullscreen().then(() => document.addEventListener('fullscreenchange', left), () => ended?.())
  }
  else {
    if (ended) video.addEventListener('webkitendfullscreen', ended, { once: true })
    enter?.call(video)
  }
}
