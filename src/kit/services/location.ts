import { isPhone } from '../platform'
import type { Answer } from './answer'
import { done, refused, unavailable } from './answer'

export interface Position { latitude: number, longitude: number }

const OPTIONS = { enableHighAccuracy: false, timeout: 10_000, maximumAge: 300_000 }

/** Where the phone is. The system asks for its permission at the first time. */
export async function locate(): Promise<Answer<Position>> {
  try {
    const { coords } = isPhone()
      ? await (await import('@capacitor/geolocation')).Geolocation.getCurrentPosition(OPTIONS)
      : await new Promise<GeolocationPosition>((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, OPTIONS))
    return done({ latitude: coords.latitude, longitude: coords.longitude })
  }
  catch (error) {
    const { code, message = '' } = error as { code?: number, message?: string }
    return code === 1 || /denied|permission/i.test(message) ? refused : unavailable
  }
}
