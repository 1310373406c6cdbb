import type { CapacitorConfig } from '@capacitor/cli'
import editions from './editions.json'
import { minimumVersions } from './package.json'

const { packageName, appName } = editions[process.env.VITE_EDITION as keyof typeof editions]

const config: CapacitorConfig = {
  appId: packageName,
  appName,
  webDir: 'dist',
  backgroundColor: '#fbf9fe',
  // A debug build would write every request body to the phone's log, with passwords and identity numbers.
  loggingBehavior: 'none',
  // Below it, index.html asks for an update. Capacitor's own error page could not hide the splash screen.
  android: { minWebViewVersion: minimumVersions.androidWebView },
  plugins: {
    // The server may send no CORS headers, so requests use the native HTTP client.
    CapacitorHttp: { enabled: true },
    // The app hides it once its first page is ready: see kit/phone-frame.ts.
    SplashScreen: { launchAutoHide: false },
    // LIGHT means dark text, for a light page.
    StatusBar: { overlaysWebView: true, style: 'LIGHT' },
    // Without this, Android doesn't resize a page that lies under the status bar for the keyboard.
    Keyboard: { resizeOnFullScreen: true },
  },
}
export default config
