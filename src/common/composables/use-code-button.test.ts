/*
 * Presses the code button with senders that refuse, succeed, throw or hang, and follows its label
 * and `disabled` on a fake clock. Only a sender that returns true starts the countdown; the timer
 * count shows whether anything is left running.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { activeToast } from '@/kit/toast'
import { useCodeButton } from './use-code-button'

it('sends once, counts down a minute, and is enabled again', async () => {
  // The first press gets false, so it starts no countdown and the button can be pressed again at
  // once.
  const answers = [false, true]
  const send = vi.fn(async () => answers.shift()!)
  const button = useCodeButton(send)
  await button.press()
  expect(button).toMatchObject({ disabled: false, label: '获取验证码' })

  void button.press()
  // Comes while the press before it is still running and is dropped, which keeps the calls at two.
  await button.press()
  expect(send).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.label).toBe('已发送(59)')
  await vi.advanceTimersByTimeAsync(58_000)
  expect(button.label).toBe('已发送(1)')
  await vi.advanceTimersByTimeAsync(1000)
  // After 60 s nothing is left, which is below `last`, by default 1, so the label never shows 0.
  expect(button).toMatchObject({ disabled: false, label: '获取验证码' })
  expect(vi.getTimerCount()).toBe(0)
})

it('follows the clock after the phone slept, is enabled after a failure, and stops when its page closes', async () => {
  const scope = effectScope()
  // With `last` at 0 the zero is shown as well, and the button comes back a second later, after 61
  // s. The scope plays the part of the page's lifetime.
  const button = scope.run(() => useCodeButton(async () => true, { counting: s => `${s}S`, last: 0 }))!
  await button.press()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(button.label).toBe('0S')
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.disabled).toBe(false)

  await button.press()
  // Ten minutes pass without a tick; the next one reads the clock, finds the time long over and
  // ends the countdown.
  vi.setSystemTime(Date.now() + 600_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.disabled).toBe(false)

  await button.press()
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)

  const broken = useCodeButton(async () => { throw new Error('no line') })
  // The error goes on to the caller, yet the busy state is cleared on the way out.
  await expect(broken.press()).rejects.toThrow('no line')
  expect(broken.disabled).toBe(false)
})

it('is enabled again after the timeout, and still accepts a late reply', async () => {
  let answer = (_isSent: boolean) => {}
  const button = useCodeButton(() => new Promise((resolve) => { answer = resolve }))
  void button.press()
  await vi.advanceTimersByTimeAsync(14_999)
  expect(button.disabled).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect([button.disabled, activeToast.value?.text]).toEqual([false, '网络有点慢，请稍后再试'])
  answer(true)
  await vi.advanceTimersByTimeAsync(0)
  // The countdown starts when the reply arrives, not at the press, so it begins at the full 60.
  expect(button.label).toBe('已发送(60)')
})
