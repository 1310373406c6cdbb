/*
 * Mounts one decoration block at a time with hand-written content and checks what a shopper gets:
 * drawn text and images, toasts, dialogs, stored values and the address that opens. Each test goes
 * through `showBlock`, which also hands back the shop and the storage where a test needs them.
 * Taps then go through `page`, and results are read from the DOM, from `topPage()` or from the
 * requests the shop received. Contents mix numbers, numeric text and empty arrays in place of
 * records, so the tests also pin how loosely the blocks read them.
 */
import { describe, expect, it, vi } from 'vitest'
import { host } from '@/kit/services/host'
import { success } from '@/kit/services/result'
import { topPage } from '@/kit/stack'
import { page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { showBlock } from '@/testing/show-block'
import { stallRequest } from '@/testing/stall'

const SEARCH = '/pages_cart/search/search'
/**
 * Queries the current page anew on each call and returns a plain array, so a result kept from
 * before a tap doesn't follow later changes.
 */
const all = (selector: string) => [...page.element().querySelectorAll<HTMLElement>(selector)]

describe('coupons', () => {
  // Coupon 601 has no record status and can be taken; 602 has status '0' and counts as taken.
  // Without `as` the shopper is a guest.
  const show = (as?: 'xin') => showBlock('coupon_com', { coupon_components: [{ coupon_id: 601, denomination: '20.00' }, { coupon_id: 602, denomination: '9.90', coupon_record_status: '0' }], coupon_components_style: { style_type: 3 } }, { as })

  // The stalled reply keeps the first request open during the second tap, so a block that only
  // checked for finished requests would send two. The later tap on the taken card gives a toast
  // and no request, hence a total of 1.
  it('are taken once, however often they are tapped', async () => {
    const { shop } = await show('xin')
    expect(all('.coupon').map(card => card.textContent)).toEqual(['￥20点击领取', '￥9.90已领取'])
    const arrive = stallRequest('/api/v2/receiveCoupon')
    await page.tap('点击领取')
    await page.tap('点击领取')
    await arrive()
    expect([page.toast(), all('.taken').length]).toEqual(['领取成功', 2])
    await page.tapElement('.coupon')
    expect([page.toast(), sentTo(shop, '/api/v2/receiveCoupon').length]).toEqual(['已领取过此优惠券', 1])
  })

  // A reply with code 200 can still be a refusal, as the first row shows: its message is toasted
  // and the coupon stays available.
  it.each([[200, '优惠券活动已关闭！'], [400, '已领完']])('stay available after %i "%s"', async (code, msg) => {
    const { shop } = await show('xin')
    shop.fail('/api/v2/receiveCoupon', { reply: { code, msg } })
    await page.tap('点击领取')
    expect([page.toast(), page.has('点击领取')]).toEqual([msg, true])
  })

  // The style arrives as an empty array here, and the block must still draw its title and the
  // coupon.
  it('can be taken without a saved style', async () => {
    await showBlock('coupon_com', { coupon_components: [{ coupon_id: 601, denomination: '20.00' }], coupon_components_style: [] })
    expect(page.text()).toContain('优惠券￥20点击领取')
  })

  // Taps the coupon that is already taken: the login dialog comes before the check for that, so a
  // guest doesn't get the toast about a taken coupon.
  it('send a guest to the user centre', async () => {
    await show()
    await page.tap('已领取')
    expect(page.dialog()).toBe('领取之前需要先登录')
    await page.tap('登录')
    expect(page.path()).toBe('/pages/user/user')
  })
})

// The level decides which ids are stored. Node 1 stores its own id 30 as `cpid`; node 2 stores the
// parent 10 as `cpid` and 30 as `cid`; node 3 stores a path under `cat30` whose third place is the
// category. The last row sends text instead of numbers, and with pid '0' node '3' opens the
// category page with `cpid` 10 alone.
it.each([
  [{ pid: 0, node_id: 1 }, '/pages/classify/classify', { cpid: 30 }],
  [{ pid: 5, node_id: 2 }, '/pages/classify/classify', { cpid: 10, cid: 30 }],
  [{ pid: 5, node_id: 3 }, '/pages_cart/DomeStictrade/DomeStictrade?catPath=cat30', { cpid: 10, cat30: [{ id: '', name: '' }, { id: '', name: '' }, { id: 30, name: '口红' }] }],
  [{ pid: '0', node_id: '3' }, '/pages/classify/classify', { cpid: 10 }],
])('the category %o hands itself to %s', async (level, address, stored) => {
  const { storage } = await showBlock('category_nav_com', { categoryNavigationComponents: [{ title: '口红', cate_id: 30, category_id: 10, ...level }], categoryNavigationStyle: [], categoryNavigationIcon: [] })
  // Read before the next page can take them.
  all('.marked')[0].click()
  // `toEqual` treats an undefined property as absent, so each row also demands that the keys it
  // doesn't list were left unset.
  expect({ cpid: storage.get('cpid'), cid: storage.get('cid'), cat30: storage.get('cat30') }).toEqual(stored)
  expect(topPage().address).toBe(address)
  await page.settle()
})

// The first cell has type 5, which sets the layout although the others say 1. Seat 2 is claimed by
// 'x' and then by 'b', and 'b' wins. Seats 3 and 9 get no image, so 'c' and 'y' are dropped.
it('the image cube fills the seats of its first cell\'s layout, the later of two cells first', async () => {
  const cell = (seat: number, logo: string, type = 1) => ({ seat, type, logo, url_type: 0, url: '/pages/cart/cart' })
  await showBlock('magic_cube_com', { ImgCubeComponentList: [cell(4, 'd', 5), cell(2, 'x'), cell(1, 'a'), cell(2, 'b'), cell(3, 'c'), cell(9, 'y')], ImgCubeComponentStyle: [] })
  expect(all('.cube img').map(image => image.getAttribute('src'))).toEqual(['a', 'd', 'b'])
  await page.tap('查看活动')
  expect(page.path()).toBe('/pages/cart/cart')
})

// A value that isn't wholly a length becomes 0px, so nothing after the semicolon in `top` reaches
// the style. A bare '30' is taken as pixels. The whole `cssText` is compared, so an extra property
// would fail the test.
it('a hot area is placed by its lengths alone', async () => {
  await showBlock('img_map_area', { component: { content: { img: 'a', imgdata: [{ left: '10%', top: '5px;position:fixed', width: '20px', height: '30', type: 3, link_type: 3, goods_data: 4 }] } } })
  expect(all('.map button')[0].style.cssText).toBe('left: 10%; top: 0px; width: 20px; height: 30px;')
  await page.tap('查看活动')
  expect(topPage().address).toBe('/pages_cart/product_List/hotspot_list?activity_group_id=4')
})

// The two blocks read the same field in opposite ways. In the cube a cell without `is_show` is
// hidden just like one with 1, so only '0' shows.
it('is_show 0 shows a cell of the rubik\'s cube, and hides an icon of the floating button', async () => {
  await showBlock('active_rubiks_cube', { id: 6, getMcpMagicFicsList: [{ is_show: '0', title: '甲' }, { is_show: 1, title: '乙' }, { title: '丙' }] })
  expect(all('.cells button').map(cell => cell.textContent)).toEqual(['甲'])
  await showBlock('float_btn', { position: 4, icon_list: [{ is_show: 1, img_url: 'a' }, { is_show: 0, img_url: 'b' }] })
  expect(all('aside img').map(image => image.getAttribute('src'))).toEqual(['a'])
})

// Two seconds bring the bar from the first line to the second. Another two pass while the search
// page covers it; if the timer ran on, the third line would be showing after the return.
it('the notice bar opens the line that it shows, and rests while its page is covered', async () => {
  await showBlock('notice_com', { NoticeComponentList: [{ title: '一', type: 0 }, { title: '二', type: 1, url: SEARCH }, { title: '三', type: 0 }], NoticeComponentStyle: [] })
  await page.wait(2000)
  await page.tap('二')
  expect(page.path()).toBe(SEARCH)
  await page.wait(2000)
  await page.back()
  expect(page.has('三')).toBe(false)
})

// The first tap only brings the ball out. After 2000 ms it has tucked itself away, so the second
// tap brings it out again without a toast. The third comes 100 ms later, while the ball is still
// out, and tries to open the channel.
it('a ball opens on the second tap, until it has tucked itself away', async () => {
  await showBlock('videohp_com', { video_icon_position: 0, video_sn: 'sph1' })
  await page.tap('视频号')
  await page.wait(2000)
  await page.tap('视频号')
  expect(page.toast()).toBeUndefined()
  await page.wait(100)
  await page.tap('视频号')
  expect(page.toast()).toBe('跳转失败')
})

// `show_number` 2 cuts off the third room. Status 108 has no text of its own here and shows the
// general '状态'. Room ids equal the statuses, which is why the plugin address ends in 108. The
// first tap runs without the mock and so meets the toast.
it('live rooms show their status, and open in the live player where there is one', async () => {
  const list = [101, 108, 102].map(live_status => ({ roomid: live_status, name: '专场', live_status, goods: [], start_time: 1780279200 }))
  await showBlock('live_com', { LiveComponentStyle: [], LiveComponentList: { show_type: 2, show_number: 2, list } })
  expect(all('.status').map(badge => badge.textContent)).toEqual(['直播中', '状态'])
  await page.tap('直播中')
  expect(page.toast()).toBe('当前环境暂不支持观看直播')
  const openPlugin = vi.spyOn(host, 'openPlugin').mockResolvedValueOnce(success(undefined))
  await page.tap('状态')
  expect(openPlugin).toHaveBeenCalledWith('plugin-private:///pages/live-player-plugin?room_id=108')
})

// The snapshot parameter must be joined with '&' because the address already has a '?'. The
// player's own poster remains `video_img_url`.
it('a video\'s cover is its first frame, also where its address has a query', async () => {
  await showBlock('video_com', { id: 1, video_type: 2, video_url: '/a.mp4?sign=1', video_img_type: 2, video_img_url: '/poster.jpg' })
  expect([all('.cover img')[0].getAttribute('src'), all('video')[0].getAttribute('poster')]).toEqual(['/a.mp4?sign=1&x-oss-process=video/snapshot,t_0,f_jpg', '/poster.jpg'])
})
