/*
 * Checks two journeys through the catalogue: a search whose results keep their scroll position,
 * and a category menu that reveals the category chosen elsewhere. Both read positions from the
 * browser itself, and poll where scrolling may take time.
 */
import { expect, it } from 'vitest'
import { openApp } from './open-app'

const RESULTS = '/pages_cart/DomeStictrade/DomeStictrade'

it('searches with the keyboard\'s key once a word is composed, and comes back from a goods to the same place', async () => {
  const { page } = await openApp()
  const { tab } = page
  await page.tap('搜索进口好物、品牌')
  await page.waitForText('热门搜索')

  const input = await tab.context().newCDPSession(tab)
  // Imitates an input method. Five letters are being composed, and key code 229 marks an Enter
  // that the input method handles, so it must not search. The word is then inserted, and the next,
  // ordinary Enter searches for it.
  await input.send('Input.imeSetComposition', { text: 'faguo', selectionStart: 5, selectionEnd: 5 })
  await input.send('Input.dispatchKeyEvent', { type: 'keyDown', key: 'Enter', windowsVirtualKeyCode: 229 })
  await input.send('Input.insertText', { text: '法国' })
  await tab.keyboard.press('Enter')
  await page.waitForRoute(`${RESULTS}?keywords=法国`)

  const top = tab.locator('.page.top')
  const cards = top.locator('.goods-card')
  await cards.nth(15).scrollIntoViewIfNeeded()
  // `evaluate` waits until the twenty-first card exists, which allows for a list that grows as it
  // is scrolled.
  await cards.nth(20).evaluate(card => card.scrollIntoView({ block: 'center' }))
  // The locator is resolved anew at each call, so after going back it measures the page that is
  // then on top.
  const scrollTop = () => top.locator('.scroller').evaluate(box => box.scrollTop)
  const place = await scrollTop()
  await page.tap(cards.nth(20))
  await tab.waitForURL(/goods_detail/)
  await page.back()
  await page.waitForRoute(`${RESULTS}?keywords=法国`)
  expect(await scrollTop()).toBe(place)

  await page.tap('回到顶部')
  await expect.poll(scrollTop, { timeout: 20_000 }).toBe(0)
})

it('scrolls the category menu to the category that a strip hands over', async () => {
  const { page } = await openApp('/pages/classify/classify')
  // In a window this low the menu has to scroll to show its later categories.
  await page.tab.setViewportSize({ width: 390, height: 400 })
  await page.waitForText('面部护肤')
  await page.tap('首页')
  await page.tap('箱包')
  await page.waitForText('拉杆箱')
  const menu = page.tab.locator('.page.top [role=tablist]')
  // The selected category counts as revealed once its lower edge is no lower than the menu's.
  await expect.poll(() => menu.evaluate((list) => {
    return list.querySelector('[aria-selected=true]')!.getBoundingClientRect().bottom <= list.getBoundingClientRect().bottom
  }), { timeout: 20_000 }).toBe(true)
})
