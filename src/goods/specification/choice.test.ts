/*
 * Checks that a choice of item ids survives being written as key and as text, that an unknown item
 * opens just its own group, and which open group is named next.
 */
import { expect, it } from 'vitest'
import type { SpecGroup } from '../api'
import type { Choice } from './choice'
import { choiceFromName, choiceFromSku, missingGroup, specSku, specSkuName } from './choice'

const group = (spec_name: string, items: Record<string, number>): SpecGroup =>
  ({ spec_name, is_upload_image: 0, list: Object.entries(items).map(([spec_item_name, id]) => ({ id, spec_item_name, spec_item_image: '' })) })
/**
 * The names 1:1 and 1:2 contain the separator themselves, so they hold a pair to being split at
 * its first colon.
 */
const groups = [group('颜色', { 红: 12, 白: 13 }), group('尺码', { M: 40, L: 41 }), group('比例', { '1:1': 70, '1:2': 71 })]

it('writes a complete choice as key and as text, and reads both', () => {
  const choice = [12, 41, 71]
  expect(specSku(choice)).toBe('12_41_71')
  expect(specSkuName(groups, choice)).toBe('颜色:红;尺码:L;比例:1:2')
  expect(choiceFromSku(groups, '12_41_71')).toEqual(choice)
  expect(choiceFromName(groups, '颜色:红;尺码:L;比例:1:2')).toEqual(choice)
})

it('leaves only the groups of unknown items unchosen', () => {
  expect(choiceFromSku(groups, '99_41_71')).toEqual([undefined, 41, 71])
  // 颜色 occurs twice and the first pair wins: 白, thus 13.
  expect(choiceFromName(groups, '尺码:XS;颜色:白;颜色:红')).toEqual([13, undefined, undefined])
})

it.each<[Choice, string | undefined]>([
  [[], '颜色'],
  [[12], '尺码'],
  [[undefined, 40], '比例'],
  [[undefined, 40, 70], '颜色'],
  [[12, 40, 70], undefined],
])('names the next unchosen group: %j', (choice, name) => {
  expect(missingGroup(groups, choice)?.spec_name).toBe(name)
})
