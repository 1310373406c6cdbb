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

export const defaultEdition = editions.qiyun
const findEdition = (matches: (edition: typeof defaultEdition) => boolean) => Object.values(editions).find(matches) ?? defaultEdition

export const packageName = () => running
/** The edition's short name, as the agreements' titles show it. */
export const littleName = () => findEdition(edition => edition.packageName === running).littleName
/** The edition whose agreement a page shows: the page gets the short name in its query. */
export const editionNamed = (name?: string) => findEdition(edition => edition.littleName === name)
