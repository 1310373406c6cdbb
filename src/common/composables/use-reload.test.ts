/*
 * Runs pages that read a balance in the demo app and counts how often the shop receives that read.
 * Mutations go out through `call`, and the pages must find out by themselves whether to read
 * again. Lost and stalled replies cover the cases where the client can't tell what the server did.
 * The shop keeps the balance in one variable, so the number on screen shows how recent a page's
 * reading is.
 */
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { refuse } from '#demo/core/router'
import { navigateTo, startStack } from '@/kit/stack'
import { call } from '@/shell/api'
import { mutation, query } from '@/shell/endpoint'
import { number } from '@/shell/schema'
import checkout from '#demo/features/checkout/examples'
import { openApp, openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { useLoad } from './use-load'
import { toastRefusal } from './use-request'

const balance = query('GET /test/balance').returns({ left: number })
const spend = mutation('POST /test/spend')
/**
 * `spend` does not say what it affects, so any page may be out of date after it; `view` must cause
 * no new reading.
 */
const view = mutation('POST /test/view', { affects: 'nothing' })

/** Two pages that each show the balance and can spend 1 of it, without a word about reloading. */
async function openBalance() {
  const { shop } = await openApp('/pages/netError/netError')
  let left = 100
  shop.override(balance, () => ({ left }))
  shop.override(spend, () => { left-- })
  shop.override(view, () => {})
  const Balance = defineComponent(() => {
    const load = useLoad(() => call(balance), { onRefused: toastRefusal() })
    return () => [h('b', `余额${load.data?.left}`), h('button', { onClick: () => call(spend) }, '消费'), h('button', { onClick: () => call(view) }, '浏览')]
  })
  // Every path loads the same component, so `/shop` covers `/wallet` with a second reader of the
  // balance.
  startStack({ settings: () => ({}), load: async () => Balance }, ['/wallet'])
  await page.settle()
  const reads = () => shop.received.filter(({ path }) => path === '/test/balance').length
  const lose = (path: string, count = 1) => shop.fail(path, ...Array.from({ length: count }, () => ({ replyLost: true as const })))
  return { shop, reads, lose }
}

it('reads a covered page again when the shopper returns from changing something, once', async () => {
  const { reads } = await openBalance()
  // The reads add up: 1 for `/wallet`, 2 with `/shop`, 3 at the return after spending. The second
  // round adds only the new `/shop`, which makes 4.
  for (const [action, text, count] of [['消费', '余额99', 3], ['浏览', '余额99', 4]] as const) {
    navigateTo('/shop')
    await page.settle()
    await page.tap(action)
    await page.back()
    expect([page.has(text), reads()]).toEqual([true, count])
  }
})

it('reads the page on top again after a lost reply, and once more when the server has had time to finish', async () => {
  const { reads, lose } = await openBalance()
  lose('/test/view')
  await page.tap('浏览')
  expect(reads()).toBe(1)
  lose('/test/spend')
  await page.tap('消费')
  expect([page.has('余额99'), reads()]).toEqual([true, 2])
  await page.wait(60_000)
  expect(reads()).toBe(3)
})

it('repeats what was being read while its page sent a change, since that may be from before it', async () => {
  const { lose } = await openBalance()
  lose('/test/spend')
  const release = stallRequest('/test/balance')
  await page.tap('消费')
  // The shop is already at 99, but the read that would show it hangs, so the old number stays.
  expect(page.has('余额100')).toBe(true)
  await page.tap('消费')
  expect(page.has('余额98')).toBe(true)
  await release()
})

it('reads again when a reply takes 15 s, and when it comes at last', async () => {
  const { reads } = await openBalance()
  const release = stallRequest('/test/spend')
  await page.tap('消费')
  await page.wait(15_000)
  // The stalled spending has not taken effect yet, so this early read still gets 100 and a later
  // one is needed.
  expect([page.has('余额100'), reads()]).toEqual([true, 2])
  await release()
  expect([page.has('余额99'), reads()]).toEqual([true, 3])
})

it('says that old content may be out of date until the connection is back, without a toast of its own', async () => {
  const { reads, lose } = await openBalance()
  lose('/test/spend')
  lose('/test/balance', 2)
  await page.tap('消费')
  await page.wait(3000)
  // The 3 reads are the first one and the two lost ones, so the failed reload was repeated once
  // within the 3 s.
  expect([page.has('余额100'), page.has('内容可能不是最新'), page.toast(), reads()]).toEqual([true, true, undefined, 3])
  window.dispatchEvent(new Event('online'))
  await page.settle()
  expect([page.has('余额99'), page.has('内容可能不是最新')]).toEqual([true, false])
})

it('keeps quiet when a reload is refused that nobody asked for', async () => {
  const { shop, lose } = await openBalance()
  shop.override(balance, () => refuse('活动已结束'))
  lose('/test/spend')
  await page.tap('消费')
  await page.wait(3000)
  expect([page.has('余额100'), page.toast()]).toEqual([true, undefined])
  // By tapping the notice the shopper asks for the reload, so this time the refusal is toasted.
  await page.tap('内容可能不是最新，点击刷新')
  expect(page.toast()).toBe('活动已结束')
})

it('leaves it to an empty list to offer the retry', async () => {
  const { shop } = await openExample(checkout['no-addresses'])
  // With no rows on screen, the failed reload leaves no old content to mark as out of date.
  shop.fail('/index/UserAddressList', { lost: true }, { lost: true })
  shop.fail('/test/spend', { lost: true })
  await call(spend)
  await page.wait(3000)
  expect([page.has('重新加载'), page.has('内容可能不是最新')]).toEqual([true, false])
})
