/*
 * Drives the code button through sending, countdown and release on a mocked clock, which moves
 * only when a test advances it.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCodeButton } from './code-button'

it('sends once, counts a minute down, and is free again', async () => {
  // The first send answers false and starts no countdown; the second answers true and starts one.
  const answers = [false, true]
  const send = vi.fn(async () => answers.shift()!)
  const button = useCodeButton(send)
  await button.press()
  expect(button).toMatchObject({ held: false, label: '获取验证码' })

  // Left unawaited, so that the next press falls while this send is under way and must not send
  // again.
  void button.press()
  await button.press()
  expect(send).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.label).toBe('已发送(59)')
  await vi.advanceTimersByTimeAsync(58_000)
  expect(button.label).toBe('已发送(1)')
  await vi.advanceTimersByTimeAsync(1000)
  expect(button).toMatchObject({ held: false, label: '获取验证码' })
  expect(vi.getTimerCount()).toBe(0)
})

it('is right after the phone slept, free after a failure, and silent once its page is closed', async () => {
  const scope = effectScope()
  const button = scope.run(() => useCodeButton(async () => true, { counting: s => `${s}S`, last: 0 }))!
  await button.press()
  // With `last: 0` the count shows one more label, so the button is freed after 61 seconds, not
  // 60.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(button.label).toBe('0S')
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.held).toBe(false)

  await button.press()
  // Moves the clock without running timers, as sleep does. One tick must then end the count, so it
  // can't rest on counting ticks.
  vi.setSystemTime(Date.now() + 600_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(button.held).toBe(false)

  await button.press()
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)

  const broken = useCodeButton(async () => { throw new Error('no line') })
  await expect(broken.press()).rejects.toThrow('no line')
  expect(broken.held).toBe(false)
})
