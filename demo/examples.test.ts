import { expect, it } from 'vitest'
import routes from '@/routes'
import { examples } from './examples'

it('every page has an example in demo/features/<feature>/examples.ts', () => {
  const covered = new Set<string>(Object.values(examples).map(example => example.route))
  expect(Object.keys(routes).filter(path => !covered.has(path))).toEqual([])
})
