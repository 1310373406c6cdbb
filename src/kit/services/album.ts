import { registerPlugin } from '@capacitor/core'
import { isPhone, platform } from '../platform'
import type { ServiceResult } from './result'
import { refused, success, unavailable } from './result'

/** Our own plugin, in AppDelegate.swift: unlike the media plugin used on Android, it knows about the permission. */
const iosAlbum = registerPlugin<{
  save: (options: { picture: string }) => Promise<void>
  checkPermissions: () => Promise<{ album: 'granted' | 'prompt' | 'denied' }>
}>('Album')

/** Saves a picture to the photo album; the system asks for permission the first time. A browser downloads it. */
export async function saveToAlbum(picture: Blob, name = '图片'): Promise<ServiceResult> {
  if (!isPhone()) {
    download(picture, name)
    return success(undefined)
  }
  try {
    const data = await dataUrl(picture)
    if (platform() === 'ios') await iosAlbum.save({ picture: data.slice(data.indexOf(',') + 1) })
    else await saveOnAndroid(data)
    return success(undefined)
  }
  catch (error) { return (error as { code?: string }).code === 'refused' ? refused : unavailable }
}

/** Whether the permission is granted now, for instance after a visit to the settings. */
export const hasAlbumPermission = async () => platform() !== 'ios' || (await iosAlbum.checkPermissions()).album === 'granted'

/** The system won't ask again: only the settings can grant it. */
export const isAlbumDenied = async () => platform() === 'ios' && (await iosAlbum.checkPermissions()).album === 'denied'

/** Saves to an album of the app's own, which needs no permission. */
async function saveOnAndroid(path: string) {
  const [{ App }, { Media }] = await Promise.all([import('@capacitor/app'), import('@capacitor-community/media')])
  const { name } = await App.getInfo()
  await Media.createAlbum({ name }).catch(() => { /* it exists already */ })
  await Media.savePhoto({ path, albumIdentifier: `${(await Media.getAlbumsPath()).path}/${name}` })
}

function download(picture: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = `${name}.${picture.type.split(/[/+;]/)[1]}`
  link.click()
  // The download reads the blob later.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

const dataUrl = (file: Blob) => new Promise<string>((resolve, reject) => {
  const reader = new FileReader()
  reader.onload = () => resolve(reader.result as string)
  reader.onerror = () => reject(reader.error)
  reader.readAsDataURL(file)
})
