import { describe, expect, it, vi } from 'vitest'
import type { Fault } from '#demo/core/router'
import type { Demo } from '#demo/index'
import { LEAKED_VALUE } from '#demo/scenario'
import { activeToast, REQUEST_TIMEOUT } from '@/kit/toast'
import { errors } from './console'
import { examplesUnderTest } from './example-file'

const FAULTS: Record<string, Fault> = {
  'lost': { lost: true },
  'refused': { reply: { code: 400, msg: '系统繁忙' } },
  'null': { reply: { code: 200, data: null } },
  '[]': { reply: { code: 200, data: [] } },
}

const WAY_OUT = '[aria-label=返回], [aria-label=首页], [aria-label=主导航] button'

for (const { id, example } of await examplesUnderTest()) {
  // Loaded here, so that other test files can still mock the app's modules.
  const { openExample, page } = await import('./open-app')

  describe(id, () => {
    it('opens', async () => {
      await openExample(example)
      // The page of a closed shop opens after a toast.
      if (!example.shows) await page.wait(800)
      expect(page.path()).toBe(example.route)
      if (example.shows) expect(page.text()).toContain(example.shows)
      else expect(page.text()).toBe('')
    })

    it('reads the same when replies are loosely typed', async () => {
      const now = Date.now()
      // The server encodes these two characters in names. One brand has an "&" anyway.
      const shop = (shop: Demo) => {
        for (const goods of shop.goods.all) goods.name += ' R&D\'s'
        example.shop?.(shop)
      }
      await openExample(example, { loose: false, shop })
      const text = page.text()
      vi.setSystemTime(now)
      await openExample(example, { loose: true, shop })
      expect(page.text()).toBe(text)
    })

    it.for(Object.keys(FAULTS))('leaves a way out when replies are %s', async (name) => {
      // A request may be sent only after others have succeeded. Each run lets those through that the run before it failed.
      const spared = new Set<string>()
      for (;;) {
        const failed = new Set<string>()
        await openExample(example, { shop(shop) {
          example.shop?.(shop)
          shop.failEvery(path => spared.has(path) ? undefined : failed.add(path) && FAULTS[name])
        } })
        if (!failed.size) return
        const run = spared.size ? `${[...failed].join(', ')} failed` : 'all requests failed'
        const expectWayOut = () => {
          expect(page.text(), run).not.toMatch(LEAKED_VALUE)
          expect(activeToast.value?.blocks, `${run}: a spinner blocks the screen`).toBeFalsy()
          const hasWayOut = example.deadEnd || page.element().querySelector(WAY_OUT) || page.dialog()
          expect(hasWayOut, `${run}: no back button or tab bar on "${page.text()}"`).toBeTruthy()
        }
        expectWayOut()
        await page.wait(REQUEST_TIMEOUT)
        expectWayOut()
        expect(page.text(), `${run}: the page loads for ever`).not.toContain('加载中')
        // The API client rightly logs a reply that lacks required fields.
        errors.splice(0, Infinity, ...errors.filter(text => !text.startsWith('The reply of ')))
        for (const path of failed) spared.add(path)
      }
    })
  })
}
