import { isPhone } from './platform'

/** Don't wait for an animation frame first: Android draws none while the splash screen is up. */
export async function hideSplashScreen() {
  if (!isPhone()) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await SplashScreen.hide()
}

/** The keyboard shrinks the page. The web view then brings the focused field into view, but leaves it under a fixed bar. */
export function keepFieldInView() {
  window.addEventListener('resize', () => {
    const field = document.activeElement
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
  })
}
