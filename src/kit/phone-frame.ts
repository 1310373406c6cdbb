import { isPhone, platform } from './platform'

/** Pages extend under the status bar, whose height Android's web view does not report as a safe area. */
export async function fitStatusBar() {
  if (platform() !== 'android') return
  const { StatusBar } = await import('@capacitor/status-bar')
  const { height } = await StatusBar.getInfo()
  document.documentElement.style.setProperty('--safe-top', `${height}px`)
}

/** Don't wait for an animation frame first: Android draws none while the splash screen is up. */
export async function hideSplashScreen() {
  if (!isPhone()) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await SplashScreen.hide()
}
