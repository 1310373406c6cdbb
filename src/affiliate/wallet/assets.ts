/*
 * Turns the account record into the strings that the wallet shows, with zeros as long as there is
 * no record.
 */
import type { UserCenter } from '@/shell/shop-api'

/**
 * The cap starts above this count: 99 reads `99 张`, 100 reads `99+`. Coupons are not capped.
 */
const MAX_COUNT = 99

/** The wallet's figures as they are shown. */
export function assetTexts(record: UserCenter | undefined) {
  if (!record) return { balance: '￥0', subsidy: '￥0', coupons: '0 张', envelopes: '0', points: '0', giftCards: '0' }
  const { baseInfo, coupon, envelope, giftCard } = record
  return {
    balance: `￥${baseInfo.user_money || '0.00'}`,
    subsidy: `￥${baseInfo.group_envelope || 0}`,
    coupons: `${coupon} 张`,
    envelopes: envelope > MAX_COUNT ? '99+' : `${envelope} 张`,
    points: String(Math.trunc(baseInfo.user_integral)),
    giftCards: giftCard > MAX_COUNT ? '99+张' : `${giftCard} 张`,
  }
}
