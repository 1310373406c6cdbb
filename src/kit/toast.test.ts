/*
 * Follows the single slot that toasts and the spinner share.
 */
import { expect, it, vi } from 'vitest'
import { activeToast, loading, toast } from './toast'

it('a loading indicator removes only itself, and blocks the screen for 15 s at most', () => {
  const done = loading()
  toast('已售罄')
  done()
  expect(activeToast.value?.text).toBe('已售罄')

  loading()
  vi.advanceTimersByTime(14_000)
  expect(activeToast.value?.blocks).toBe(true)
  // The 15th second swaps the spinner for a text toast, which doesn't block.
  vi.advanceTimersByTime(1_000)
  expect(activeToast.value?.blocks).toBe(false)
})
