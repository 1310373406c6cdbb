/** Shows a video full screen with controls; iPhones use their own player. `onExit` runs when the shopper leaves it. */
export function enterFullscreen(video: HTMLVideoElement, onExit?: () => void) {
  const { controls } = video
  const restore = () => {
    video.controls = controls
    onExit?.()
  }
  video.controls = true
  if (!video.requestFullscreen) {
    video.addEventListener('webkitendfullscreen', restore, { once: true })
    return (video as { webkitEnterFullscreen?: () => void }).webkitEnterFullscreen?.()
  }
  const onChange = () => {
    if (document.fullscreenElement === video) return
    document.removeEventListener('fullscreenchange', onChange)
    restore()
  }
  video.requestFullscreen().then(() => document.addEventListener('fullscreenchange', onChange), restore)
}
