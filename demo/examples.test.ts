import { existsSync } from 'node:fs'
import { expect, it } from 'vitest'
import routes from '@/routes'
import { examples } from './examples'

it('every built page has an example in demo/features/<feature>/examples.ts', () => {
  const covered = new Set<string>(Object.values(examples).map(example => example.route))
  const built = Object.keys(routes).filter(path => existsSync(`src/${routes[path][0]}.vue`))
  expect(built.filter(path => !covered.has(path))).toEqual([])
})
