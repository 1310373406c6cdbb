import { registerPlugin } from '@capacitor/core'
import { isPhone, platform } from '../platform'
import type { Answer } from './answer'
import { done, refused, unavailable } from './answer'

/** The iPhone's album, by the app's own plugin in AppDelegate.swift. The one for Android can't be put into the project there. */
const iosAlbum = registerPlugin<{
  save: (options: { picture: string }) => Promise<void>
  checkPermissions: () => Promise<{ album: 'granted' | 'denied' }>
}>('Album')

/** Puts a picture into the phone's photo album, which asks for its permission at the first one. A browser downloads it. */
export async function saveToAlbum(picture: Blob, name = '图片'): Promise<Answer> {
  if (!isPhone()) {
    download(picture, name)
    return done(undefined)
  }
  try {
    const data = await dataUrl(picture)
    if (platform() === 'ios') await iosAlbum.save({ picture: data.slice(data.indexOf(',') + 1) })
    else await saveOnAndroid(data)
    return done(undefined)
  }
  catch (error) { return (error as { code?: string }).code === 'refused' ? refused : unavailable }
}

/** Whether the shopper allows it by now. */
export const mayUseAlbum = async () => platform() !== 'ios' || (await iosAlbum.checkPermissions()).album === 'granted'

/** Into an album of the app's own, which needs no permission there. */
async function saveOnAndroid(path: string) {
  const [{ App }, { Media }] = await Promise.all([import('@capacitor/app'), import('@capacitor-community/media')])
  const { name } = await App.getInfo()
  await Media.createAlbum({ name }).catch(() => { /* it stands already */ })
  await Media.savePhoto({ path, albumIdentifier: `${(await Media.getAlbumsPath()).path}/${name}` })
}

function download(picture: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = `${name}.${picture.type.split('/')[1]}`
  link.click()
  // The browser reads it in its own time.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

const dataUrl = (file: Blob) => new Promise<string>((resolve, reject) => {
  const reader = new FileReader()
  reader.onload = () => resolve(reader.result as string)
  reader.onerror = () => reject(reader.error)
  reader.readAsDataURL(file)
})
