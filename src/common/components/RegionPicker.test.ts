/*
 * Opens the picker on a fixed region tree, works its wheels by tap, touch and keys, and collects
 * what it emits. `open` returns the live `results` array, so a test can read it again after each
 * confirmation. The cases cover regions with fewer than three levels, presets, a rolling wheel and
 * a failed load.
 */
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import type { createDemo } from '#demo/index'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import { regionTree } from '../api/regions'
import type { RegionChoice } from '../utils/regions'
import RegionPicker from './RegionPicker.vue'

const district = (id: number, name: string) => ({ id, name })
/**
 * The tree holds the shapes a region can have: three full levels, an empty `children`, no
 * `children` at all, and a city without districts.
 */
const list = [
  { id: 1, name: '浙江省', children: [
    { id: 11, name: '杭州市', children: [district(111, '西湖区'), district(112, '余杭区')] },
    { id: 12, name: '宁波市', children: [district(121, '海曙区')] },
  ] },
  { id: 2, name: '澳门', children: [] },
  { id: 3, name: '台湾' },
  { id: 4, name: '广东省', children: [{ id: 41, name: '东莞市' }] },
]

async function open(props: Partial<InstanceType<typeof RegionPicker>['$props']> = {}, shop?: (shop: ReturnType<typeof createDemo>) => void) {
  const results: RegionChoice[] = []
  const Page = defineComponent(() => () => h(RegionPicker, { ...props, onResult: (choice: RegionChoice) => results.push(choice) }))
  // The caller's `shop` runs after the override and before the picker is mounted, so a failure set
  // there is in place for the first request.
  await openComponent(Page, { shop: (demo) => { demo.override(regionTree, () => ({ list })); shop?.(demo) } })
  return results
}

it('emits ids and names of all three levels; a missing one has no name, and the id of the one above', async () => {
  const results = await open()
  await page.tap('请选择所在地区')
  await page.tap('宁波市')
  await page.tap('确定')
  // Only the city was tapped: the province stays on its first row, and the district becomes the
  // first one of the new city, 121.
  expect(results).toEqual([{ id: [1, 12, 121], name: ['浙江省', '宁波市', '海曙区'] }])
  expect(page.text()).toContain('浙江省、宁波市、海曙区')

  await page.tap('浙江省、宁波市、海曙区')
  await page.tap('台湾')
  await page.tap('确定')
  expect(results[1]).toEqual({ id: [3, 3, 3], name: ['台湾', '', ''] })
})

it('takes the row of a wheel that is still rolling', async () => {
  const results = await open({ preset: [2, '', ''] })
  await page.tap('澳门')
  const wheel = page.element().querySelector('.van-picker-column')!
  // Moves the wheel 30 px down, towards the row before 澳门. The confirmation follows 20 ms after
  // the release, without waiting for the wheel to rest.
  for (const [type, clientY] of [['touchstart', 100], ['touchmove', 130], ['touchend', 130]] as const) {
    wheel.dispatchEvent(Object.assign(new Event(type), { touches: [{ clientX: 0, clientY }] }))
    await page.wait(20)
  }
  await page.tap('确定')
  expect(results).toEqual([{ id: [1, 11, 111], name: ['浙江省', '杭州市', '西湖区'] }])
})

it('takes the focus only on the chosen rows, which the arrow keys change', async () => {
  const results = await open()
  await page.tap('请选择所在地区')
  const chosen = () => [...page.element().querySelectorAll<HTMLElement>('.van-picker [tabindex="0"]')]
  expect(chosen().map(row => row.textContent)).toEqual(['浙江省', '杭州市', '西湖区'])
  // Down on the city wheel gives 宁波市, whose single district leaves the next key nothing to move
  // to. Up returns to 杭州市 with its first district, and the last key moves on to 112.
  for (const [wheel, key] of [[1, 'ArrowDown'], [2, 'ArrowUp'], [1, 'ArrowUp'], [2, 'ArrowDown']] as const) {
    // The rows are looked up again for each key, since the previous one may have moved `tabindex`
    // to another row.
    chosen()[wheel].dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    await page.settle()
  }
  expect(document.activeElement).toBe(chosen()[2])
  await page.tap('确定')
  expect(results).toEqual([{ id: [1, 11, 112], name: ['浙江省', '杭州市', '余杭区'] }])
})

it.each([
  [[1, 11, 112], '浙江省-杭州市-余杭区'],
  [[4, 41, 41], '广东省-东莞市'],
])('shows a preset without emitting it: %o', async (preset, text) => {
  const results = await open({ preset, separator: '-' })
  expect(page.text()).toBe(text)
  expect(results).toEqual([])
  await page.tap(text)
  await page.tap('确定')
  // Confirming an untouched preset must give back the same ids, the repeated 41 included.
  expect(results[0].id).toEqual(preset)
})

it('retries after a failed load', async () => {
  const results = await open({}, shop => shop.fail('api/areas/index', { lost: true }))
  await page.tap('请选择所在地区')
  await page.tap('确定')
  expect(results).toEqual([{ id: [1, 11, 111], name: ['浙江省', '杭州市', '西湖区'] }])
})
