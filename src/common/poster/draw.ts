/*
 * Renders a poster description to a PNG blob. The pictures are loaded before the canvas exists, so
 * painting itself runs without a pause and in list order, even if a later picture arrived first.
 * The helpers share one context, whose scale lets them work in poster units. Pictures and boxes
 * trace the same rounded path, one to clip and the other to fill, while long texts get their line
 * breaks from `wrapText`.
 */
import { decodePicture } from '../utils/decode-picture'
import { fetchPicture } from '../utils/fetch-picture'
import type { BoxItem, PictureItem, Poster, TextItem } from './poster'
import { wrapText } from './wrap'

/** Pixels per poster unit: sharp on a 3x screen and when zooming into the saved image. */
const SCALE = 4

/** Draws a poster on white. Rejects if a required image can't be loaded. */
export async function drawPoster({ width, height, items }: Poster): Promise<Blob> {
  const pictures = await loadPictures(items.filter(item => 'picture' in item))
  const canvas = Object.assign(document.createElement('canvas'), { width: width * SCALE, height: height * SCALE })
  const context = canvas.getContext('2d')!
  // A poster 300 units wide gets a canvas of 1200 pixels, and drawing at x = 300 still hits its
  // right edge.
  context.scale(SCALE, SCALE)
  context.imageSmoothingQuality = 'high'
  context.textBaseline = 'middle'
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)

  for (const item of items) {
    if ('text' in item) { drawText(context, item) }
    else if ('fill' in item) { drawBox(context, item) }
    else {
      // Undefined for an optional picture that failed to load; the item is then left out.
      const picture = pictures.get(item.picture)
      if (picture) drawPicture(context, item, picture)
    }
  }
  return new Promise((resolve, reject) => canvas.toBlob(blob => blob ? resolve(blob) : reject(new Error('no picture came of the canvas')), 'image/png'))
}

/** Loads in parallel, each URL once. */
async function loadPictures(items: PictureItem[]) {
  // An address used by both an optional and a required item counts as needed, so its failure
  // rejects the poster.
  const needed = new Set(items.filter(item => !item.optional).map(item => item.picture))
  const loaded = await Promise.all([...new Set(items.map(item => item.picture))].map(async (address) => {
    try { return [address, await loadPicture(address)] as const }
    catch (error) {
      if (needed.has(address)) throw error
      return [address, undefined] as const
    }
  }))
  return new Map(loaded)
}

/** Fetched as a blob: a cross-origin image would taint the canvas. */
const loadPicture = async (address: string) => decodePicture(await fetchPicture(address))

function outline(context: CanvasRenderingContext2D, { x, y, width, height, radius = 0 }: PictureItem | BoxItem) {
  // The radius is held between 0 and half of the shorter side, since `arcTo` throws on a negative
  // one. A box of 40 by 20 with radius 30 gets corners of 10.
  const [right, bottom, corner] = [x + width, y + height, Math.max(0, Math.min(radius, width / 2, height / 2))]
  context.beginPath()
  context.moveTo(x + corner, y)
  // Each `arcTo` also draws the straight edge that leads to its corner.
  context.arcTo(right, y, right, bottom, corner)
  context.arcTo(right, bottom, x, bottom, corner)
  context.arcTo(x, bottom, x, y, corner)
  context.arcTo(x, y, right, y, corner)
  context.closePath()
}

function drawPicture(context: CanvasRenderingContext2D, item: PictureItem, picture: HTMLImageElement) {
  const { x, y, width, height } = item
  // The larger ratio fills the box, and the excess is cropped evenly. For a picture of 200 by 100
  // in a box of 50 by 50, zoom is 0.5 and the cut is 100 by 100, starting at x = 50.
  const zoom = Math.max(width / picture.width, height / picture.height)
  const [cutWidth, cutHeight] = [width / zoom, height / zoom]
  // A clip can only be narrowed, so without the restore below it would also cut off the items that
  // follow.
  context.save()
  outline(context, item)
  context.clip()
  context.drawImage(picture, (picture.width - cutWidth) / 2, (picture.height - cutHeight) / 2, cutWidth, cutHeight, x, y, width, height)
  context.restore()
}

function drawBox(context: CanvasRenderingContext2D, item: BoxItem) {
  const { x, y, width, height, fill } = item
  if (typeof fill === 'string') { context.fillStyle = fill }
  else {
    // Gradient coordinates belong to the canvas, not to the shape, hence the box's own edges.
    const gradient = fill.across ? context.createLinearGradient(x, 0, x + width, 0) : context.createLinearGradient(0, y, 0, y + height)
    for (const [i, color] of fill.colors.entries()) gradient.addColorStop(i / (fill.colors.length - 1), color)
    context.fillStyle = gradient
  }
  outline(context, item)
  context.fill()
}

function drawText(context: CanvasRenderingContext2D, { text, x, y, size, weight = 400, color, align = 'left', wrap, fit, pitch, struck }: TextItem) {
  const { fontFamily } = getComputedStyle(document.body)
  const setSize = (size: number) => { context.font = `${weight} ${size}px ${fontFamily}` }
  const measure = (text: string) => context.measureText(text).width
  setSize(size)
  // Text width grows with font size: 200 units wide at size 20 with a `fit` of 150 gives size 15.
  if (fit && measure(text) > fit) setSize(size * fit / measure(text))
  context.fillStyle = color
  context.textAlign = align
  // Returns early, so `wrap` and `struck` have no effect on pitched text.
  if (pitch) return [...text].forEach((character, i) => context.fillText(character, x + i * pitch, y))
  const lines = wrap ? wrapText(text, measure, wrap.width, wrap.lines) : [text]
  lines.forEach((line, i) => context.fillText(line, x, y + i * (wrap?.lineHeight ?? 0)))
  if (struck) {
    const width = measure(text)
    // The bar is centred on `y`: at size 32 it is 2 units high and starts 1 above.
    context.fillRect(align === 'center' ? x - width / 2 : x, y - size / 32, width, size / 16)
  }
}
