export interface Point { x: number, y: number }

/** The side of the square that a finger clears, in CSS pixels. */
const BRUSH = 20
const COMPLETE_PERCENT = 30

/** Whether enough of these RGBA pixels are scratched away to reveal the rest. */
export function isScratchedEnough(pixels: ArrayLike<number>): boolean {
  let scratched = 0
  for (let alpha = 3; alpha < pixels.length; alpha += 4) {
    if (pixels[alpha] < 128) scratched++
  }
  return Math.round(scratched / (pixels.length / 4) * 10_000) / 100 >= COMPLETE_PERCENT
}

/** Coats a canvas at the size that it has on screen. */
export function paintCoating(canvas: HTMLCanvasElement, width: number, height: number) {
  const scale = Math.min(devicePixelRatio, 2)
  Object.assign(canvas, { width: width * scale, height: height * scale })
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) return undefined
  context.scale(scale, scale)
  context.fillStyle = '#BDBDBD'
  context.fillRect(0, 0, width, height)
  context.fillStyle = '#FF711D'
  context.font = `bold 20px ${getComputedStyle(canvas).fontFamily}`
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.fillText('刮一刮,有惊喜', width / 2, height / 2)

  return {
    /** Clears all the way between the points: a quick finger reports few of them. */
    scratch(from: Point, to: Point) {
      const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 2) || 1
      for (let step = 0; step < steps; step++) context.clearRect(from.x + (to.x - from.x) * step / steps, from.y + (to.y - from.y) * step / steps, BRUSH, BRUSH)
    },
    isComplete() {
      try { return isScratchedEnough(context.getImageData(0, 0, canvas.width, canvas.height).data) }
      catch (error) {
        console.warn('the scratch card could not be measured', error)
        return false
      }
    },
  }
}
