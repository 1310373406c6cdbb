import { isUserId } from '@/shell/scene'
import { store } from '@/shell/store'

/** The signed-in shopper's ids for a link or scene; absent for a guest. */
export const sharerIds = () => ({ s: store.userInfo.shop_id, u: store.userInfo.id })

/** An id from a link or scene counts only as digits other than 0. */
export const linkedId = (text: string | undefined) => text && isUserId(text) ? text : undefined

/** Keeps whoever shared this page, to be credited with a registration. False if the link names nobody. */
export function creditSharer({ s, u }: { s?: string, u?: string }): boolean {
  const pid = linkedId(u)
  if (pid) store.scene = { sid: linkedId(s) ?? '', pid }
  return Boolean(pid)
}
