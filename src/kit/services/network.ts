import { isPhone } from '../platform'

export async function isOnline(): Promise<boolean> {
  if (!isPhone()) return navigator.onLine !== false
  const { Network } = await import('@capacitor/network')
  // Android calls a network connected only once Google's servers have answered, which many phones in China never see.
  return (await Network.getStatus()).connectionType !== 'none'
}
