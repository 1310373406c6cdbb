import { showAlert } from '@/kit/dialog'
import { hasAlbumPermission, isAlbumDenied, saveToAlbum } from '@/kit/services/album'
import { openAppSettings } from '@/kit/services/settings'
import { toast } from '@/kit/toast'

/** Saves a poster to the album. If the permission was denied, opens the settings and reports the outcome. */
export async function savePoster(picture: Blob) {
  const saved = await saveToAlbum(picture, '分享海报')
  if (saved.ok) return toast('图片保存成功', { kind: 'success', ms: 2000 })
  if (saved.reason === 'unavailable') return toast('图片保存失败', { ms: 2000 })
  if (saved.reason === 'cancelled') return
  await showAlert('需要您授权保存相册')
  if (!await openAppSettings()) return
  await showAlert(await hasAlbumPermission() ? '获取权限成功,再次点击图片即可保存' : '获取权限失败，将无法保存到相册哦~')
}

/** Saves a write-off code to the album. If the permission was denied earlier, the settings open first. */
export async function saveCodePicture(getPicture: () => Promise<Blob | null>) {
  if (await isAlbumDenied()) await openAppSettings()
  const picture = await getPicture().catch(() => null)
  if (!picture) return toast('保存失败')
  const saved = await saveToAlbum(picture, '核销码')
  if (saved.ok) toast('保存成功', { kind: 'success' })
  else toast(saved.reason === 'refused' ? '您没有授权，无法保存到相册' : '保存失败')
}
