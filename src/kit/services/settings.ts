import { isPhone } from '../platform'

/** A browser asks anew by itself and has no such page. */
export const hasAppSettings = isPhone

/** The phone's own page of this app's permissions. Resolves when the shopper is back; false where there is no such page. */
export async function openAppSettings(): Promise<boolean> {
  if (!isPhone()) return false
  const [{ App }, { AndroidSettings, IOSSettings, NativeSettings }] = await Promise.all([import('@capacitor/app'), import('capacitor-native-settings')])
  return new Promise((resolve) => {
    const listening = App.addListener('resume', () => answer(true))
    const answer = (came: boolean) => {
      void listening.then(listener => listener.remove())
      resolve(came)
    }
    NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }).catch(() => answer(false))
  })
}
