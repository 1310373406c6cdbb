import { isPhone } from './platform'
import { pressBack } from './stack'

interface AppEvents {
  shown: () => void
  hidden: () => void
  /** The app was brought to the front by a link. */
  opened: (url: string) => void
}

/** App lifecycle events, from the phone's system or from the browser tab. */
export async function listenToApp({ shown, hidden, opened }: AppEvents) {
  if (!isPhone()) {
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' ? shown() : hidden())
    return
  }
  const { App } = await import('@capacitor/app')
  await App.addListener('appStateChange', ({ isActive }) => isActive ? shown() : hidden())
  await App.addListener('backButton', () => { if (!pressBack()) void App.exitApp() })
  await App.addListener('appUrlOpen', ({ url }) => opened(url))
}
