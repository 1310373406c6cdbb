/*
 * Stacks two sheets on one page, the second opened from inside the first, and checks what the back
 * key closes. Each sheet's state lives in `shown`, where index 0 is the outer one.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import Sheet from './Sheet.vue'

it('closes the topmost sheet on the back key and leaves the page open', async () => {
  const shown = [ref(false), ref(false)]
  const sheet = (i: number, title: string, inside: () => unknown) =>
    h(Sheet, { 'title': title, 'show': shown[i].value, 'onUpdate:show': (show: boolean) => { shown[i].value = show } }, { default: inside })
  // The inner sheet comes first in the template: only the order of opening may count.
  const Page = defineComponent(() => () => [
    sheet(1, '选择日期', () => '六月'),
    h('button', { onClick: () => { shown[0].value = true } }, '优惠券'),
    sheet(0, '我的优惠券', () => h('button', { onClick: () => { shown[1].value = true } }, '使用日期')),
  ])
  await openComponent(Page)
  await page.tap('优惠券')
  await page.tap('使用日期')
  expect(page.text()).toContain('六月')

  await page.back()
  expect(shown.map(show => show.value)).toEqual([true, false])
  await page.tap('关闭')
  expect(shown[0].value).toBe(false)
  expect(page.path()).toBe('/component')
  // The outer sheet was closed by its button, so this one press must leave the page. A leftover
  // entry for the sheet would use it up.
  await page.back()
  expect(page.path()).toBe('/below')
})
