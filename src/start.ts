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
  // The home page comes with the start. The loaders of all others are a file of their own: the first screen does not wait for them.
  load: async path => path === HOME ? HomePage : (await import('./pages')).loadFile(path),
}

/** Puts the app on the screen, at the home page unless an address names others. The session is taken up before any page asks for it. */
export function startApp(root: Element, addressBar?: AddressBar): App {
  resetStore()
  restoreSession()
  startStack(pages, [HOME], addressBar)
  const app = createApp(Shell)
  app.mount(root)
  return app
}
