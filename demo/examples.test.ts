import { existsSync } from 'node:fs'
import { expect, it } from 'vitest'
import routes from '@/routes'
import { examples } from './examples'

it('every route names an existing file', () => {
  expect(Object.values(routes).map(([file]) => `src/${file}.vue`).filter(file => !existsSync(file))).toEqual([])
})

it('every page has an example in demo/features/<feature>/examples.ts', () => {
  const covered = new Set<string>(Object.values(examples).map(example => example.route))
  expect(Object.keys(routes).filter(path => !covered.has(path))).toEqual([])
})
