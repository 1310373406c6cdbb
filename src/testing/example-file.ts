import { expect } from 'vitest'
import type { Example } from '#demo/scenario'

/**
 * Each feature's `examples.ts` is run as a test file, so features are tested in parallel and `npm test -- orders` picks one.
 * A setup file calls this and declares the tests for the examples that it gets. For other test files there are none.
 */
export async function examplesUnderTest(): Promise<{ id: string, example: Example }[]> {
  const { testPath = '' } = expect.getState()
  const feature = testPath.match(/features\/([^/]+)\/examples\.ts$/)?.[1]
  if (!feature) return []
  const { default: examples } = await import(/* @vite-ignore */ testPath) as { default: Record<string, Example> }
  return Object.entries(examples).map(([name, example]) => ({ id: `${feature}/${name}`, example }))
}
