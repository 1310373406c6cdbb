/*
 * Checks positions and movement that need a real browser layout: where a section lands after a tap
 * on its tab, and how the carousel moves under a finger.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/showcases/examples'
import { openExample } from './open-app'

it('a tab brings its section under the pinned tabs, also after an earlier section has grown', async () => {
  const { page } = await openExample(examples['own-brand'])
  const sections = page.tab.locator('.goods-sections section')
  await expect.poll(() => sections.locator('.goods-card').count(), { timeout: 20_000 }).toBe(5 * 9)
  await page.tap(sections.first().getByText('查看更多'))
  // Nine more cards make the first section taller and push the later ones down, so positions
  // measured earlier would be wrong.
  await expect.poll(() => sections.first().locator('.goods-card').count(), { timeout: 20_000 }).toBe(18)

  for (const index of [2, 4]) {
    await page.tap(page.tab.getByRole('tab').nth(index))
    await expect.poll(async () => {
      const [tabs, section] = [(await page.tab.getByRole('tablist').boundingBox())!, (await sections.nth(index).boundingBox())!]
      // The tabs must stay pinned at 45, with the section's top less than 2 pixels from their
      // lower edge.
      return [tabs.y, Math.abs(section.y - tabs.y - tabs.height) < 2]
    }, { timeout: 20_000 }).toEqual([45, true])
  }
})

it('the 3-D carousel follows the finger, and turns when it is lifted', async () => {
  const { page } = await openExample(examples.floor)
  const active = page.tab.locator('.cover-flow [aria-current=true]')
  // A handle stays with this one slide, whereas the locator would find whichever slide is current
  // after the turn.
  const first = await active.elementHandle()
  const centreOfFirst = async () => {
    const { x, width } = (await first!.boundingBox())!
    return x + width / 2
  }
  const [x, y] = [await centreOfFirst(), (await first!.boundingBox())!.y + 30]

  const browser = await page.tab.context().newCDPSession(page.tab)
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
  // Each distance counts from the starting point, so the finger ends 60 pixels to the left, not
  // 120.
  for (const moved of [20, 40, 60]) await browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: x - moved, y }] })
  await expect.poll(async () => Math.abs(await centreOfFirst() - (x - 60))).toBeLessThan(8)
  expect(await first!.getAttribute('aria-current')).toBe('true')

  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect.poll(() => first!.getAttribute('aria-current')).toBe('false')
})
