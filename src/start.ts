import type { App } from 'vue'
import { createApp } from 'vue'
import type { AddressBar } from './kit/address-bar'
import { HOME } from './kit/route'
import type { Pages } from './kit/stack'
import { startStack } from './kit/stack'
import { resetStore, restoreSession } from './shell/store'
import Shell from './App.vue'
import HomePage from './decoration/HomePage.vue'
import routes from './routes'

const pages: Pages = {
  settings: path => routes[path] && (routes[path][1] ?? {}),
  // The home page is in the entry chunk. The loaders of all other pages are a separate chunk, which the first screen does not wait for.
  load: async path => path === HOME ? HomePage : (await import('./pages')).loadFile(path),
}

/** Mounts the app, at the home page unless the address bar names other pages. The session is restored before any page needs it. */
export function startApp(root: Element, addressBar?: AddressBar): App {
  resetStore()
  restoreSession()
  startStack(pages, [HOME], addressBar)
  const app = createApp(Shell)
  app.mount(root)
  return app
}
