import { isPhone } from './platform'

/** Don't wait for an animation frame first: Android draws none while the splash screen is up. */
export async function hideSplashScreen() {
  if (!isPhone()) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await SplashScreen.hide()
}
