import { isPhone } from '../platform'
import type { ServiceResult } from './result'
import { refused, success, unavailable } from './result'

export interface Position { latitude: number, longitude: number }

const OPTIONS = { enableHighAccuracy: false, timeout: 10_000, maximumAge: 300_000 }

/** The Android plugin's errors where Google's services are missing, as on most phones in China. */
const NO_GOOGLE_SERVICES = ['OS-PLUG-GLOC-0014', 'OS-PLUG-GLOC-0015']

const askWebView = () => new Promise<GeolocationPosition>((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, OPTIONS))

async function askPlugin() {
  const { Geolocation } = await import('@capacitor/geolocation')
  return Geolocation.getCurrentPosition(OPTIONS).catch(error => NO_GOOGLE_SERVICES.includes(error?.code) ? askWebView() : Promise.reject(error))
}

/** The phone's position. The system asks for permission the first time. */
export async function locate(): Promise<ServiceResult<Position>> {
  try {
    const { coords } = await (isPhone() ? askPlugin() : askWebView())
    return success({ latitude: coords.latitude, longitude: coords.longitude })
  }
  catch (error) {
    const { code, message = '' } = error as { code?: number, message?: string }
    return code === 1 || /denied|permission/i.test(message) ? refused : unavailable
  }
}
