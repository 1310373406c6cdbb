import { isPhone } from '../platform'

export async function isOnline(): Promise<boolean> {
  if (!isPhone()) return navigator.onLine !== false
  const { Network } = await import('@capacitor/network')
  return (await Network.getStatus()).connected
}
