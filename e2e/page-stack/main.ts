/*
 * Mounts the page stack on its own, with one Page component loaded for each route and the settings
 * marking the home and user routes as tabs. The stack is started before PageStack is mounted, and
 * the stack module is put on window so that it can be driven from outside.
 */
import { createApp, defineComponent, h, ref } from 'vue'
import { browserAddressBar } from '@/kit/address-bar'
import { onBackPress, usePage } from '@/kit/page'
import PageStack from '@/kit/PageStack.vue'
import { HOME } from '@/kit/route'
import * as kit from '@/kit/stack'

declare global {
  interface Window { kit: typeof kit }
}

/** A tall page that shows its query and counts taps. With `popup=1` it handles the first back press itself. */
const Page = defineComponent(() => {
  const { path, query } = usePage()
  const taps = ref(0)
  const popup = ref(query.popup === '1')
  onBackPress(() => {
    // Read before the reset, because the return value says whether this press closed a popup; the
    // next press gets false.
    const wasOpen = popup.value
    popup.value = false
    return wasOpen
  })
  return () => [
    h('h1', `${path} ${query.id ?? ''}`),
    h('pre', JSON.stringify(query)),
    h('button', { type: 'button', style: 'margin: 1500px 0', onClick: () => taps.value++ }, `taps: ${taps.value}`),
    popup.value && h('p', 'a popup'),
  ]
})

const bar = browserAddressBar(kit.restoreStack, () => sessionStorage.getItem('visitor') ?? '')
const settings = { [HOME]: { tab: true }, '/user': { tab: true }, '/goods': {}, '/cart': {} }
kit.startStack({ settings: path => settings[path as keyof typeof settings], load: async () => Page }, [HOME], bar)
createApp(PageStack).mount(document.body)
window.kit = kit
