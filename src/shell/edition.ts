import { isPhone } from '@/kit/platform'
import edition from '../../edition.json'

/** The same app is published for several merchants; the running app tells them apart by its package name. */
const littleNames: Record<string, string> = {
  'com.fenghe.shop': '丰禾',
  'com.songbai.shop': '松柏颐年',
  'com.lqsc.shop': '晨星优品',
}

let running: string = edition.packageName

/** Before the first request: a phone knows best which edition runs. */
export async function readEdition() {
  if (!isPhone()) return
  const { App } = await import('@capacitor/app')
  running = await App.getInfo().then(info => info.id, () => running)
}

export const packageName = () => running
/** The edition's short name, as the agreements' titles show it. */
export const littleName = () => littleNames[running] ?? '栖云'
