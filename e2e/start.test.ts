import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('opens the shop at its home page, with the tab bar in the merchant\'s colour', async () => {
  const { page } = await openApp()
  await page.tap('分类')
  await page.arrives('/pages/classify/classify')
  const label = page.tab.locator('nav [aria-current=page] span').last()
  expect(await label.evaluate(element => getComputedStyle(element).color)).toBe('rgb(255, 161, 137)')
})
