/*
 * Tests the upload field against the demo shop, from choosing pictures to previewing, deleting and
 * retrying them, and then the size calculation used for compressing. The model holds only the URLs
 * of finished uploads, so a refused picture never appears in it.
 */
import { describe, expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { preview } from '@/kit/preview'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import { scaledSize } from '../utils/compress'
import ImageUpload from './ImageUpload.vue'

const picture = (name: string, bytes = 10) => new File(['x'.repeat(bytes)], name, { type: 'image/png' })

/**
 * Plays the parent: each emitted list goes back in as `modelValue`, and `urls` lets a test read
 * it.
 */
function form(props: Record<string, unknown> = {}, ...first: string[]) {
  const urls = ref(first)
  return {
    urls,
    Form: defineComponent(() => () => h(ImageUpload, { 'max': 3, 'modelValue': urls.value, 'onUpdate:modelValue': (now: string[]) => { urls.value = now }, ...props })),
  }
}

describe('image upload', () => {
  it('uploads at once, keeps the order and ignores pictures over the limit', async () => {
    const { urls, Form } = form({ maxBytes: 1024 * 1024 }, '/old.jpg')
    const { shop } = await openComponent(Form, { as: 'lin' })
    // One of three places is taken, so `large` and `b` fill the rest and `c` is dropped, even
    // though `large` is then refused for its size.
    await page.choose('上传图片', picture('large', 1024 * 1024 + 1), picture('b'), picture('c'))
    expect(page.toast()).toBe('图片不能超过1M')
    expect(urls.value).toEqual(['/old.jpg', '/demo/uploads/1'])
    expect(shop.files.at('/demo/uploads/1').name).toBe('b')

    await page.tap('查看图片1')
    expect(preview.value?.pictures[0]).toBe('/old.jpg')
    await page.back()
    expect(preview.value).toBeUndefined()
    await page.tap('删除图片1')
    expect(urls.value).toEqual(['/demo/uploads/1'])
  })

  it('keeps a refused picture, shows the reason and can retry it', async () => {
    const { urls, Form } = form()
    // The failures are used up in order: a refusal with a message, then an unreadable reply. The
    // third attempt succeeds.
    await openComponent(Form, { shop: shop => shop.fail('api/v2/userUploadLogo', { reply: { msg: '格式不支持' } }, { invalidJson: true }) })
    await page.choose('上传图片', picture('a'))
    expect(page.toast()).toBe('格式不支持')
    await page.tap('重新上传')
    expect(page.toast()).toBe('上传失败，请重试')
    expect(urls.value).toEqual([])
    await page.tap('重新上传')
    expect(urls.value).toEqual(['/demo/uploads/1'])
  })
})

// A picture is scaled if it is wider than 1000 or over 500 KB, and then its longer side becomes
// 1000. So 800 × 1200 stays as it is at 300 KB, but shrinks to about 667 × 1000 at 600 KB.
it.each([
  [3000, 2000, 300, [1000, 1000 * 2000 / 3000]],
  [800, 1200, 300, [800, 1200]],
  [800, 1200, 600, [1000 * 800 / 1200, 1000]],
  [1000, 1000, 1, [1000, 1000]],
  [1500, 4000, 1, [375, 1000]],
])('scales %i × %i pixels of %i KB', (width, height, size, expected) => {
  expect(scaledSize(width, height, size * 1024, { maxWidth: 1000, size: 500 })).toEqual(expected)
})
