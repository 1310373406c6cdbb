import { isPhone } from '../platform'
import type { ServiceResult } from './result'
import { refused, success, unavailable } from './result'

export interface Position { latitude: number, longitude: number }

const OPTIONS = { enableHighAccuracy: false, timeout: 10_000, maximumAge: 300_000 }

/** The phone's position. The system asks for permission the first time. */
export async function locate(): Promise<ServiceResult<Position>> {
  try {
    const { coords } = isPhone()
      ? await (await import('@capacitor/geolocation')).Geolocation.getCurrentPosition(OPTIONS)
      : await new Promise<GeolocationPosition>((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, OPTIONS))
    return success({ latitude: coords.latitude, longitude: coords.longitude })
  }
  catch (error) {
    const { code, message = '' } = error as { code?: number, message?: string }
    return code === 1 || /denied|permission/i.test(message) ? refused : unavailable
  }
}
