/*
 * Declares the endpoints of the withdrawal pages and the shapes of their replies. The form reads
 * the balance with the bound account and the offered payout methods, then submits; the records
 * page asks for one state at a time. Each schema constant doubles as the source of the TypeScript
 * type, so a changed field changes both.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, id, list, oneOf, optional, text } from '@/shell/schema'

export const WithdrawalPayType = { alipay: 1, wechat: 2, bankCard: 3 } as const
export type WithdrawalPayType = typeof WithdrawalPayType[keyof typeof WithdrawalPayType]

const UserCashDetail = {
  avatar: text,
  /** What can be withdrawn. */
  user_money: amount,
  /** The bound Alipay account. */
  GetUserInfo: optional({ user_alipay_number: text, user_alipay_name: text }),
}
export type UserCashDetail = Infer<typeof UserCashDetail>
/**
 * The reply carries an account number and a name, so it must stay out of the browser's HTTP cache.
 */
export const userCashDetail = query('GET /index/UserCashDetail', { cache: 'no-store' }).returns(UserCashDetail)

/**
 * Codes outside WithdrawalPayType are dropped from the list: [2, 4, 3, 1] is read as 2, 3, 1.
 */
export const withdrawalConfig = query('GET /api/shop_withdrawal_config').returns({ pay_types: list(oneOf(WithdrawalPayType)) })

/** `cash_money` goes as it was typed: the server alone judges it. */
export const withdraw = mutation<{ cash_money: string, pay_type: WithdrawalPayType }>('POST /index/UserCashSubmit')

export const WithdrawalState = { pending: 0, paid: 1, all: 3 } as const
export type WithdrawalState = typeof WithdrawalState[keyof typeof WithdrawalState]

const Withdrawal = { cash_id: id, status_txt: text, create_time: text, update_time: text, cash_money: amount }
export const withdrawalList = query<{ state: WithdrawalState }>('GET /index/UserCashList').returns(list(Withdrawal))
