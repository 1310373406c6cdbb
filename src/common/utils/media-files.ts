import { choosePictures, chooseVideo } from '@/kit/services/pictures'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { upload, UPLOAD_TOO_LARGE, uploadHeaders } from '@/shell/api'
import { compress } from './compress'

export type MediaKind = 'picture' | 'video'

export const MEGABYTE = 1024 * 1024

export const isVideoUrl = (url: string) => /(?:mp4|\.mov)$/i.test(url)

/** One file from the album; undefined when the shopper chose none. */
export async function pickMedia(kind: MediaKind): Promise<File | undefined> {
  const chosen = await (kind === 'video' ? chooseVideo() : choosePictures(1, { albumOnly: true }))
  if (!chosen.ok && chosen.reason === 'refused') toast('无法打开相册，请检查权限')
  return chosen.ok ? chosen.value[0] : undefined
}

/** Sends a file to the media host, which takes pictures below 2 MB. They are compressed first, so that a phone's photos fit. */
export async function uploadMedia(kind: MediaKind, file: File, platform?: 'app'): Promise<Reply<string>> {
  const body = kind === 'picture' ? await compress(file, { quality: 0.85 }).catch(() => file) : file
  if (kind === 'picture' && body.size >= 2 * MEGABYTE) return { ok: false, reason: 'refused', code: 0, msg: '图片大于2M' }
  const reply = await upload('/api/uploadMediaField', body, { ...uploadHeaders(), ...platform && { platform } })
  return reply.ok || reply.code || reply.reason === 'session' ? reply : { ok: false, reason: 'refused', code: 0, msg: UPLOAD_TOO_LARGE }
}
