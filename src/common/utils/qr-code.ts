const MODULE_PX = 12

/** A QR code as an SVG path, one unit for each module. It is drawn on the phone, so a redeemable code goes to no outside service. */
export async function qrCodePath(text: string) {
  const { default: encodeQR } = await import('qr')
  const rows = encodeQR(text, 'raw', { border: 2 })
  return { size: rows.length, path: rows.flatMap((row, y) => row.map((isDark, x) => isDark ? `M${x} ${y}h1v1h-1z` : '')).join('') }
}

/** The code as a PNG, for `saveToAlbum`. */
export async function qrCodeImage(text: string): Promise<Blob | null> {
  const { size, path } = await qrCodePath(text)
  const canvas = Object.assign(document.createElement('canvas'), { width: size * MODULE_PX, height: size * MODULE_PX })
  const context = canvas.getContext('2d')!
  context.scale(MODULE_PX, MODULE_PX)
  context.fillStyle = '#fff'
  context.fillRect(0, 0, size, size)
  context.fillStyle = '#000'
  context.fill(new Path2D(path))
  return new Promise(resolve => canvas.toBlob(resolve))
}
