/*
 * Drives the field's input with raw DOM events under a 300 ms delay, and collects the searches in
 * order. The single comparison at the end shows both what was searched and that nothing was
 * searched twice.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import SearchField from './SearchField.vue'

it('searches once after typing, never while a word is composed, and at once on the search key or when cleared', async () => {
  const text = ref('')
  const onSearch = vi.fn()
  await openComponent(defineComponent(() => () => h(SearchField, { 'modelValue': text.value, 'onUpdate:modelValue': (value: string) => { text.value = value }, 'delay': 300, onSearch })))
  const input = page.element().querySelector('input')!
  const type = (value: string, event = 'input') => {
    input.value = value
    input.dispatchEvent(new Event(event))
  }

  type('a')
  await page.wait(200)
  // The composition begins 200 ms into the delay, so the search for the first `a` has to be
  // dropped, not merely postponed.
  type('a', 'compositionstart')
  type('amian')
  await page.wait(1000)
  expect(onSearch).not.toHaveBeenCalled()
  type('a面', 'compositionend')
  await page.wait(300)

  type('a面膜')
  input.form!.dispatchEvent(new Event('submit'))
  // Waits well past the delay: the search that typing had scheduled must not follow the one from
  // the submit.
  await page.wait(1000)
  await page.tap('清空')
  expect(onSearch.mock.calls.flat()).toEqual(['a面', 'a面膜', ''])
  expect(text.value).toBe('')
})
