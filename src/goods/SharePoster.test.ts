/*
 * Opens the share poster from a small host page and checks the requests it sends, its sign-in
 * question for guests, and its recovery after a failed drawing. Each case goes through `share`,
 * which starts the app, replaces the stack with the host page and taps the button that mounts the
 * poster. The poster closes by emitting `close`, which sets `isSharing` to false, so that ref
 * tells the cases whether it is still open.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { drawPoster } from '@/common/poster/draw'
import { startStack } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import SharePoster from './SharePoster.vue'

// There is no canvas here.
vi.mock('@/common/poster/draw', () => ({ drawPoster: vi.fn(async () => new Blob(['poster'])) }))

const goods = { goods_id: 1001, goods_name: '护手霜', getGoodsImages: { image_url: '' }, spec_price: 88 }

type Options = NonNullable<Parameters<typeof openApp>[1]>

async function share(options: Options) {
  const { shop } = await openApp('/pages/index/index', options)
  const isSharing = ref(false)
  const Page = defineComponent(() => () => [
    h('button', { onClick: () => { isSharing.value = true } }, '分享'),
    isSharing.value && h(SharePoster, { goods, sharer: { id: undefined, shop_id: 5 }, onClose: () => { isSharing.value = false } }),
  ])
  startStack({ settings: () => ({}), load: async () => Page }, ['/goods'])
  await page.settle()
  await page.tap('分享')
  return { shop, isSharing }
}

it('draws a code that leads back to the goods and names the sharer', async () => {
  const { shop, isSharing } = await share({ as: 'lin' })
  expect(page.has('点击保存图片')).toBe(true)
  // The sharer has no `id`, so `u` falls back to the signed-in shopper, while `g=1001` and `s=5`
  // come from the props.
  expect(shop.received.slice(-2)).toMatchObject([
    { path: '/index/GoodsPoster', params: { page: 'pages/index/index', scene: `g=1001&s=5&u=${shop.people.lin.id}` } },
    { path: '/api/v2/LuckyDraw/shareTask' },
  ])
  // Going back closes the poster but leaves the shopper on `/goods`.
  await page.back()
  expect([isSharing.value, page.path()]).toEqual([false, '/goods'])
})

it('asks a guest to sign in and requests nothing', async () => {
  const { shop, isSharing } = await share({})
  expect(page.dialog()).toBe('生成海报之前需要登录')
  await page.tap('取消')
  expect(isSharing.value).toBe(false)
  expect(shop.received.some(({ path }) => path === '/index/GoodsPoster')).toBe(false)
})

// The number is how long to wait in milliseconds: failures show at once, but a drawing that never
// settles must be given up within 20,000.
it.each([
  ['the shop refuses', 0, () => ({ shop: shop => shop.fail('/index/GoodsPoster', { reply: { code: 500, msg: '繁忙' } }) })],
  ['a picture is missing', 0, () => { vi.mocked(drawPoster).mockRejectedValueOnce(new Error('404')) }],
  ['a picture never comes', 20_000, () => { vi.mocked(drawPoster).mockReturnValueOnce(new Promise(() => {})) }],
] as [string, number, () => Options | void][])('says so when %s, and can be tried again', async (_, ms, prepare) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  // The mocked failures apply once, so the second tap below gets a normal drawing.
  const { isSharing } = await share({ as: 'lin', ...prepare() })
  await page.wait(ms)
  expect([page.toast(), isSharing.value]).toEqual(['海报生成失败', false])
  await page.tap('分享')
  expect(page.has('点击保存图片')).toBe(true)
})
