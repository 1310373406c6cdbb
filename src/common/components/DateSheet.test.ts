/*
 * Picks February in the date sheet at three precisions, and checks that the model changes only on
 * confirmation.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import DateSheet from './DateSheet.vue'

// 31 January becomes 28 February, since 2025 is no leap year, and the time of day is kept.
it.for([
  ['month', '2025-01', '2025-02'],
  ['day', '2025-01-31', '2025-02-28'],
  ['second', '2025-01-31 08:05:00', '2025-02-28 08:05:00'],
] as const)('picks a %s, and never a day that the month lacks', async ([unit, before, after]) => {
  const value = ref<string>(before)
  await openComponent(defineComponent(() => () => h(DateSheet, { 'title': '时间', unit, 'show': true, 'modelValue': value.value, 'onUpdate:modelValue': next => value.value = next })))
  await page.tap('02月')
  expect(value.value).toBe(before)
  await page.tap('确定')
  expect(value.value).toBe(after)
})
