import { browserAddressBar } from './kit/address-bar'
import { listenToApp } from './kit/app-events'
import { reLaunch } from './kit/page'
import { linkedRoute } from './kit/route'
import { pauseStack, restoreStack, topPage } from './kit/stack'
import { openStorage } from './kit/storage'
import { readEdition } from './shell/edition'
import { followSession, onLaunch, onShow } from './shell/lifecycle'
import { HOME, startApp } from './start'
import './styles/base.css'

await Promise.all([openStorage(), readEdition()])
startApp(document.querySelector('#app')!, browserAddressBar(restoreStack))
followSession()

let options = topPage()
let inFront = true
void onLaunch()
onShow(options)

void listenToApp({
  shown() {
    inFront = true
    onShow(options)
    pauseStack(false)
  },
  hidden() {
    inFront = false
    pauseStack(true)
  },
  opened(url) {
    reLaunch((URL.canParse(url) && linkedRoute(new URL(url))) || HOME)
    options = topPage()
    // A link that started the app is told of only now; one that brings it back is followed by `shown`.
    if (inFront) onShow(options)
  },
})

// Without a shop of its own the app runs on the demo shop, which also stands in for WeChat's payment sheet.
if (!import.meta.env.VITE_API_HOST) void import('#demo/host').then(demo => demo.standInForHost())
