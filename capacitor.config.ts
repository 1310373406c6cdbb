import type { CapacitorConfig } from '@capacitor/cli'
import editions from './editions.json'
import { dependencies, minimumVersions } from './package.json'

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
  // On iOS our own plugin saves to the album: see AppDelegate.swift.
  ios: { includePlugins: Object.keys(dependencies).filter(name => name !== '@capacitor-community/media') },
  // Not imported anywhere: @capacitor/keyboard shrinks the page on iOS when the keyboard opens, so fixed bars stay above it.
  plugins: {
    // The server may send no CORS headers, so requests use the native HTTP client.
    CapacitorHttp: { enabled: true },
    // The app hides it once its first page is ready: see kit/phone-frame.ts.
    SplashScreen: { launchAutoHide: false },
    // LIGHT means dark text, for a light page. The page lies under the system's bars and leaves their room free with
    // CSS's safe areas. Android's web view knows these from version 140 on; an older one is placed between the bars.
    SystemBars: { style: 'LIGHT', insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
  },
}
export default config
