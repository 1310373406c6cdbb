/*
 * Serves a shopper's wallet: cash withdrawals, the ledger of balance movements, subsidy conversion
 * and recharge settings. Amounts are kept in cents and become yuan in the replies. A withdrawal
 * request is checked first, then `open` debits the balance and records it, and the scheduler calls
 * its `pay` later. The returned `of` and `open` work on the same per-shopper lists as the
 * endpoints.
 */
import { SENT_BACK } from '@/affiliate/payout/api'
import { balanceBill, conversionBalance, rechargeSetting } from '@/affiliate/wallet/api'
import * as api from '@/affiliate/withdrawal/api'
import { cents, yuan } from '@/common/utils/money'
import { clockTime, MINUTE, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import type { PayoutAccounts } from './payout'
import { APPROVED } from './payout'

interface Withdrawal { id: number, amount: number, status: '申请中' | '已提现' | '已驳回', created: number, updated: number }

const PAYOUT_TIME = 2 * MINUTE
/**
 * A state without an entry here makes the list endpoint compare each status with itself, so the
 * list comes back unfiltered.
 */
const STATUS_OF_STATE: Record<string, Withdrawal['status']> = { [api.WithdrawalState.pending]: '申请中', [api.WithdrawalState.paid]: '已提现' }

/** The cents in an amount as a shopper typed it. */
export const typedCents = (text: string) => (/^\d+(?:\.\d{1,2})?$/.test(text) && cents(text)) || refuse('请输入正确的金额，最多两位小数')

export type Withdrawals = ReturnType<typeof walletEndpoints>

export function walletEndpoints({ on, wallets, subsidies, scheduler }: Shop, accounts: PayoutAccounts) {
  const of = perShopper<Withdrawal[]>(() => [])
  const nextId = idSequence(0)

  /** The money leaves the balance at once. */
  function open(shopper: Shopper, amount: number, at = now()) {
    wallets.money(shopper, -amount, '余额提现', at)
    const withdrawal: Withdrawal = { id: nextId(), amount, status: '申请中', created: at, updated: at }
    // Newest first, the order in which the list endpoint returns them.
    of(shopper).unshift(withdrawal)
    return {
      // Moves no money, because `open` has already debited it. Neither `pay` nor `reject` looks at
      // the current status, so a caller settles a withdrawal with one of them, once.
      pay: (time: number) => Object.assign(withdrawal, { status: '已提现', updated: time }),
      reject(time: number) {
        Object.assign(withdrawal, { status: '已驳回', updated: time })
        wallets.money(shopper, amount, '提现驳回，退回余额', time)
      },
    }
  }

  function checkAccount(shopper: Shopper, type: api.WithdrawalPayType) {
    const { alipay, bank } = accounts(shopper)
    if (!Object.values(api.WithdrawalPayType).includes(type)) refuse('暂不支持该提现方式')
    if (type === api.WithdrawalPayType.alipay && !alipay) refuse('请先绑定支付宝账号')
    // Types other than the bank card are done here. A bank card passes only once its application
    // is approved; otherwise the refusal below tells apart no card, one sent back and one still
    // waiting.
    if (type !== api.WithdrawalPayType.bankCard || bank?.application_status === APPROVED) return
    refuse(!bank ? '请先绑定银行卡' : bank.application_status === SENT_BACK ? '银行卡审核未通过，请修改后重新申请' : '银行卡正在审核中，暂不能提现')
  }

  on(api.userCashDetail, (_, { shopper }) => ({ avatar: shopper.avatar, user_money: yuan(shopper.money), GetUserInfo: accounts(shopper).alipay ?? null }))
  on(api.withdrawalConfig, () => ({ pay_types: [1, 2, 3] }))
  on(api.withdraw, ({ cash_money, pay_type }, { shopper }) => {
    checkAccount(shopper, pay_type)
    const amount = typedCents(cash_money)
    if (amount < 100) refuse('最低提现金额为1元')
    if (amount > shopper.money) refuse('可提现金额不足')
    // `open` runs while the arguments are evaluated, so the debit is made before the payout is
    // scheduled.
    scheduler.at(now() + PAYOUT_TIME, open(shopper, amount).pay)
    return withMessage('提现申请已提交')
  })
  on(api.withdrawalList, ({ state }, { shopper }) => of(shopper)
    .filter(({ status }) => status === (STATUS_OF_STATE[state] ?? status))
    .map(({ id, amount, status, created, updated }) => ({ cash_id: id, status_txt: status, cash_money: yuan(amount), create_time: clockTime(created), update_time: clockTime(updated) })))

  on(balanceBill, (paging, { shopper }) => {
    // Works backwards from today's balance, so the ledger must be newest first. With 5000 cents
    // now and a newest entry of -1000, that row shows 50 yuan and the next older one starts from
    // 6000.
    let balance = shopper.money
    const rows = wallets.ledger(shopper).money.map(({ amount, why, at }) => {
      const last_money = yuan(balance)
      balance -= amount
      return { description: why, money: yuan(amount), create_time: clockTime(at), last_money }
    })
    // What a shopper was seeded with has no entry in the ledger.
    const opening = balance ? [{ description: '期初余额', money: yuan(balance), create_time: null, last_money: yuan(balance) }] : []
    // The opening balance is the oldest row, so it goes last. Paging comes after the running
    // balance, which needs the newer rows even for a later page.
    return paginate([...rows, ...opening], paging, 'limit')
  })
  on(conversionBalance, (_, { shopper }) => {
    subsidies.convert(shopper)
    return withMessage('转换成功')
  })
  on(rechargeSetting, () => ({
    recharge_setting: { minimum_amount: '10' },
    recharge_rule: [[50, 0], [100, 5], [200, 15], [500, 50], [1000, 120]].map(([amount, recharge_reward_amount], index) => ({ id: index + 1, amount, recharge_reward_amount })),
  }))

  return { of, open }
}
