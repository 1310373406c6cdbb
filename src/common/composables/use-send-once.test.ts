/*
 * Drives `useSendOnce` through a one-button page, where the test decides when and how each request
 * is answered. A tap that the composable lets through parks its resolver in `sent`, so the length
 * of `sent` counts the requests that really went out. `answer` releases one of them, and successes
 * land in `results` under the number of the page instance that received them. `page.wait` steps
 * over the waits that matter: 15 s for a reply, the pause before a repeated check, and the minute
 * before sending again is offered.
 */
import { describe, expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { navigateTo, startStack } from '@/kit/stack'
import type { StoredValues } from '@/kit/storage'
import type { Reply } from '@/shell/api'
import { logout, store } from '@/shell/store'
import { openApp, page } from '@/testing/open-app'
import type { CheckResult } from './use-send-once'
import { useSendOnce } from './use-send-once'

const RECORDS = '/pages_distribution/distribution/userCash'
const UNKNOWN = '提现结果尚未确认，请勿重复提现'
/**
 * The reason `offline` leaves the attempt open: `send` settles on other replies, but takes this
 * one as an unknown result.
 */
const LOST: Reply<string> = { ok: false, reason: 'offline', msg: '' }
const done = (data: string): Reply<string> => ({ ok: true, data, msg: '' })

/** A form whose requests the test answers by hand. `results` names the page instance that got each success. */
interface FormOptions {
  check?: () => Promise<CheckResult<string>>
  storage?: Partial<StoredValues>
  /** The key of the first page, the second page and so on. */
  keys?: (string | string[] | (() => string))[]
}
async function openForm({ check, storage, keys = [] }: FormOptions = {}) {
  const app = await openApp('/pages/netError/netError', { as: 'lin', storage })
  const sent: ((reply: Reply<string>) => void)[] = []
  const results: string[] = []
  let instances = 0
  const Form = defineComponent(() => {
    const instance = ++instances
    // The first instance takes `keys[0]`, a reopened page `keys[1]`. Without an entry both fall
    // back to one key and so protect the same thing.
    const { send, busy } = useSendOnce<string>(keys[instance - 1] ?? 'withdrawal', {
      action: '提现',
      check,
      records: RECORDS,
      onSuccess: (data, _, __, isSender) => results.push(`${instance}:${data}${isSender ? '' : ' from another page'}`),
    })
    // Never disabled: the composable itself must refuse the tap.
    return () => h('button', { onClick: () => send(() => new Promise(resolve => sent.push(resolve))) }, busy.value ? '提现中' : '提现')
  })
  // `/below` lies under the form so that `reopen` can go back from it and then open a second
  // instance.
  startStack({ settings: () => ({}), load: async path => path === '/form' ? Form : defineComponent(() => () => '') }, ['/below', '/form'])
  await page.settle()
  // Answers the latest request by default, then lets the callbacks finish before the test looks at
  // the page.
  const answer = (reply: Reply<string>, index = sent.length - 1) => {
    sent[index](reply)
    return page.settle()
  }
  return { ...app, sent, results, answer }
}

async function reopen() {
  await page.back()
  navigateTo('/form')
  await page.settle()
}

// The second tap finds the attempt still `sending` and is dropped. A refusal or success settles
// the attempt and removes it, also from storage, which is why `openAttempts` is gone at the end.
it('sends once for two taps, and again after a refusal or a success', async () => {
  const { sent, results, answer, storage } = await openForm()
  await page.tap('提现')
  await page.tap('提现')
  await answer({ ok: false, reason: 'refused', code: 400, msg: '余额不足' })
  expect([sent.length, page.toast()]).toEqual([1, '余额不足'])
  for (const data of ['a', 'b']) {
    await page.tap('提现')
    await answer(done(data))
  }
  expect([results, storage.get('openAttempts')]).toEqual([['1:a', '1:b'], undefined])
})

describe('without a reply', () => {
  // The two waits pin the limit to the millisecond. The late reply still settles the attempt, and
  // that change of status aborts the dialog.
  it('frees the button after 15 s and says so; a late reply closes the dialog and counts', async () => {
    const { results, answer } = await openForm()
    await page.tap('提现')
    await page.wait(14_999)
    expect([page.text(), page.dialog()]).toEqual(['提现中', undefined])
    await page.wait(1)
    expect([page.text(), page.dialog()]).toEqual(['提现', UNKNOWN])
    await answer(done('late'))
    expect([results, page.dialog()]).toEqual([['1:late'], undefined])
  })

  // One shared key is enough to block the second page, whichever side has the longer list.
  // `isSender` is false there because each page keeps its own `sentHere`.
  it.each([
    { name: 'the same thing' },
    { name: 'one of the things', keys: [['a', 'b'], 'b'] },
    { name: 'more things', keys: ['b', ['a', 'b']] },
  ])('a page that is opened meanwhile for $name sends nothing and gets the late reply', async ({ keys }) => {
    const { sent, results, answer } = await openForm({ keys })
    await page.tap('提现')
    await reopen()
    await page.tap('提现')
    await answer(done('late'))
    expect([sent.length, results]).toEqual([1, ['2:late from another page']])
  })

  it('is checked once for each earlier request that shares a thing with the new one', async () => {
    const check = vi.fn<() => Promise<CheckResult<string>>>().mockResolvedValue('unknown')
    const openAttempts = ['a', 'b'].map(key => ({ keys: [`1001:${key}`], sentAt: Date.now() - 120_000 }))
    const { sent } = await openForm({ check, keys: [['a', 'b']], storage: { openAttempts } })
    // Opening the form already checks the stored attempt from `onShow`, so the mock starts afresh
    // here. The tap then clears one attempt with `not-done`, and `canSend` calls itself and meets
    // the other, which stays unknown.
    check.mockReset().mockResolvedValueOnce('not-done').mockResolvedValue('unknown')
    await page.tap('提现')
    expect([sent.length, page.dialog()]).toEqual([0, '上一次提现的结果尚未确认，再次提现可能会重复'])
  })

  // The stored time lies a day ahead, so `Date.now() - sentAt` is negative and the first dialog
  // can't offer to send again. `runCheck` corrects the attempt's clock even without a `check`, so
  // a minute is then enough.
  it('can be sent again a minute after the phone\'s clock was set back', async () => {
    const { sent } = await openForm({ storage: { openAttempts: [{ keys: ['1001:withdrawal'], sentAt: Date.now() + 86_400_000 }] } })
    await page.tap('提现')
    await page.tap('我知道了')
    await page.wait(60_000)
    await page.tap('提现')
    await page.tap('我明白可能会重复提现')
    await page.tap('仍要再次提现')
    expect(sent).toHaveLength(1)
  })

  it('leads to the records, and sends again only after a minute and when asked to', async () => {
    const { sent, results, answer } = await openForm()
    await page.tap('提现')
    await answer(LOST)
    await page.tap('查看记录')
    expect(page.path()).toBe(RECORDS)
    await page.back()
    await page.tap('提现')
    await expect(page.tap('仍要再次提现')).rejects.toThrow()
    await page.tap('我知道了')

    // From here sending again is on offer, but it takes both the tick and the button in the same
    // dialog: dismissing it, with or without the tick, sends nothing.
    await page.wait(60_000)
    await page.tap('提现')
    await page.tap('我知道了')
    expect(sent).toHaveLength(1)
    await page.tap('提现')
    await page.tap('我明白可能会重复提现')
    await page.tap('我知道了')
    await page.tap('提现')
    // The tick ended with its dialog.
    await page.tap('仍要再次提现')
    expect(sent).toHaveLength(1)
    await page.tap('我明白可能会重复提现')
    await page.tap('仍要再次提现')
    await answer(done('second'))
    expect([sent.length, results]).toEqual([2, ['1:second']])
  })

  it('is remembered over a restart, for this shopper only', async () => {
    const before = await openForm()
    await page.tap('提现')
    // The first request is still unanswered when its attempt is carried over. `not-done` doesn't
    // count yet, since the server may still be working on it, so the tap leads to the dialog.
    const { sent } = await openForm({ storage: { openAttempts: before.storage.get('openAttempts') }, check: async () => 'not-done' })
    await page.tap('提现')
    expect([sent.length, page.dialog()]).toEqual([0, UNKNOWN])
    await page.back()
    // Keys start with the shopper's id, so the attempt under `1001:` doesn't match the keys of
    // shopper 7.
    store.userInfo = { id: 7 }
    await page.tap('提现')
    expect(sent).toHaveLength(1)
  })
})

describe('with a check', () => {
  // The first `not-done` comes while the server may still finish, so `runCheck` sleeps and asks
  // again. The page stays busy meanwhile, which is why the second tap sends nothing.
  it('finds a request that the server finished just after the connection was lost', async () => {
    const check = vi.fn<() => Promise<CheckResult<string>>>().mockResolvedValueOnce('not-done').mockResolvedValue({ data: 'found' })
    const { sent, results, answer } = await openForm({ check })
    await page.tap('提现')
    await answer(LOST)
    await page.tap('提现')
    await page.wait(3000)
    expect([sent.length, results, page.toast()]).toEqual([1, ['1:found'], undefined])
  })

  it('takes a partial result only once the server must have finished', async () => {
    const check = vi.fn<() => Promise<CheckResult<string>>>().mockResolvedValueOnce({ data: 'half', isPartial: true }).mockResolvedValue({ data: 'whole' })
    const { results, answer } = await openForm({ check })
    await page.tap('提现')
    await answer(LOST)
    expect(results).toEqual([])
    await page.wait(3000)
    expect(results).toEqual(['1:whole'])
  })

  it.each<[CheckResult<string>, number, string[]]>([
    ['not-done', 2, []],
    ['unknown', 1, []],
    [{ data: 'found' }, 1, ['1:found']],
  ])('checks a failed request again right before sending: %o', async (result, count, successes) => {
    // Two `not-done` answers, one at once and one after the pause, make the attempt `failed`. The
    // next tap sets it back to `unknown` and asks again, so a request that finished in between is
    // not repeated.
    const check = vi.fn<() => Promise<CheckResult<string>>>().mockResolvedValue('not-done')
    const { sent, results, answer } = await openForm({ check })
    await page.tap('提现')
    await answer(LOST)
    await page.wait(3000)
    expect(page.toast()).toBe('提现失败，请重新提现')
    check.mockResolvedValue(result)
    await page.tap('提现')
    expect([sent.length, results]).toEqual([count, successes])
  })

  // Both the check and the late reply report the success. The first to reach `settle` marks the
  // attempt as settled, and the second returns there without calling `onSuccess`.
  it('does not believe "not done" while the request is in flight, and reports a success once', async () => {
    const check = vi.fn<() => Promise<CheckResult<string>>>().mockResolvedValue('not-done')
    const { sent, results, answer } = await openForm({ check })
    await page.tap('提现')
    await page.wait(20_000)
    await page.tap('我知道了')
    await page.tap('提现')
    expect([sent.length, page.dialog()]).toEqual([1, UNKNOWN])
    check.mockResolvedValue({ data: 'found' })
    await page.tap('重新查询')
    await answer(done('late'))
    expect(results).toEqual(['1:found'])
  })

  // In the first row the answer arrives after sign-out and `runCheck` drops it. In the second,
  // sign-out falls into the pause, so `runCheck` stops before asking again and the count stays at
  // 1.
  it.each<[string, CheckResult<string>, number]>([
    ['a check is under way', { data: 'found' }, 0],
    ['another check is due', 'not-done', 1000],
  ])('does and says nothing more for the next shopper when %s at sign-out', async (_, result, wait) => {
    let finish = (_: CheckResult<string>) => {}
    const check = vi.fn(() => new Promise<CheckResult<string>>((resolve) => { finish = resolve }))
    const { results, answer } = await openForm({ check })
    await page.tap('提现')
    await answer(LOST)
    if (wait) finish(result)
    await page.wait(wait)
    logout()
    finish(result)
    await page.wait(20_000)
    expect([results, page.dialog(), page.toast(), check.mock.calls.length]).toEqual([[], undefined, undefined, 1])
  })

  // The attempt keeps the key `a` that it was sent with, while the page now stands for `b`. No
  // open page shares its key, so `settle` falls back to the sender.
  it('counts what is found after the page has turned to another thing', async () => {
    let thing = 'a'
    let finish = (_: CheckResult<string>) => {}
    const { results, answer } = await openForm({ keys: [() => thing], check: () => new Promise((resolve) => { finish = resolve }) })
    await page.tap('提现')
    await answer(LOST)
    thing = 'b'
    finish({ data: 'found' })
    await page.settle()
    expect(results).toEqual(['1:found'])
  })

  // `whileBusy` stops waiting after the same 15 s as for a reply. The attempt is already `unknown`
  // by then, so the dialog follows.
  it('is not blocked by a check that hangs', async () => {
    const { answer } = await openForm({ check: () => new Promise(() => {}) })
    await page.tap('提现')
    await answer(LOST)
    await page.wait(15_000)
    expect([page.text(), page.dialog()]).toEqual(['提现', UNKNOWN])
  })
})
