/*
 * Checks both sides of a pick-up: the shopper's code, which is polled until it is written off, and
 * the page where the clerk enters it. Fake time moves in steps of a second to match the polling,
 * while lost, odd or hanging replies are fed in between. Saving the code's picture is tested apart
 * from the pages, with the album and the settings mocked.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/orders/examples'
import { codeOf } from '#demo/features/orders/pick-up'
import { isAlbumDenied, saveToAlbum } from '@/kit/services/album'
import { refused, success } from '@/kit/services/result'
import { openAppSettings } from '@/kit/services/settings'
import { navigateTo } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { saveCode } from './pick-up-code'

vi.mock('@/kit/services/album')
vi.mock('@/kit/services/settings')

describe('the shopper\'s code', () => {
  it('is polled only while its dialog is open, which closes once it is written off', async () => {
    const { shop } = await openExample(examples['detail-pick-up'])
    await page.tap('核销码')
    await page.wait(1000)
    await page.back()
    await page.wait(3000)
    // One second with the dialog open gives one poll, and the three seconds after closing it add
    // none.
    expect(sentTo(shop, '/api/get_write_off_status').length).toBe(1)

    await page.tap('核销码')
    shop.orders.receive(shop.seeds.orders.pickUp)
    await page.wait(1000)
    expect(page.toast()).toBe('核销成功！')
    expect(page.text()).toMatch(/核销码\s*已核销/)
    await page.tap('核销码')
    await page.wait(3000)
    // The second opening added the one poll that saw the write-off. The third adds none, because
    // the interval becomes 0 once the code is written off.
    expect(sentTo(shop, '/api/get_write_off_status').length).toBe(2)
  })

  it('is not covered by a toast while polls are lost, nor held up by one that hangs', async () => {
    const { shop } = await openExample(examples['detail-pick-up'], { shop: shop => shop.fail('/api/get_write_off_status', { lost: true }) })
    await page.tap('核销码')
    await page.wait(1000)
    expect(page.toast()).toBeFalsy()
    // Never released, so this poll hangs for good. The next one must still go out a second later
    // and bring the result.
    stallRequest('/api/get_write_off_status')
    await page.wait(1000)
    shop.orders.receive(shop.seeds.orders.pickUp)
    await page.wait(1000)
    expect(page.toast()).toBe('核销成功！')
  })

  it('on its own page outlasts failed polls, and goes back a second after the write-off', async () => {
    const { shop } = await openExample(examples['pick-up-code'])
    // The first poll is lost and the second answers 2; only the third gets the shop's real yes.
    shop.fail('/api/get_write_off_status', { lost: true }, { reply: { code: 200, data: { write_off_status: 2 } } })
    shop.orders.receive(shop.seeds.orders.pickUp)
    for (const _ of [1, 2, 3]) await page.wait(1000)
    // If the 2 had counted as a yes, the toast would have come after two seconds and the page
    // would already be gone by the third.
    expect([page.toast(), page.path()]).toEqual(['核销成功！', examples['pick-up-code'].route])
    await page.wait(1000)
    expect(page.path()).toBe('/pages/index/index')
  })

  it('updates the order list beneath once it is written off', async () => {
    const { shop } = await openExample(examples.list)
    const { pickUp } = shop.seeds.orders
    navigateTo('/pages_user/order_detail/order_detail', { order_id: pickUp.id })
    await page.settle()
    await page.tap('核销码')
    shop.orders.receive(pickUp)
    await page.wait(1000)
    await page.back()
    // The list stays open beneath the detail page, so its label changes only if the write-off is
    // reported to it.
    expect([page.path(), page.has('待自提'), page.has('已核销')]).toEqual([examples.list.route, false, true])
  })

  // The columns are whether access was denied before, what saving to the album returns, and the
  // toast expected.
  it.each([
    [false, success(undefined), '保存成功'],
    [false, refused, '您没有授权，无法保存到相册'],
    [true, success(undefined), '保存成功'],
  ])('is saved, through the settings if denied before (%s): %o', async (isDenied, result, text) => {
    // The cache has it from an <img>, without the headers that another origin needs.
    vi.stubGlobal('fetch', async (_: string, { cache }: RequestInit = {}) => cache === 'reload' ? new Response('picture') : Response.error())
    vi.mocked(isAlbumDenied).mockResolvedValue(isDenied)
    vi.mocked(saveToAlbum).mockResolvedValue(result)
    // The mock is shared by all the rows, so calls left from an earlier one would spoil the count
    // below.
    vi.mocked(openAppSettings).mockClear()
    await saveCode('/code.png')
    // `Number` turns the flag into the expected count: the settings open once after a denial, and
    // otherwise not at all.
    expect([page.toast(), vi.mocked(openAppSettings).mock.calls.length]).toEqual([text, Number(isDenied)])
  })
})

describe('the clerk\'s page', () => {
  it('sends nothing for other shoppers', async () => {
    const { shop } = await openExample(examples['write-off'], { as: 'lin' })
    await page.fill('手动输入核销码', '1')
    await page.tap('确认核销')
    expect([page.toast(), sentTo(shop, '/api/orderWriteOff').length]).toEqual(['暂未开启', 0])
  })

  it('loads the clerk\'s flag itself, and can send again after a lost connection', async () => {
    const { shop } = await openExample(examples['write-off'], { launch: false, shop: shop => shop.fail('/api/orderWriteOff', { lost: true }) })
    // Stops at the empty field without sending, so the prepared connection failure is left for the
    // first real attempt.
    await page.tap('确认核销')
    expect(page.toast()).toBe('请输入核销码')
    await page.fill('手动输入核销码', codeOf(shop.seeds.orders.pickUp))
    for (const _ of [1, 2, 3]) await page.tap('确认核销')
    // Of the three taps, the first is lost before the shop records it, the second succeeds, and
    // the third sends nothing more.
    expect([page.toast(), sentTo(shop, '/api/orderWriteOff').length]).toEqual(['核销成功', 1])
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})
