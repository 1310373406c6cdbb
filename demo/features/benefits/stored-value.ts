/*
 * Lists a shopper's stored-value cards and lets a shopper exchange a card code for a new card. An
 * exchange adds a card to the shopper's wallet, and the list reads the same wallet, so the new
 * card shows up on the next request.
 */
import { exchangeCardCode, ownedCards } from '@/benefits/api'
import { yuan } from '@/common/utils/money'
import { DAY, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { isExpired } from '#demo/core/wallets'

/** Each can be exchanged once. */
export const CARD_CODES = Array.from({ length: 9 }, (_, i) => `LANQIAOCARD0000${i + 1}`)

export function storedValueEndpoints({ on, wallets }: Shop) {
  // Shared by the whole shop, not kept per shopper: once one shopper has exchanged a code, it is
  // refused to everyone.
  const used = new Set<string>()

  on(ownedCards, (params, { shopper }) => ({
    data: paginate(wallets.cards(shopper).filter(card => params.status !== 'expired' || isExpired(card)).reverse(), params, 'size').map(card => ({
      id: card.id,
      amount: yuan(card.amount),
      card: { name: card.name },
      remaining_amount: yuan(card.balance),
      code: card.code,
      expire_txt: card.until ? isExpired(card) ? '已过期' : '限期' : '长期',
      expire_at: card.until,
      is_effective: card.balance && !isExpired(card) ? 1 : 0,
    })),
  }))

  on(exchangeCardCode, (form, { shopper }) => {
    // Upper case comes before both lookups, so a code typed in small letters matches, and can't be
    // used again in another spelling.
    const code = String(form.code).toUpperCase()
    if (!CARD_CODES.includes(code)) refuse('卡密不存在')
    if (used.has(code)) refuse('该卡密已被兑换')
    used.add(code)
    Object.assign(wallets.addCard(shopper, '岚桥心意卡', 30_000), { code, until: now() + 365 * DAY })
    return withMessage('兑换成功')
  })
}
