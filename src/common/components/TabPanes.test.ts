/*
 * Swipes across three tabs and reads the selected one after each gesture, while the panes record
 * their own mounting. This shows together which gestures count and which panes were built.
 */
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { defineComponent, h } from 'vue'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import TabPanes from './TabPanes.vue'

it('mounts a pane when it is first selected and keeps it; a swipe changes the tab, a scroll does not', async () => {
  const mounted: number[] = []
  // Setup runs once per mounted instance, so a pane that was dropped and built again would appear
  // twice in `mounted`.
  const Pane = defineComponent(({ index }: { index: number }) => { mounted.push(index); return () => h('p') }, { props: ['index'] })
  await openComponent(defineComponent(() => () => h(TabPanes as unknown as Component, { tabs: ['一', '二', '三'] }, { default: ({ index }: { index: number }) => h(Pane, { index }) })))
  async function swipe(distance: number, end?: string) {
    await page.swipe('.panes', distance, end)
    return page.element().querySelector('[aria-selected=true]')!.textContent
  }
  // There is no tab before the first, 30 px is too short, and a cancelled pointer means that the
  // browser took the gesture over for scrolling.
  expect([await swipe(100), await swipe(-30), await swipe(-100, 'pointercancel'), await swipe(-100), await swipe(100)]).toEqual(['一', '一', '一', '二', '一'])
  expect(mounted).toEqual([0, 1])
})
