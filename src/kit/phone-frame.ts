import { isPhone, platform } from './platform'

/** Pages lie beneath the status bar, and Android's web view does not tell them how high it is. */
export async function fitStatusBar() {
  if (platform() !== 'android') return
  const { StatusBar } = await import('@capacitor/status-bar')
  const { height } = await StatusBar.getInfo()
  document.documentElement.style.setProperty('--safe-top', `${height}px`)
}

/** Uncovers the app. Do not wait for a frame before: Android draws none until then. */
export async function endStartScreen() {
  if (!isPhone()) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await SplashScreen.hide()
}
