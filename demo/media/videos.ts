/*
 * Reads a video or its still picture from disk as a whole and answers with all of it, a part of
 * it, or 404.
 */
import { readFile } from 'node:fs/promises'

export const video = (name: string) => `/demo/videos/${name}.mp4`

/** Serves a video with range requests, or its poster frame if the URL asks for a snapshot. */
export async function serveVideo(name: string, { url, headers }: Request): Promise<Response> {
  const isStill = new URL(url).searchParams.has('x-oss-process')
  const file = await readFile(new URL(`./videos/${isStill ? name.replace('.mp4', '.jpg') : name}`, import.meta.url)).catch(() => undefined)
  if (!file) return new Response('no such video', { status: 404 })
  const shared = { 'Accept-Ranges': 'bytes', 'Cache-Control': 'max-age=86400', 'Content-Type': isStill ? 'image/jpeg' : 'video/mp4' }
  // Only a single range with a start matches; other forms get the whole file.
  const [, from, to] = headers.get('range')?.match(/^bytes=(\d+)-(\d*)$/) ?? []
  if (!from) return new Response(file, { headers: shared })
  // For 1000 bytes, `bytes=0-` ends at 999, as `end` is inclusive, unlike in `subarray`.
  const end = Math.min(Number(to || file.length - 1), file.length - 1)
  return new Response(file.subarray(Number(from), end + 1), { status: 206, headers: { ...shared, 'Content-Range': `bytes ${from}-${end}/${file.length}` } })
}
