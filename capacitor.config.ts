import type { CapacitorConfig } from '@capacitor/cli'
import editions from './editions.json'
import { minimumVersions } from './package.json'

const { packageName, appName } = editions[process.env.VITE_EDITION as keyof typeof editions]

const config: CapacitorConfig = {
  appId: packageName,
  appName,
  webDir: 'dist',
  backgroundColor: '#fbf9fe',
  // Below it, index.html asks for an update. Capacitor's own error page could not hide the splash screen.
  android: { minWebViewVersion: minimumVersions.androidWebView },
  plugins: {
    // A shop server made for apps may answer no cross-origin question: requests leave the phone itself.
    CapacitorHttp: { enabled: true },
    // It stays until the app takes it away: see kit/phone-frame.ts.
    SplashScreen: { launchAutoHide: false },
    // LIGHT is the dark text that a light page needs.
    StatusBar: { overlaysWebView: true, style: 'LIGHT' },
    // With a page beneath the status bar Android does not make room for the keyboard by itself.
    Keyboard: { resizeOnFullScreen: true },
  },
}
export default config
