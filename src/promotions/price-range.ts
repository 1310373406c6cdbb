import type { Amount } from '@/common/utils/money'

/** "¥12.50 - ¥30.00". */
export const formatRange = (range: Amount[], sign = '¥') => range.slice(0, 2).map(price => `${sign}${price}`).join(' - ')
