/**
 * What a service of the phone or of a host app answers. A page says what it shows in each case and never asks where it runs:
 * behind each service stand a plugin on a phone, the web's own way in a browser, or a stand-in with the demo shop.
 */
export type Answer<T = undefined>
  = | { ok: true, value: T }
    | { ok: false, why: 'cancelled' | 'refused' | 'unavailable' }

export const done = <T>(value: T): Answer<T> => ({ ok: true, value })
export const cancelled = { ok: false, why: 'cancelled' } as const
export const refused = { ok: false, why: 'refused' } as const
export const unavailable = { ok: false, why: 'unavailable' } as const
