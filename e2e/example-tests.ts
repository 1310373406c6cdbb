import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { LEAKED_VALUE } from '#demo/scenario'
import { examplesUnderTest } from '@/testing/example-file'

// Set by `npm run screenshots`.
const { SCREENSHOT_FOLDER, SCREENSHOT_WIDTH = '390', AUDIT } = process.env

for (const { id, example } of await examplesUnderTest()) {
  const { openExample } = await import('./open-app')

  it(`${id} opens without errors, broken pictures, leaked values or sideways overflow`, async () => {
    const pending = new Set<unknown>()
    const { page } = await openExample(example, async (tab) => {
      // A video keeps its request open for as long as it may play.
      tab.on('request', request => request.resourceType() !== 'media' && pending.add(request))
      tab.on('requestfinished', request => pending.delete(request))
      tab.on('requestfailed', request => pending.delete(request))
      await tab.setViewportSize({ width: Number(SCREENSHOT_WIDTH), height: 844 })
      await tab.addInitScript(reportBrokenPictures)
    })
    const { tab } = page
    async function settle() {
      do {
        await expect.poll(() => pending.size, { interval: 20, timeout: 20_000 }).toBe(0)
        await nextFrames(tab)
      } while (pending.size)
    }

    await tab.locator('.page.top').waitFor()
    if (example.shows) await page.waitForText(example.shows)
    await settle()
    if (!example.shows) expect(await tab.locator('.page.top').textContent()).toBe('')
    if (SCREENSHOT_FOLDER) await tab.screenshot({ path: `${SCREENSHOT_FOLDER}/${id.replace('/', '-')}.png`, animations: 'disabled' })

    await tab.evaluate(revealLazyContent)
    await settle()
    expect(await tab.locator('body').evaluate((body: HTMLElement) => body.textContent + [...body.querySelectorAll('input, textarea')].map(input => (input as HTMLInputElement).value).join(' '))).not.toMatch(LEAKED_VALUE)
    expect(await tab.locator('.picture.failed').count(), 'pictures that show the placeholder').toBe(0)
    expect(await tab.evaluate(sidewaysOverflow), 'sideways overflow').toEqual([])
    if (AUDIT) expect(await (await import('./accessibility')).seriousViolations(tab), 'accessibility').toEqual([])
    await tab.setViewportSize({ width: 320, height: 568 })
    await nextFrames(tab)
    expect(await tab.evaluate(sidewaysOverflow), 'sideways overflow at 320 px').toEqual([])
  })
}

const nextFrames = (tab: Page) => tab.evaluate(() => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve))))

// The functions below run in the browser.

/** Also catches images that load but can't be decoded, and those that a page replaces when they fail. */
function reportBrokenPictures() {
  addEventListener('error', ({ target }) => {
    if (target instanceof HTMLImageElement) console.error(`broken picture: "${target.getAttribute('src')}"`)
  }, true)
}

/** Scrolls to the end of the page as it is now, and loads the pictures that are off screen. */
async function revealLazyContent() {
  const scroller = document.querySelector('.page.top > .scroller')!
  const end = scroller.scrollHeight - scroller.clientHeight
  for (let top = 0; top < end;) {
    scroller.scrollTop = top += scroller.clientHeight * 2
    await new Promise(resolve => requestAnimationFrame(resolve))
  }
  for (const image of document.images) image.loading = 'eager'
}

/** The boxes that scroll up and down and are too narrow for their content. The page's own box clips it silently. */
function sidewaysOverflow() {
  const scrollsVertically = (box: Element) => getComputedStyle(box).overflowY === 'auto' && getComputedStyle(box).overflowX === 'hidden'
  return [document.documentElement, ...document.querySelectorAll('.page.top, .page.top *')]
    .filter(box => box.scrollWidth > box.clientWidth + 1 && (box.matches('html, .page, .page > .scroller') || scrollsVertically(box)))
    .map(box => `<${box.localName} class="${box.className}"> is ${box.clientWidth} px wide, its content ${box.scrollWidth}`)
}
