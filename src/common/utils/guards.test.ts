/*
 * Runs both guards in an opened app and judges them by the toast, the dialog and the page the
 * shopper ends up on.
 */
import { expect, it } from 'vitest'
import { navigateTo } from '@/kit/stack'
import { currentPage } from '@/testing/current-page'
import { openApp, page } from '@/testing/open-app'
import { leaveWithToast, requireLogin } from './guards'

const PAGE = '/pages_user/login_phone/service'

it('leaveWithToast goes back, unless its page is covered by then', async () => {
  await openApp('/pages/index/index')
  navigateTo(PAGE)
  await page.settle()
  leaveWithToast(currentPage(), '活动未开启')
  expect(page.toast()).toBe('活动未开启')
  // The default delay is 800 ms: one millisecond earlier the page is still there.
  await page.wait(799)
  expect(page.path()).toBe(PAGE)
  await page.wait(1)
  expect(page.path()).toBe('/pages/index/index')

  navigateTo(PAGE)
  await page.settle()
  leaveWithToast(currentPage(), '活动未开启')
  // Covers the page during the delay, so `isTop()` is false when it ends and nothing goes back.
  navigateTo('/pages_user/login_phone/privacy')
  await page.wait(800)
  expect(page.path()).toBe('/pages_user/login_phone/privacy')
})

it('requireLogin asks a guest to sign in, and stays on the page when cancelled', async () => {
  await openApp(PAGE)
  const answer = requireLogin(currentPage())
  await page.settle()
  expect(page.dialog()).toBe('请先登录')
  // Going back dismisses the dialog without leaving the page, and the guard answers false.
  await page.back()
  expect([await answer, page.path()]).toEqual([false, PAGE])
  void requireLogin(currentPage())
  await page.settle()
  await page.tap('登录')
  // `toIndex` is passed as the number 1 but read from the query as text.
  expect([page.path(), page.query()]).toEqual(['/pages_user/login_phone/login_phone', { toIndex: '1' }])
  await openApp(PAGE, { as: 'lin' })
  expect(await requireLogin(currentPage())).toBe(true)
})
