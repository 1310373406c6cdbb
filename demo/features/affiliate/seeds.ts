/*
 * Fills the demo with accounts that have a past: a distributor with a two-level team, an applicant
 * whose bank card was sent back, and a link-marketing promoter. Sales are replayed from the oldest
 * day to the newest and emit the real order events, so the programmes work out the commission
 * themselves. That order matters, because the lists put each new entry in front and would
 * otherwise not run from newest to oldest.
 */
import { SENT_BACK } from '@/affiliate/payout/api'
import { OrderStatus } from '@/orders/api'
import { DAY, HOUR, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { seedOrder } from '#demo/seeds/orders'
import { addAccount, addCrowd, avatar } from '#demo/seeds/people'
import idBack from './id-back.jpg?inline'
import idFront from './id-front.jpg?inline'
import type { LinkMarketing } from './link-marketing'
import type { PayoutAccounts } from './payout'
import { addPhoto, APPROVED } from './payout'
import type { Programme } from './programme'
import type { Withdrawals } from './wallet'

/** The shop's condition for becoming a distributor is buying a gift bag. */
const TERMS = { shopDistributionStatus: 1, factor_status: 1 }

/** Spread over the hours, so that the rows don't all show the same time. */
const ago = (days: number) => now() - days * DAY - days * 7919 % (6 * HOUR)

/** The last days' orders are still on their way, and some older ones were cancelled. */
function seedSale(shop: Demo, buyer: Shopper, goods: Goods, daysAgo: number) {
  const order = seedOrder(shop, buyer, goods)
  order.created = order.payment!.at = ago(daysAgo)
  if (daysAgo < 5) return
  // Out of 28 days this picks 24, 15 and 6.
  if (daysAgo % 9 === 6) {
    order.status = OrderStatus.cancelled
    return shop.events.emit('orderCancelled', order)
  }
  // Set before the event goes out, because crediting reads the received time to date the wallet
  // entry.
  Object.assign(order, { status: OrderStatus.received, received: ago(daysAgo - 3) })
  shop.events.emit('orderReceived', order)
}

export function seedDistributor(shop: Demo, programme: Programme, withdrawals: Withdrawals) {
  const distributor = addAccount(shop, 'a distributor: team, commission, withdrawals, bound payout accounts', { username: '苏晴', user_phone: '13518001801', avatar: avatar('woman-curly-hair', 20), is_distributor: 1, ...TERMS })
  const members = addCrowd(shop, 13)
  const member = members.at(-1)!
  const invitees = addCrowd(shop, 12, 13)
  // Joins run from 90 days ago down to 54, and those of the invitees below from 50 to 39, so the
  // member is in the team before inviting anyone.
  members.forEach((one, index) => programme.join(one, distributor, ago(90 - index * 3)))
  invitees.forEach((one, index) => programme.join(one, member, ago(50 - index)))
  for (const one of [member, members[9], members[4], invitees[10]]) one.is_distributor = 1

  const { tea, redWine, cream, oliveOil, handbag, babyMilk, roseParfum } = shop.seeds.goods
  const goods = [cream, redWine, handbag, tea, babyMilk, oliveOil, roseParfum]
  for (let daysAgo = 28; daysAgo > 0; daysAgo--) {
    // Day 25 goes to the member, day 27 to invitees[11] and day 28 to members[4]. Members 5 and 10
    // never come up, which leaves some people in the team without a deal.
    const buyer = daysAgo % 5 < 2 ? member : daysAgo % 5 === 2 ? invitees[11 - daysAgo % 3] : members[daysAgo % 12]
    seedSale(shop, buyer, goods[daysAgo % goods.length], daysAgo)
    // Dated like the credit of that day's sale, so that the bill stays in order.
    const at = ago(daysAgo - 3) + 60
    // In cents: 10000 on day 20 and 5000 on day 10, each paid an hour after it was opened.
    if (daysAgo === 20 || daysAgo === 10) withdrawals.open(distributor, daysAgo * 500, at).pay(at + HOUR)
    if (daysAgo === 14) withdrawals.open(distributor, 3000, at).reject(at + HOUR)
  }
  // Neither paid nor rejected, so there is a withdrawal still waiting.
  withdrawals.open(distributor, 8800, ago(1))
  shop.subsidies.grant(distributor, 650, '幸运拼团', ago(2))
  return { distributor, members, member, invitee: invitees.at(-1)! }
}

const jpeg = (dataUrl: string) => new Blob([Buffer.from(dataUrl.split(',')[1], 'base64')], { type: 'image/jpeg' })

export function seedPayoutAccounts(shop: Demo, accounts: PayoutAccounts, distributor: Shopper) {
  function register(shopper: Shopper, bankCode: string, application_status: string, audit_opinion = '') {
    const own = accounts(shopper)
    // Written straight into the record, without the code, the checks or the timed review of a real
    // registration. The photos still go through addPhoto, or their owner couldn't load them.
    own.bank = {
      merchant_subject_info: { signName: shopper.username, shortName: shopper.username },
      merchant_corporation_info: { legalLicenceNo: '310115199205183421', legalLicenceFrontUrl: addPhoto(own, jpeg(idFront)), legalLicenceBackUrl: addPhoto(own, jpeg(idBack)), mobile: shopper.user_phone },
      business_address_info: { province: 330000, city: 330100, district: 330106, address: '文三路90号3幢501室' },
      account_info: { bankCardNo: '6222020200112234567', bankCode },
      application_status,
      audit_opinion,
    }
  }
  accounts(distributor).alipay = { user_alipay_number: distributor.user_phone, user_alipay_name: distributor.username }
  register(distributor, 'CMB', APPROVED)

  const applicant = addAccount(shop, 'a would-be distributor whose bank card was sent back', { username: '陆远', user_phone: '13518001802', avatar: avatar('man', 200), money: 3600, ...TERMS })
  register(applicant, 'NBCB', SENT_BACK, '身份证国徽面照片不清晰，请重新上传')
  return { applicant }
}

export function seedPromoter(shop: Demo, { programme, activity, promoters, transfer }: LinkMarketing) {
  const promoter = addAccount(shop, 'a link-marketing promoter', { username: '韩朵', user_phone: '13518001803', avatar: avatar('woman-red-hair', 270) })
  // Added by hand, because this account has no inviter and a purchase would therefore never make
  // it a promoter.
  promoters.add(promoter)
  const people = addCrowd(shop, 16, 4)
  people.forEach((one, index) => {
    const daysAgo = people.length - index
    // Indexes 3, 7 and 11 join under people[0] and 15 under people[12], the rest under the
    // promoter. Each joins an hour before buying, as an unbound buyer earns nobody anything.
    programme.join(one, index % 4 === 3 ? people[index < 12 ? 0 : 12] : promoter, ago(daysAgo) - HOUR)
    if (index !== 13) seedSale(shop, one, activity.goods, daysAgo)
    // Refused, which would stop the seeding, if the credit so far is too small. The second sale is
    // 15 days old and cancelled, so the first one alone must cover 1000 + 1500 = 2500 cents, which
    // at 20% takes 12500 paid.
    if (index < 11) transfer(promoter, 1000 + index % 3 * 500, ago(daysAgo - 3) + 60)
  })
  return { promoter }
}
