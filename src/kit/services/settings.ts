import { isPhone } from '../platform'

/** A browser has no settings page for an app. */
export const hasAppSettings = isPhone

/** Opens the app's page in the system settings. Resolves when the shopper is back; false if it can't be opened. */
export async function openAppSettings(): Promise<boolean> {
  if (!isPhone()) return false
  const [{ App }, { AndroidSettings, IOSSettings, NativeSettings }] = await Promise.all([import('@capacitor/app'), import('capacitor-native-settings')])
  return new Promise((resolve) => {
    const listening = App.addListener('resume', () => finish(true))
    const finish = (returned: boolean) => {
      void listening.then(listener => listener.remove())
      resolve(returned)
    }
    NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }).catch(() => finish(false))
  })
}
