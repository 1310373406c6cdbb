import axe from 'axe-core'
import type { Page } from 'playwright-core'

/** What axe-core rates critical or serious. Contrast is left out: the merchant's theme colours don't reach it. */
export async function seriousViolations(tab: Page) {
  await tab.evaluate(axe.source)
  const { violations } = await tab.evaluate(() => (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'], rules: { 'color-contrast': { enabled: false } } }))
  return violations
    .filter(({ impact }) => impact === 'critical' || impact === 'serious')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 200)}`))
}
