/*
 * Follows a review from the order list to the published request, then covers the tracking page and
 * the shared order. The review test walks through the form's checks one at a time, so each message
 * proves that the check before it has passed. Replies that are lost, held back or incomplete are
 * set up in the demo shop to show what the pages keep, hide or still display.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/orders/examples'
import { MEGABYTE } from '@/common/utils/media-files'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

/**
 * Stars count from 1 and the radio elements from 0, so five stars tap the element at index 4.
 */
const rate = (label: string, stars: number) => page.tapElement(`[aria-label=${label}] [role=radio]`, stars - 1)
/**
 * Taps twice on purpose: the single request expected at the end shows that a double tap publishes
 * only once.
 */
async function publish() {
  await page.tap('发布')
  await page.tap('发布')
  await page.wait(500)
  return page.toast()
}
/**
 * The file's name has no extension, so the format can only be judged by its MIME type.
 */
async function attach(kind: '图片' | '视频', type: string, bytes = 10) {
  await page.tapElement('.tile.add')
  await page.choose(kind, new File([new Uint8Array(bytes)], 'file', { type }))
}

it('publishes a review with its media once it is complete, and the list then offers it no more', async () => {
  // The characters &, #, % and the space have a meaning in a URL. The name travels to the review
  // page as a query value and must arrive whole.
  const name = 'A&B #1 100%'
  const { shop } = await openApp('/pages_user/order_list/order_list?status=2', { as: 'lin', shop: (shop) => { shop.seeds.goods.handCream.name = name } })
  const { id, lines: [{ goods }] } = shop.seeds.orders.toReview
  // Index 1 is the second button of the first card: a received order without a comment offers 再次购买
  // first and 评论 next.
  await page.tapElement('article.order footer button', 1)
  expect(page.text()).toContain(name)

  expect(await publish()).toBe('请填写评价内容')
  await page.fill('评价内容', '很滋润')
  expect(await publish()).toBe('请评价描述相符')
  await rate('描述相符', 5)
  expect(await publish()).toBe('请评价服务态度')
  await rate('服务态度', 4)
  expect(await publish()).toBe('请评价物流服务')
  await rate('物流服务', 3)

  // A file of exactly 10 MB is already refused, so a video has to be smaller than the limit.
  await attach('视频', 'video/mp4', 10 * MEGABYTE)
  expect(page.toast()).toBe('视频大于10M')
  await attach('视频', 'video/webm')
  expect(page.toast()).toBe('视频格式不对')
  await attach('图片', 'image/png')
  const release = stallRequest('/api/uploadMediaField')
  await attach('视频', 'video/mp4')
  // The video's upload is still held back, and publishing has to wait for it although every field
  // is filled in.
  expect(await publish()).toBe('请等待图片上传成功')
  await release()

  expect(await publish()).toBe('评价成功')
  // The video comes first in `comment_image` although the picture was attached and uploaded before
  // it. None of the refused attempts above may have sent a request.
  expect(sentTo(shop, '/api/v3/publishComment')).toEqual([{
    order_id: String(id),
    goods_id: String(goods.id),
    spec_sku_name: '规格:单支',
    goods_mark: 5,
    service_mark: 4,
    logistics_mark: 3,
    comment_content: '很滋润',
    comment_image: ['/demo/uploads/2.mp4', '/demo/uploads/1'],
  }])
  await page.back()
  expect([...page.element().querySelectorAll('article.order')].map(card => card.textContent!.includes('评论'))).toEqual([false, true])
})

it('a review without a reply leads to the orders and back to what was written', async () => {
  await openExample(examples.review, { shop: shop => shop.fail('/api/v3/publishComment', { lost: true }) })
  await page.fill('评价内容', '很滋润')
  for (const label of ['描述相符', '服务态度', '物流服务']) await rate(label, 5)
  await publish()
  await page.tap('查看记录')
  expect(page.path()).toBe('/pages_user/order_list/order_list')
  await page.back()
  expect(page.value('评价内容')).toBe('很滋润')
})

// Without `fromlist` the expected path is the tracking page itself: tapping the goods leads
// nowhere, and a separate link to the order is shown instead.
it.each([['&fromlist=1', '/pages_user/order_detail/order_detail', false], ['', '/pages_user/logistics/logistics', true]])(
  'tracking opened with "%s" leads from its goods to %s',
  async (query, path, hasLink) => {
    await openApp(shop => `/pages_user/logistics/logistics?id=${shop.seeds.orders.shipped.id}${query}`, { as: 'lin' })
    expect(page.has('查看订单详情')).toBe(hasLink)
    await page.tapElement('.goods-row')
    expect(page.path()).toBe(path)
  },
)

it('tracking without entries shows neither order nor waybill', async () => {
  // The reply does carry both numbers. The pattern starts at the beginning of the text and leaves
  // no room for them.
  await openExample(examples.logistics, { shop: shop => shop.fail('/api/v2/orderTrackInfo', { reply: { code: 200, data: { order_no: 'A1', express_no: 'SF1' } } }) })
  expect(page.text()).toMatch(/^物流跟踪\s*暂无物流信息\s*可能你还想要/)
})

it('a shared order greets in the sharer\'s name and opens the tapped goods', async () => {
  const data = [{ username: '小满', goods_id: 1, goods_price: 30 }, { username: '别人', goods_id: 2, goods_price: 12.5 }]
  // The list arrives with code 400 and must be shown all the same. The greeting takes its name
  // from the first entry.
  await openExample(examples.share, { shop: shop => shop.fail('/api/v2/orderShare', { reply: { code: 400, data } }) })
  expect(page.text()).toMatch(/我是小满，这是我给你分享.*￥30\.00.*￥12\.5$/)
  expect(page.has('好友选择')).toBe(false)
  await page.tap('别人')
  expect(page.query()).toEqual({ goods_id: '2' })
})
