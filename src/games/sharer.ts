import { isUserId } from '@/shell/scene'
import { store } from '@/shell/store'

/** The signed-in shopper's ids for a link or scene; absent for a guest. */
export const sharerIds = () => ({ s: store.userInfo.shop_id, u: store.userInfo.id })

/** An id from a link or scene counts only as digits other than 0. */
export const linkedId = (text: string | undefined) => text && isUserId(text) ? text : undefined
