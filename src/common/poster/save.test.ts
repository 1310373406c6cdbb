/*
 * Follows `savePoster` through a refused save: a notice, the settings, then a second notice that
 * depends on the permission found afterwards. The album and settings services are mocked, and the
 * test answers the dialogs through their shared list.
 */
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/kit/dialog'
import { hasAlbumPermission, saveToAlbum } from '@/kit/services/album'
import { refused } from '@/kit/services/result'
import { openAppSettings } from '@/kit/services/settings'
import { savePoster } from './save'

vi.mock('@/kit/services/album')
vi.mock('@/kit/services/settings')

it.each([
  [true, '获取权限成功,再次点击图片即可保存'],
  [false, '获取权限失败，将无法保存到相册哦~'],
])('opens the settings for a denied permission and reports the outcome (%s)', async (granted, text) => {
  vi.mocked(saveToAlbum).mockResolvedValue(refused)
  vi.mocked(openAppSettings).mockResolvedValue(true)
  vi.mocked(hasAlbumPermission).mockResolvedValue(granted)
  // Not awaited yet: the promise stays pending until both dialogs are answered.
  const saving = savePoster(new Blob())
  await vi.waitFor(() => expect(dialogs.value[0]?.text).toBe('需要您授权保存相册'))
  expect(openAppSettings).not.toHaveBeenCalled()
  dialogs.value[0].answer(true)
  await vi.waitFor(() => expect(dialogs.value[0]?.text).toBe(text))
  dialogs.value[0].answer(true)
  await saving
  vi.clearAllMocks()
})
