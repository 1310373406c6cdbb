/*
 * Checks the vote's rules without a page: the phase at a given second, the event's main button,
 * and the first problem in an entry. The clock is set by hand for the phases.
 */
import { expect, it, vi } from 'vitest'
import { parse } from '@/shell/schema'
import { Participation } from './api'
import { entryProblem, toForm } from './entry-form'
import { entryButton, phaseOf } from './phase'

const times = { apply_start_time: 100, apply_end_time: 200, vote_start_time: 300, vote_end_time: 400 }

// Fractions of a second are cut off, so an end second counts to its last moment: 200.9 still
// enrols, 201 does not. In the last row voting opens at 150, inside the enrolment, which still
// wins at 180.
it.each([
  [99.9, times, 1, 100],
  [100, times, 2, 200],
  [200.9, times, 2, 200],
  [201, times, 3, 300],
  [300, times, 4, 400],
  [400.9, times, 4, 400],
  [401, times, 5, undefined],
  [180, { ...times, vote_start_time: 150 }, 2, 200],
])('finds the phase at second %d', (now, event, phase, until) => {
  vi.setSystemTime(now * 1000)
  expect(phaseOf(event)).toEqual({ phase, until })
})

it.each([
  [1, 1, '报名未开始', true, undefined],
  [2, undefined, '我要报名', false, 'form'],
  [2, 2, '我的报名', false, 'form'],
  [3, undefined, '报名已结束', true, undefined],
  [4, 0, '报名已结束', false, undefined],
  [4, 1, '我的报名', false, 'form'],
  [5, 1, '我的投票', false, 'votes'],
  [5, undefined, '投票结束', true, undefined],
] as const)('in phase %i with an entry in state %s the button says %s', (phase, status, label, isGrey, opens) => {
  // Without a status there is no entry at all; with one, `join_status` 2 marks the shopper as
  // enrolled.
  const op = parse(Participation, status === undefined ? {} : { join_status: 2, join_info: { id: 1, status } })
  expect(entryButton(phase, op)).toEqual({ label, isGrey, opens })
})

// Each row spoils a complete entry. Where it empties two fields, the message shows which of them
// is checked first.
it.each([
  [{}, undefined],
  [{ name: '', age: '' }, '请输入姓名'],
  [{ sex: '' }, '请输入性别'],
  [{ phone: '1380013800' }, '请输入正确的电话'],
  [{ id_card: '3'.repeat(16) }, '请输入正确的身份证'],
  [{ profile: '', description: '' }, '请上传形象照'],
  [{ artifact_video: '', artifact: '' }, '请上传作品视频'],
  [{ artifact: '' }, '请上传作品图片'],
])('finds in an entry with %o the problem %s', (change, problem) => {
  const entry = { name: '林', age: '20', sex: '女', nationality: '汉', phone: '13800138000', id_card: '3'.repeat(15), description: '你好', profile: 'a,b', artifact: 'c', artifact_video: 'd' }
  expect(entryProblem(toForm({ ...entry, ...change }))).toBe(problem)
})
