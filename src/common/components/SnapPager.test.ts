/*
 * Sends a scroll event to a looping pager whose page is already leaving. The 200 ms wait gives
 * work started by that event time to run, and it must not throw.
 */
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { openComponent } from '@/testing/mount'
import SnapPager from './SnapPager.vue'

it('ignores a scroll event that comes while its page slides out', async () => {
  const { page } = await openComponent(defineComponent(() => () => h(SnapPager, { items: [1, 2, 3], loop: true })))
  const track = page.element().querySelector('.track')!
  await page.back()
  track.dispatchEvent(new Event('scroll'))
  await expect(page.wait(200)).resolves.toBeUndefined()
})
