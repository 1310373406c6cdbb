import { sleep } from '@/kit/sleep'
import './polyfills'
import { browserAddressBar } from './kit/address-bar'
import { listenToApp } from './kit/app-events'
import { guardDoubleTaps } from './kit/double-tap'
import { hideSplashScreen, keepFieldInView } from './kit/phone-frame'
import { isPhone } from './kit/platform'
import { linkedRoute, parseAppLink } from './kit/route'
import { firstPageReady, openLaunchLink, pauseStack, restoreStack, topPage } from './kit/stack'
import { openStorage, storage } from './kit/storage'
import { packageName, readEdition } from './shell/edition'
import { earlyRepliesArrived } from './shell/http'
import { onAppShow, onLaunch } from './shell/lifecycle'
import { followSession } from './shell/loads'
import { followOtherTabs, store } from './shell/store'
import { requestHomeEarly } from './decoration/head-start'
import { prefetch } from './prefetch'
import { startApp } from './start'
import './styles/base.css'

/** How long the start waits for replies that are under way: mounting would hold up the requests that follow from them. */
const EARLY_REPLY_WAIT = 120

// In a web view that is too old, index.html has replaced it with a request to update.
const root = document.querySelector('#app')
// No top-level await: on a phone these load plugin chunks that import this one, and would wait for it for ever.
if (root) void Promise.all([openStorage(), readEdition(), earlyRepliesArrived(EARLY_REPLY_WAIT)]).then(() => launch(root))

function launch(root: Element) {
  if (isPhone()) requestHomeEarly(packageName(), storage.get)
  guardDoubleTaps()
  startApp(root, browserAddressBar(restoreStack, () => String(store.userInfo.id ?? '')))
  followSession()
  followOtherTabs()
  keepFieldInView()
  // The splash screen goes even if the first page never loads.
  void Promise.race([firstPageReady, sleep(5000)]).then(hideSplashScreen)
  void firstPageReady.then(prefetch).catch(() => { /* the page loads its code itself, and says so if it can't */ })

  let options = topPage()
  let inFront = true
  void onLaunch()
  onAppShow(options)

  void listenToApp({
    shown() {
      inFront = true
      onAppShow(options)
      pauseStack(false)
    },
    hidden() {
      inFront = false
      pauseStack(true)
    },
    opened(url) {
      const route = linkedRoute(parseAppLink(url))
      // WeChat returns to the app after a payment with a link that names no page.
      if (!route) return
      openLaunchLink(route)
      options = topPage()
      // A launch link arrives after the first show; a link that resumes the app is followed by `shown`.
      if (inFront) onAppShow(options)
    },
  })

  // Without an API host the app runs against the demo shop, which also simulates WeChat's payment sheet.
  if (!import.meta.env.VITE_API_HOST) void import('#demo/host').then(demo => demo.simulateHost())
}
