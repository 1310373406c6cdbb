/*
 * Mounts the upload field inside a small form, chooses files through the page helper and compares
 * the emitted URLs, toasts and tiles. The form hands the model down and takes it back from the
 * update event, so `urls` holds just what the field emitted.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { MEGABYTE } from '../utils/media-files'
import MediaUpload from './MediaUpload.vue'

const PATH = '/api/uploadMediaField'
const file = (type: string, bytes = 10) => new File([new Uint8Array(bytes)], 'file', { type })

async function open(props: object) {
  const urls = ref<string[]>([])
  const Form = defineComponent(() => () => h(MediaUpload, { 'modelValue': urls.value, 'onUpdate:modelValue': (now: string[]) => { urls.value = now }, ...props }))
  return { urls, ...await openComponent(Form, { as: 'lin' }) }
}

it('takes pictures below 2 MB up to its limit, and says why one failed', async () => {
  const { urls, shop } = await open({ kind: 'picture' })
  // The first file below has exactly 2 MB and fails the size check before any request, so these
  // two answers go to the second and third file.
  shop.fail(PATH, { reply: { msg: '格式不支持' } }, { lost: true })
  for (const [bytes, text] of [[2 * MEGABYTE, '图片大于2M'], [10, '格式不支持'], [10, '上传失败，请尝试压缩文件大小重新上传']] as const) {
    await page.choose('上传', file('image/png', bytes))
    expect([page.toast(), urls.value]).toEqual([text, []])
  }
  await page.choose('上传', file('image/png', 2 * MEGABYTE - 1))
  // Without `max` one picture fills the field, so the upload button is gone.
  expect([urls.value, page.has('上传')]).toEqual([['/demo/uploads/1'], false])
})

it('asks for the kind, checks a video and plays it in its tile', async () => {
  const { urls } = await open({ max: 4, newestFirst: true, checkVideo: ({ type }: File) => type === 'video/mp4' ? undefined : '视频格式不对' })
  for (const [kind, type] of [['图片', 'image/png'], ['视频', 'video/webm'], ['视频', 'video/mp4']]) {
    await page.tap('上传')
    await page.choose(kind, file(type))
  }
  // The webm got no number because `checkVideo` turned it down before the upload; `newestFirst`
  // puts upload 2 before 1.
  expect([page.toast(), urls.value]).toEqual(['视频格式不对', ['/demo/uploads/2.mp4', '/demo/uploads/1']])
  expect(page.element().querySelectorAll('video')).toHaveLength(1)
})

it('gives up an upload whose tile is removed', async () => {
  const { urls } = await open({ kind: 'video' })
  const release = stallRequest(PATH)
  await page.choose('上传', file('video/mp4'))
  // The request is still held here, so its reply comes after the tile has gone and must not add a
  // URL.
  await page.tap('删除视频1')
  await release()
  expect([urls.value, page.has('上传')]).toEqual([[], true])
})
