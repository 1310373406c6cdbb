import { format } from 'node:util'
import { afterEach, beforeEach, expect, vi } from 'vitest'

/** Vue warnings and console errors of the running test. A test that means to cause some empties it: `errors.length = 0`. */
export const errors: string[] = []

/** Fails every test that leaves something in `errors`. The page stack catches what a handler throws, and only logs it. */
export function failOnErrors() {
  const record = (...parts: unknown[]) => void errors.push(format(...parts.filter(part => typeof part === 'string' || part instanceof Error)))
  beforeEach(() => {
    errors.length = 0
    vi.spyOn(console, 'warn').mockImplementation(record)
    vi.spyOn(console, 'error').mockImplementation(record)
  })
  afterEach(() => expect(errors, 'warnings and errors').toEqual([]))
}
