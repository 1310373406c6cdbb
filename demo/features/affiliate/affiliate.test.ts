/*
 * Proves that the money shown to distributors and promoters agrees across screens. The first two
 * tests make a withdrawal or a transfer, rebuild the figures from the lists and compare them with
 * the centre page and the balance bill; the third sends requests that have to be refused and
 * checks that the applicant's money is untouched.
 */
import { expect, it } from 'vitest'
import { distributionCenter } from '@/affiliate/centre/api'
import { commissionList } from '@/affiliate/commission/api'
import { shareCenter, shareLog, transfer, transferLog } from '@/affiliate/link-marketing/api'
import { idPhoto } from '@/affiliate/payout/api'
import { teamDetail } from '@/affiliate/team/api'
import { balanceBill } from '@/affiliate/wallet/api'
import { withdraw, withdrawalList } from '@/affiliate/withdrawal/api'
import { cents, sum } from '@/common/utils/money'
import { apiClient } from '#demo/api-client'
import { createDemo } from '#demo/index'
import affiliate from './index'

/**
 * One page large enough for all the seeded rows, as the sums need every one.
 */
const ALL = { page: 1, size: 999 }

it('a distributor\'s figures, records and bill add up to the cent', async () => {
  const shop = createDemo()
  const { get } = apiClient(shop, shop.use(affiliate).distributor)
  await get(withdraw, { cash_money: '33.33', pay_type: 1 })

  const commission = async (status: 1 | 2) => sum((await get(commissionList, { ...ALL, status, distribution_type: '', order_no: '', wx_userId: '' })).list!.map(row => row.share_money))
  const withdrawn = async (state: 0 | 1) => sum((await get(withdrawalList, { state })).map(row => row.cash_money))
  const [credited, pending, waiting, paid] = await Promise.all([commission(1), commission(2), withdrawn(0), withdrawn(1)])
  const centre = await get(distributionCenter)
  // The total is credited plus pending, but only credited money can be withdrawn, less what is
  // waiting or already paid.
  expect([centre.commission_total_money, centre.tobe_entry_money, centre.withdrawing_money, centre.withdrawal_money, centre.withdraw_able_money].map(cents))
    .toEqual([credited + pending, pending, waiting, paid, credited - waiting - paid])

  const bill = await get(balanceBill, { page: 1, limit: 999 })
  expect(bill[0].last_money).toBe(centre.withdraw_able_money)
  // Newest first, each balance is the sum of its own row and all older ones: amounts 5, -2, 10
  // give 13, 8, 10.
  expect(bill.map(row => cents(row.last_money))).toEqual(bill.map((_, index) => sum(bill.slice(index).map(row => row.money))))
  expect(bill.map(row => row.create_time)).toEqual(bill.map(row => row.create_time).toSorted().toReversed())
})

it('a promoter\'s figures, logs and bill add up to the cent', async () => {
  const shop = createDemo()
  const { get } = apiClient(shop, shop.use(affiliate).promoter)
  await get(transfer, { balance: '0.07' })

  const { data: log } = await get(shareLog, { ...ALL, order_no: '' })
  const earned = (status: number) => sum(log.filter(row => row.status === status).map(row => row.balance))
  const moved = sum((await get(transferLog, { ...ALL, type: 2 })).data.map(row => row.balance))
  const centre = await get(shareCenter)
  const [latest] = await get(balanceBill, { page: 1, limit: 1 })
  // What was moved leaves the promoter's current balance and makes up the whole balance of the
  // bill, so `moved` is expected twice.
  expect([centre.current_balance, centre.freeze_balance, centre.cash_balance, latest.last_money].map(cents)).toEqual([earned(2) - moved, earned(1), moved, moved])
})

it('refuses odd amounts, unbound accounts, and other people\'s teams and photos', async () => {
  const shop = createDemo()
  const { accounts, applicant, distributor, member, promoter } = shop.use(affiliate)
  const { send } = apiClient(shop, applicant)
  // The odd amounts use pay type 2, while types 1 and 3 get a plain "1", so there it is the
  // account and not the sum that is refused. The applicant holds 36.00, which makes 36.01 a cent
  // too much.
  const replies = await Promise.all([
    ...['0', '-5', '1e1', '1.005', '0.5', '36.01'].map(cash_money => send(withdraw, { cash_money, pay_type: 2 })),
    ...([1, 3] as const).map(pay_type => send(withdraw, { cash_money: '1', pay_type })),
    send(teamDetail, { user_id: member.id, page: 1, limit: 10 }),
    apiClient(shop, promoter).send(transfer, { balance: '99999' }),
    apiClient(shop, promoter).send(idPhoto, { url: [...accounts(distributor).photos.keys()][0] }),
  ])
  expect(replies.map(({ code }) => code)).toEqual(replies.map(() => 400))
  // In cents: no refused request may take money first.
  expect(applicant.money).toBe(3600)
})
