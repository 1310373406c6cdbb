import { decodePicture } from './decode-picture'

interface Limits {
  /** The target length of the longer side, in pixels. */
  maxWidth?: number
  /** From this file size in KiB, a portrait picture is scaled by its height alone. */
  size?: number
  quality?: number
}

/** A landscape picture is scaled once its width reaches the limit; a portrait one if it is that wide, or its file is large. */
export function scaledSize(width: number, height: number, bytes: number, { maxWidth = 2000, size = 2_097_152 }: Limits = {}): [width: number, height: number] {
  if (bytes / 1024 < size && width < maxWidth) return [width, height]
  if (width >= height && width >= maxWidth) return [maxWidth, maxWidth * height / width]
  if (width < height && height >= maxWidth) return [maxWidth * width / height, maxWidth]
  return [width, height]
}

/** Re-encodes a picture as an upright JPEG, scaled down if needed. */
export async function compress(file: Blob, limits: Limits = {}): Promise<Blob> {
  const picture = await decodePicture(file)
  const [width, height] = scaledSize(picture.width, picture.height, file.size, limits)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')!
  // JPEG has no transparency: it would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.drawImage(picture, 0, 0, width, height)
  return new Promise((resolve, reject) => canvas.toBlob(
    blob => blob ? resolve(blob) : reject(new Error('the picture could not be written')),
    'image/jpeg',
    limits.quality ?? 0.92,
  ))
}
