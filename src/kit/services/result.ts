/**
 * The result of a phone or host service. A page handles each case and never checks its platform:
 * a service is a native plugin on a phone, a web API in a browser, or a simulation with the demo shop.
 */
export type ServiceResult<T = undefined>
  = | { ok: true, value: T }
    | { ok: false, reason: 'cancelled' | 'refused' | 'unavailable' }

export const success = <T>(value: T): ServiceResult<T> => ({ ok: true, value })
export const cancelled = { ok: false, reason: 'cancelled' } as const
export const refused = { ok: false, reason: 'refused' } as const
export const unavailable = { ok: false, reason: 'unavailable' } as const
