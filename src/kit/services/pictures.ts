import { choose } from '../dialog'
import { isPhone } from '../platform'
import type { ServiceResult } from './result'
import { cancelled, refused, success } from './result'

/** In pixels: a phone's largest photos would take too much memory on their way into the web view. */
const MAX_LENGTH = 4096

/** Lets the shopper take a picture or choose some, at most `count`. */
export async function choosePictures(count = 1, { albumOnly = false } = {}): Promise<ServiceResult<File[]>> {
  if (!isPhone()) return chooseFiles('image/*', count)
  // App stores require the reason to be given before the system asks for a permission.
  const source = albumOnly ? 1 : await choose('选择图片', ['拍照', '从相册选择'], '需要相机或相册权限，仅用于上传您选择的图片')
  if (source === undefined) return cancelled
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  const options = { quality: 92, width: MAX_LENGTH, height: MAX_LENGTH }
  try {
    // Android's picker knows no limit of 1.
    if (source === 1 && count > 1) {
      const { photos } = await Camera.pickImages({ ...options, limit: count })
      // A path without an origin is served by the web view, not by the native HTTP client.
      return success(await Promise.all(photos.slice(0, count).map(({ webPath }) => readPicture(new URL(webPath).pathname))))
    }
    // Not as a file: Android would keep the camera's photo.
    const { dataUrl } = await Camera.getPhoto({ ...options, source: source === 0 ? CameraSource.Camera : CameraSource.Photos, resultType: CameraResultType.DataUrl })
    return success([await readPicture(dataUrl!)])
  }
  catch (error) { return /cancel/i.test(String(error)) ? cancelled : refused }
}

/** The web view's own picker: the camera plugin can't choose videos. */
export const chooseVideo = () => chooseFiles('video/*')

/** A file input; a phone's browser offers camera and album for it. */
function chooseFiles(accept: string, count = 1): Promise<ServiceResult<File[]>> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple: count > 1, hidden: true })
    const finish = (result: ServiceResult<File[]>) => {
      input.remove()
      resolve(result)
    }
    input.addEventListener('change', () => finish(input.files?.length ? success([...input.files].slice(0, count)) : cancelled))
    input.addEventListener('cancel', () => finish(cancelled))
    // In the document: WebKit would delete a loose input, and the choice with it, while the picker is open.
    document.body.append(input)
    input.click()
  })
}

async function readPicture(address: string): Promise<File> {
  const picture = await (await fetch(address)).blob()
  return new File([picture], 'picture.jpg', { type: 'image/jpeg' })
}
