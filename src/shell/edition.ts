import { isPhone } from '@/kit/platform'
import editions from '../../editions.json'

/** The same app is published for several merchants. VITE_EDITION selects one at build time. */
let running: string = editions[import.meta.env.VITE_EDITION as keyof typeof editions].packageName

/** On a phone the installed package name overrides the build's. Call before the first request. */
export async function readEdition() {
  if (!isPhone()) return
  const { App } = await import('@capacitor/app')
  running = await App.getInfo().then(info => info.id, () => running)
}

export const packageName = () => running
/** The edition's short name, as the agreements' titles show it. */
export const littleName = () => (Object.values(editions).find(edition => edition.packageName === running) ?? editions.qiyun).littleName
