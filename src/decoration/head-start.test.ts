/*
 * Checks what becomes of home page requests that are sent ahead of the app: whether the app takes
 * over an early reply, and whether a late one still sets off further requests.
 */
import { expect, it, vi } from 'vitest'
import { HOME } from '@/kit/route'
import { call } from '@/shell/api'
import { packageName } from '@/shell/edition'
import { openApp } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { componentsList } from './api'
import { requestHomeEarly } from './head-start'

/** A page that requests nothing of the home page's. */
const ELSEWHERE = '/pages_user/login_phone/service'

/**
 * requestHomeEarly does nothing unless the page stack is exactly the home page, hence the history
 * state.
 */
function startEarly() {
  history.replaceState({ pages: [HOME] }, '')
  requestHomeEarly(packageName(), () => undefined)
}

it('takes a gateway\'s error for a lost reply, as the app\'s own requests do', async () => {
  const { page } = await openApp(ELSEWHERE)
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ msg: 'upstream timed out' }, { status: 504 }))
  startEarly()
  // Restored first, so the call below meets the early reply and not a second mocked error.
  fetch.mockRestore()
  expect(await call(componentsList, {})).toMatchObject({ ok: false, reason: 'offline' })
  // The replies that were not taken expire.
  await page.wait(30_000)
})

it('does not follow up a layout that comes when the shopper may have retried', async () => {
  const { page, shop } = await openApp(ELSEWHERE)
  const arrive = stallRequest('/api/v3/componentsList')
  startEarly()
  // Past the 10 seconds of HEAD_START, after which a layout is not followed up.
  await page.wait(16_000)
  await arrive()
  expect(sentTo(shop, '/api/v3/componentsList')).toHaveLength(1)
  expect(sentTo(shop, '/api/v3/componentsOne')).toEqual([])
  await page.wait(30_000)
})
