/*
 * Checks that a change of shopper carries nothing over: stored records, pending requests, open
 * dialogs, loaded pages and payments under way. Most tests open the app against a demo shop, start
 * something as one shopper or as a guest, and call `login` for another before it has finished.
 * Stalled replies are then let go, and the test looks at the toast, the page and the storage for
 * traces of the earlier session. Payment records are the exception: they are set aside and return
 * when their owner signs in again.
 */
import { expect, it, vi } from 'vitest'
import type { Demo } from '#demo/index'
import { checkSession } from '@/common/api/session'
import { confirm } from '@/kit/dialog'
import { preview, previewPictures } from '@/kit/preview'
import { HOME } from '@/kit/route'
import { host } from '@/kit/services/host'
import type { ServiceResult } from '@/kit/services/result'
import { success } from '@/kit/services/result'
import { navigateTo, reLaunch, topPage } from '@/kit/stack'
import { storage } from '@/kit/storage'
import { openApp, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { call, mapi, upload } from './api'
import { mutation } from './endpoint'
import { followOtherTabs, login, logout, restoreSession, store } from './store'

const USER = '/pages/user/user'
const SETTINGS = '/pages_user/edit_msg/edit_msg'
const card = { id: 1, until: 2, payment: { nonceStr: '', package: '', paySign: '', signType: '', timeStamp: '' } }

/** One record of each kind. */
function leaveRecords() {
  storage.set('pid', '7')
  storage.set('buyAgainGoodsName', '洁面乳')
  storage.set('orderNo', 'N1')
  storage.set('isPay', true)
  storage.set('unpaidGiftCards', [card])
  storage.setInMemory('selectAddress', { address: '文三路' } as never)
}
/**
 * Gives the keys that hold a truthy value, in the order of this array, which the expected lists
 * must follow.
 */
const records = () => (['pid', 'buyAgainGoodsName', 'selectAddress', 'orderNo', 'isPay', 'unpaidGiftCards'] as const).filter(key => storage.get(key))

it.each(['signs out', 'is signed out by the server', 'is followed by another shopper'])('leaves nothing to the next shopper when one %s, but keeps open payments for them', async (how) => {
  const { shop } = await openApp(SETTINGS, { as: 'lin' })
  const { lin, mei } = shop.people
  leaveRecords()
  if (how === 'signs out') await page.tap('退出登录')
  if (how === 'is signed out by the server') {
    shop.fail('api/save', { reply: { code: 102 } })
    await call(mutation('POST api/save'))
  }
  // When another shopper follows directly there is no signed-out moment to look at, so that case
  // skips this check.
  if (!how.includes('another')) expect([store.hasLogin, records()]).toEqual([false, ['pid']])
  login(shop.shoppers.signIn(mei))
  expect([store.userInfo.id, records()]).toEqual([mei.id, ['pid']])
  // A different number under the second shopper shows that the records are kept apart: the first
  // one must get N1 back, not N2.
  storage.set('orderNo', 'N2')
  logout()
  login(shop.shoppers.signIn(lin))
  // The goods name and the chosen address are gone for good; only the payment records come back.
  expect([storage.get('orderNo'), records()]).toEqual(['N1', ['pid', 'orderNo', 'isPay', 'unpaidGiftCards']])
})

it('leaves a guest\'s records alone at a start and at signing in, and ends an expired session at a start', async () => {
  const { shop } = await openApp(HOME)
  storage.set('invited_user_id', '7')
  restoreSession()
  const session = shop.shoppers.signIn(shop.people.lin)
  login(session)
  expect(storage.get('invited_user_id')).toBe('7')
  // Starts the app with a stored session that has expired. Unlike the guest's records above, those
  // found with it belong to its shopper, so they are cleared, and `orderNo` is set aside until the
  // next `login`.
  await openApp(HOME, { storage: { userInfo: { ...session, expiration_time: 1 }, token: 't', homeAuthKey: 't', invited_user_id: '7', orderNo: 'N1' } })
  expect([store.hasLogin, storage.get('token'), storage.get('invited_user_id'), storage.get('orderNo')]).toEqual([false, undefined, undefined, undefined])
  login(session)
  expect(storage.get('orderNo')).toBe('N1')
})

it('ends pending requests, open dialogs and a picture preview with their session: no toast, no data, whatever the late reply says', async () => {
  const { shop } = await openApp(SETTINGS, { as: 'lin' })
  const isConfirmed = confirm('支付是否已经完成？')
  previewPictures('receipt.jpg')
  let answer = () => {}
  const after = new Promise<void>((resolve) => { answer = resolve })
  // All three replies wait for `answer`, and would report an ended session if they were still
  // listened to.
  for (const path of ['api/save', 'api/micro', 'api/upload']) shop.fail(path, { after, reply: { code: 102 } })
  const replies = Promise.all([call(mutation('POST api/save')), mapi(mutation('POST api/micro')), upload('api/upload', new Blob(['x']))])
  login(shop.shoppers.signIn(shop.people.mei))
  const ended = { ok: false, reason: 'session', msg: '' }
  // The awaits finish before `answer` is called, so it is the change of session that settles the
  // requests and the dialog, not a reply.
  expect([...await replies, await isConfirmed, preview.value]).toEqual([ended, ended, ended, false, undefined])
  answer()
  await page.settle()
  // Code 102, arriving late for the old session, must not sign out the shopper who is there now.
  expect([page.toast(), store.hasLogin]).toEqual([undefined, true])
})

it('ends what a guest has under way when they sign in', async () => {
  const { shop } = await openApp('/pages_user/aboutMe/aboutMe')
  // Holds back both replies to the guest, so that they arrive only after `login`.
  const releases = ['/api/checkToken', 'api/save'].map(stallRequest)
  shop.fail('api/save', { reply: { code: 105 } })
  void checkSession()
  void call(mutation('POST api/save'))
  navigateTo('/pages_user/login_phone/login_phone')
  await page.settle()
  login(shop.shoppers.signIn(shop.people.lin))
  for (const release of releases) await release()
  await page.back()
  await page.wait(1000)
  // An unchanged path shows that no late reply has led the shopper away from the page they went
  // back to.
  expect([page.toast(), store.hasLogin, page.path()]).toEqual([undefined, true, '/pages_user/aboutMe/aboutMe'])
})

it.each([
  ['home page', () => '/pages/index/index'],
  ['cart', () => '/pages/cart/cart'],
  ['orders', () => '/pages_user/order_list/order_list'],
  ['stored-value cards', () => '/pages_microPage/storedValueCard/storedValueCard'],
  ['coupons for goods', ({ seeds }: Demo) => `/pages_user/goods_detail/goods_detail?goods_id=${seeds.goods.redWine.id}`],
])('shows the shopper their own %s when they are signed in while it loads', async (_, route) => {
  await openApp(route, { as: 'lin' })
  // The reference is the page as it looks when the shopper was signed in from the beginning.
  const expected = page.text()
  const { shop } = await openApp('/pages_user/login_phone/service')
  // Taken before the stub is installed, so that the stub calls the real function and not itself.
  const { fetch } = globalThis
  let release = () => {}
  const released = new Promise<void>((resolve) => { release = resolve })
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    // Only a guest's requests, which carry no token, are held back. The shopper's own replies
    // therefore come first, and the guest's come last, when they could overwrite them.
    if (!new Headers(init?.headers).get('token')) await released
    return fetch(url, init)
  })
  reLaunch(route(shop))
  await page.settle()
  login(shop.shoppers.signIn(shop.people.lin))
  await page.settle()
  release()
  await page.settle()
  expect(page.text()).toBe(expected)
})

it('loads tab pages and covered pages anew for the next shopper', async () => {
  const { shop } = await openApp(USER, { as: 'lin' })
  expect(page.has('5000.00')).toBe(true)
  navigateTo('/pages_user/login_phone/login_phone')
  await page.settle()
  // Keeps the new shopper's balance away, so the next check sees the page between the two
  // sessions.
  const release = stallRequest('/api/v2/userCenter')
  login(shop.shoppers.signIn(shop.people.mei))
  await page.back()
  // The old balance must be gone at once, not only when the new one replaces it.
  expect([page.has('周梅'), page.has('5000.00')]).toEqual([true, false])
  await release()
  expect(page.has('2000.00')).toBe(true)
})

it('keeps a payment that is under way from the next shopper, and from being sent again', async () => {
  const { shop } = await openApp(({ seeds }) => `/pages_user/payment/payment?address_type=0&order_id=${seeds.orders.unpaid.id}`, { as: 'lin' })
  const { lin, mei } = shop.people
  // Remembered so that the first shopper can return to the same payment later.
  const payment = topPage().address
  const sent = (path: string) => shop.received.filter(request => request.path === path).length
  await page.tap('余额支付')
  const release = stallRequest('/api/v2/balancePay')
  await page.tapElement('[type=submit]')
  // The second argument is the key's position on the pad, where 0 comes last: digit 1 is at 0 and
  // digit 0 at 9.
  for (const digit of '135790') await page.tapElement('.pad button', '1234567890'.indexOf(digit))
  login(shop.shoppers.signIn(mei))
  await release()
  await page.wait(1000)
  // The shop has booked the payment, yet the app neither tells the next shopper nor sends the
  // request that would follow it.
  expect([Boolean(shop.seeds.orders.unpaid.payment), page.toast(), sent('/api/v2/LuckyDraw/shoppingTask')]).toEqual([true, undefined, 0])
  login(shop.shoppers.signIn(lin))
  reLaunch(payment)
  await page.wait(1000)
  // Opening the payment again leads to the result page, so the paid order can't be paid twice.
  expect(page.path()).toBe('/pages_user/pay_result/success')
})

it('reports no payment under the next shopper whose sheet was still open', async () => {
  let close = (_: ServiceResult) => {}
  vi.spyOn(host, 'canPay').mockReturnValue(true)
  // The payment sheet stays open until the test calls `close`.
  vi.spyOn(host, 'payByAlipay').mockReturnValueOnce(new Promise((resolve) => { close = resolve }))
  const { shop } = await openApp(({ seeds }) => `/pages_user/payment/payment?address_type=0&order_id=${seeds.orders.unpaid.id}`, { as: 'lin' })
  const { unpaid } = shop.seeds.orders
  await page.tap('支付宝支付')
  await page.tapElement('[type=submit]')
  // The order number is stored while the sheet is still open, which is why it can be set aside for
  // its owner.
  expect(storage.get('orderNo')).toBe(unpaid.no)
  login(shop.shoppers.signIn(shop.people.mei))
  await page.settle()
  // Stands for the second shopper's own record, which the first one's result must leave as it is.
  storage.set('isPay', true)
  // Emptied so that the last check lists only requests sent after the sheet has closed.
  shop.received.length = 0
  close(success(undefined))
  await page.wait(1000)
  expect([page.toast(), storage.get('isPay'), storage.get('paidOrders'), shop.received.map(({ path }) => path)]).toEqual([undefined, true, undefined, []])
  login(shop.shoppers.signIn(shop.people.lin))
  expect([storage.get('orderNo'), storage.get('isPay')]).toEqual([unpaid.no, true])
})

it('ends in all tabs of a browser, with what each of them has stored', async () => {
  const { shop } = await openApp(HOME, { as: 'lin' })
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  followOtherTabs()
  // Browsers send this event only to the other tabs, so the test dispatches it itself to play the
  // part of another tab.
  const report = (session: unknown) => dispatchEvent(new StorageEvent('storage', { key: 'userInfo', newValue: session ? JSON.stringify(session) : null }))
  // The same shopper is no change, so the page isn't reloaded. Another shopper and a sign-out
  // below each cause one reload.
  report(store.userInfo)
  expect(reload).not.toHaveBeenCalled()
  report(shop.shoppers.signIn(shop.people.mei))
  report(undefined)
  expect(reload).toHaveBeenCalledTimes(2)
  // The same shopper signs in again there, which may have ended this tab's token.
  const session = shop.shoppers.signIn(shop.people.lin)
  // Storage is written before each event, as in a browser. The new tokens must be taken over
  // without a third reload.
  for (const [key, value] of Object.entries({ userInfo: session, token: session.token, homeAuthKey: session.token })) {
    localStorage.setItem(key, JSON.stringify(value))
    dispatchEvent(new StorageEvent('storage', { key, newValue: JSON.stringify(value) }))
  }
  expect([reload.mock.calls.length, storage.get('token'), storage.get('homeAuthKey'), store.userInfo.token]).toEqual([2, session.token, session.token, session.token])
  // Written past `storage`, as another tab would do it. `logout` must still find the record,
  // remove it and keep it for its owner.
  localStorage.setItem('orderNo', '"N1"')
  logout()
  expect(localStorage.getItem('orderNo')).toBeNull()
  login(shop.shoppers.signIn(shop.people.lin))
  expect(storage.get('orderNo')).toBe('N1')
})
