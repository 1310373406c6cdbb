/** A picture that a canvas can draw, upright. Old web views can't read its orientation with `createImageBitmap`. */
export async function decodePicture(file: Blob): Promise<HTMLImageElement> {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  try {
    await picture.decode()
    return picture
  }
  finally { URL.revokeObjectURL(picture.src) }
}
