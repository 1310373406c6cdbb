/** Shows a video on the whole screen, with controls: in the browser's way, or in the phone's own player. `ended` runs when the shopper comes back. */
export function enlarge(video: HTMLVideoElement, ended?: () => void) {
  const { controls } = video
  const back = () => {
    video.controls = controls
    ended?.()
  }
  video.controls = true
  const { webkitEnterFullscreen: enter } = video as HTMLVideoElement & { webkitEnterFullscreen?: () => void }
  if (!video.requestFullscreen) {
    video.addEventListener('webkitendfullscreen', back, { once: true })
    return enter?.call(video)
  }
  const left = () => {
    if (document.fullscreenElement === video) return
    document.removeEventListener('fullscreenchange', left)
    back()
  }
  video.requestFullscreen().then(() => document.addEventListener('fullscreenchange', left), back)
}
