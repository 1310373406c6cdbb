interface Limits {
  /** What the longer side is scaled down to, in pixels. */
  maxWidth?: number
  /** From this many units of 1024 bytes on, a tall picture is scaled by its height alone. */
  size?: number
  quality?: number
}

/** A wide picture is scaled once its width reaches the limit; a tall one if it is as wide as that, or heavy. */
export function scaledSize(width: number, height: number, bytes: number, { maxWidth = 2000, size = 2_097_152 }: Limits = {}): [width: number, height: number] {
  if (bytes / 1024 < size && width < maxWidth) return [width, height]
  if (width >= height && width >= maxWidth) return [maxWidth, maxWidth * height / width]
  if (width < height && height >= maxWidth) return [maxWidth * width / height, maxWidth]
  return [width, height]
}

/** Draws a picture anew as a JPEG: upright, whatever way the phone was held, and no larger than needed. */
export async function compress(file: Blob, limits: Limits = {}): Promise<Blob> {
  const picture = await createImageBitmap(file, { imageOrientation: 'from-image' })
  const [width, height] = scaledSize(picture.width, picture.height, file.size, limits)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')!
  // A JPEG has no see-through parts: they would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, width, height)
  pen.drawImage(picture, 0, 0, width, height)
  picture.close()
  return new Promise((resolve, reject) => canvas.toBlob(
    blob => blob ? resolve(blob) : reject(new Error('the picture could not be written')),
    'image/jpeg',
    limits.quality ?? 0.92,
  ))
}
