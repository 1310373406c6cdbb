import { afterEach, beforeEach, vi } from 'vitest'
import { failOnErrors } from './console'

failOnErrors()

// Tests advance the clock themselves, so the app's delays take no real time.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'], now: new Date('2026-06-01T10:00:00+08:00') })
})
afterEach(() => vi.useRealTimers())
