import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('a modal traps the focus and locks scrolling, and restores both', async () => {
  const { page, shop } = await openApp('/pages/index/index', { as: 'lin' })
  const { tab } = page
  await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${shop.seeds.goods.flashSale.id}`)
  const opener = tab.getByRole('button', { name: '分享', exact: true })
  const sheet = tab.getByRole('dialog')
  const scroller = tab.locator('.page.top > .scroller')
  const overflow = () => scroller.evaluate(box => getComputedStyle(box).overflowY)

  await opener.press('Enter')
  await sheet.waitFor()
  expect(await overflow()).toBe('hidden')
  const stops = await sheet.getByRole('button').count()
  for (const key of ['Shift+Tab', 'Tab']) {
    for (let i = 0; i <= stops; i++) {
      await tab.keyboard.press(key)
      expect(await sheet.locator('button:focus').count(), `${key} ${i + 1} times`).toBe(1)
    }
  }

  await tab.keyboard.press('Escape')
  await sheet.waitFor({ state: 'detached' })
  expect(await opener.evaluate(button => button === document.activeElement)).toBe(true)
  expect(await overflow()).toBe('auto')
})
