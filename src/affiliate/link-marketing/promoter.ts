import { useOpenEvent } from '@/common/composables/use-open-event'
import { call } from '@/shell/api'
import type { UserCenter } from '@/shell/shop-api'
import { linkActivity } from './api'

export const isPromoter = ({ two_one_user_type }: UserCenter) => two_one_user_type === 1 || two_one_user_type === 2

/** The two looks of a tag: what comes directly, and what comes through the team. */
export const tagColor = (isDirect: boolean) => isDirect ? '#C25400' : '#1F72D1'

const CLOSED = '活动未开启'

/** The running activity. Without one, the page says so and goes back. */
export const useActivity = (options: { immediate?: boolean, reloads?: boolean, onOpen?: () => void } = {}) =>
  useOpenEvent(() => call(linkActivity), { closedText: CLOSED, refusedText: CLOSED, ...options })
