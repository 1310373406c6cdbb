/*
 * Takes the quiz through the opened app, from the landing to the prize, and then through its
 * interruptions: refused or lost requests, a slow start, giving up, a reload, and a step in the
 * history. Requests sent to the demo shop are counted to show that nothing is checked or started
 * twice, and the stored `quizAttempt` is removed or read to test resuming.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/games/examples'
import type { Fault } from '#demo/core/router'
import { QUESTIONS } from '#demo/features/games/quiz'
import type { Demo } from '#demo/index'
import { reLaunch, topPage } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { quizPrizes, quizResult } from './api'

const API = '/api/guessing_question'
const sent = (shop: Demo, step: string) => sentTo(shop, `${API}/${step}`).length
/**
 * Reads the third class of an option as its `Mark`, so the order of classes in the markup matters
 * here.
 */
const marks = () => [...page.element().querySelectorAll('.option')].map(option => option.classList[2])

/**
 * Without arguments this only presses the button, which repeats a check or moves on with what is
 * already selected.
 */
async function answer(...options: number[]) {
  for (const index of options) await page.tapElement('.option', index)
  await page.tap('下一题')
}

it('runs from the landing, without its code, to the prize', async () => {
  // Losing the QR code request must not keep the quiz from starting.
  const { shop } = await openExample(examples.quiz, { shop: shop => shop.fail('/api/getwxacodeunlimit', { lost: true }) })
  const before = shop.people.lin.money
  await page.tap('开始答题')
  for (const { right } of QUESTIONS) {
    await answer(...right)
    // Waits out the pause of 3 seconds, after which the next question comes without a tap.
    await page.wait(3000)
  }
  expect(page.text()).toMatch(/学富五车.*你战胜了99%的人.*恭喜获得2\.88现金红包/)
  // Money is counted in hundredths here: the 2.88 of the text is 288.
  expect(shop.people.lin.money - before).toBe(288)
  await page.tap('查看奖品')
  expect(page.path()).toBe('/pages_distribution/distribution/distributionNew')
})

it('names a coupon by its own amount, on the result and among the prizes', async () => {
  // `reward_value` differs from the voucher's 8.00 on purpose, so that reading the wrong field
  // would show 31.
  const coupon = { reward_type: 1, reward_value: 31, voucher: { money: '8.00' } }
  await openExample(examples['quiz-won'], { shop(shop) {
    examples['quiz-won'].shop?.(shop)
    shop.override(quizResult, () => ({ more_than: 81, reward: coupon }))
  } })
  expect(page.text()).toContain('恭喜获得8.00元优惠券')
  await openExample(examples['quiz-question'], { shop: shop => shop.override(quizPrizes, () => [coupon]) })
  await page.tap('我的奖品')
  expect(page.text()).toContain('8.00元优惠券')
})

it('selects one option or several, and marks them during the pause', async () => {
  await openExample(examples['quiz-question'])
  await answer()
  expect(page.toast()).toBe('请先选择答案')
  // The first question takes one option: 0 replaces 2, and a second tap on 0 doesn't clear it.
  // Option 1 was right, so 0 is marked wrong.
  await answer(2, 0, 0)
  expect([marks(), page.has('3秒')]).toEqual([['wrong', 'right', 'plain', 'plain'], true])
  await page.wait(2000)
  expect(page.has('1秒')).toBe(true)
  await page.wait(1000)
  // The second question takes several: 2 is tapped twice and drops out, which leaves 0 and 3.
  for (const index of [0, 2, 3, 2]) await page.tapElement('.option', index)
  expect(marks()).toEqual(['selected', 'plain', 'plain', 'selected'])
})

it('doesn\'t call unknown points 0, and reads them at the next visit', async () => {
  // Two losses leave the first visit without points; the visit after the relaunch gets its answer.
  const { shop } = await openExample(examples['quiz-question'], { shop: shop => shop.fail('/api/v2/userCenter', { lost: true }, { lost: true }) })
  expect(page.has('积分: --')).toBe(true)
  reLaunch(topPage().path, topPage().query)
  await page.settle()
  expect(page.has(`积分: ${shop.people.lin.points}`)).toBe(true)
})

it('repeats a refused check, but after a failed next question only that', async () => {
  const { shop } = await openExample(examples['quiz-question'])
  shop.fail(`${API}/check`, { reply: { msg: '繁忙' } })
  shop.fail(`${API}/next`, { reply: { msg: '题库繁忙' } })
  await answer(1)
  expect([page.toast(), marks()[1]]).toEqual(['繁忙', 'selected'])
  // No option is tapped again: the selection survives the refusal, so the button alone repeats the
  // check.
  await answer()
  await page.wait(3000)
  expect([page.toast(), marks()[1]]).toEqual(['题库繁忙', 'right'])
  await answer()
  // Had the last tap checked the question once more, the count would be 2.
  expect([page.has('(多选)'), sent(shop, 'check')]).toEqual([true, 1])
})

it.each<Fault>([{ reply: { msg: '繁忙' } }, { lost: true }])('is left for good when the shopper gives up, even if that gets %o', async (fault) => {
  const { shop, storage } = await openExample(examples['quiz-question'], { shop: shop => shop.fail(`${API}/abort_test`, fault) })
  await answer(1)
  await page.tap('返回')
  await page.tap('放弃')
  // Outlasts the pause, whose timer must not ask for the next question once the page is left.
  await page.wait(4000)
  expect([page.path(), page.toast(), sent(shop, 'next'), storage.get('quizAttempt')]).toEqual(['/pages/index/index', undefined, 0, undefined])
})

it('spends one attempt when a slow start is tried again', async () => {
  const { shop } = await openExample(examples.quiz)
  const release = stallRequest(`${API}/test`)
  await page.tap('开始答题')
  // By now the page offers to reload while the first start is still pending. The second try has to
  // share that request.
  await page.wait(15_000)
  await page.tap('重新加载')
  await release()
  expect([page.has('下一题'), sent(shop, 'test')]).toEqual([true, 1])
})

it('goes on after a reload, and starts nothing by a step in the history', async () => {
  const { shop, storage } = await openExample(examples['quiz-question'])
  await answer(1)
  const address = topPage().address
  reLaunch(address)
  await page.settle()
  // The check result came back with the stored step, so the right option is marked without another
  // check.
  expect(marks()[1]).toBe('right')
  await answer()
  expect(page.has('(多选)')).toBe(true)
  // Without the stored attempt the same address has to refuse, and the count of starts stays at 1.
  storage.remove('quizAttempt')
  reLaunch(address)
  await page.settle()
  expect([page.toast(), sent(shop, 'test')]).toEqual(['请重新开始答题', 1])
})
