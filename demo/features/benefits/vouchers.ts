/*
 * Serves a shopper's coupons, red envelopes and subsidies, and lets coupons be deleted. Whether a
 * coupon or envelope counts as usable, used or expired isn't stored but worked out from its fields
 * and the set of write-offs at the moment of the request, so lists, tab totals and the user
 * centre's counter agree. The returned object lets other code write a coupon off, which feeds that
 * same set.
 */
import type { OwnedCoupon, OwnedRedEnvelope } from '@/benefits/api'
import { deleteCoupons, marketSwitches, ownedCoupons, ownedEnvelopes, subsidyEnvelopes } from '@/benefits/api'
import { yuan } from '@/common/utils/money'
import type { Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { DAY, now } from '#demo/core/clock'
import type { Coupon } from '#demo/core/coupons'
import { path } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import type { Scope, Voucher } from '#demo/core/vouchers'

/** "Newly received" and "about to expire" both mean within this time. */
const SOON = 3 * DAY

/**
 * A category wins over goods or a group: a scope with both a category and goods gives 3, one with
 * just a group 2, an empty one 1. Envelopes use other numbers, see envelopeRecord.
 */
const typeOf = ({ goods, group, category }: Scope) => category ? 3 : goods || group ? 2 : 1

/** The lists of a shopper's coupons, red envelopes and subsidies. */
export function voucherEndpoints({ on, coupons, envelopes, subsidies, userCentre }: Shop) {
  /** Kept, so that a deleted coupon can't be taken a second time. */
  const deleted = new Set<Voucher>()
  /** Written off in a store today. They move to the used ones when the store's till reports, at night. */
  const writtenOff = new Set<Voucher>()

  // 0 is usable, 1 used, 2 expired. The write-off check has to come first, because writeOff also
  // sets `spent`, which would give 1 at once. A used or held voucher stays at 1 even after its
  // time has run out.
  const statusOf = (voucher: Voucher) => writtenOff.has(voucher) ? 0 : voucher.spent || voucher.heldBy ? 1 : voucher.until <= now() ? 2 : 0
  const couponsOf = (shopper: Shopper, status: number) => coupons.of(shopper).filter(coupon => !deleted.has(coupon) && statusOf(coupon) === Number(status))

  // Amounts are divided by 100 for display: an amount of 3000 with a minimum of 39900 reads
  // 订单满399减30. The record's `status` isn't the tab number of statusOf; it just tells a written-off
  // coupon (2) from the rest (0).
  function couponRecord(coupon: Coupon): Sent<typeof OwnedCoupon> {
    const { id, title, amount, minimum, scope, from, until, explain, offer, code } = coupon
    return {
      id,
      title,
      money: amount / 100,
      threshold: minimum ? 1 : 0,
      threshold_money: `订单满${minimum / 100}减${amount / 100}`,
      type: typeOf(scope),
      goods_id: (scope.goods ?? scope.group?.goods ?? []).map(goods => goods.id),
      goods_category: scope.category && { goods_category_id: scope.category.id, goods_category_level: path(scope.category).length },
      coupon: { is_offline_use: offer.offline ? 1 : 0 },
      write_off_code: offer.offline ? code : null,
      status: writtenOff.has(coupon) ? 2 : 0,
      use_time: from,
      end_time: until,
      explain,
    }
  }

  // A category is sent as three ids from the top level down, with 0 for levels it doesn't have: a
  // top-level category with id 5 gives 5_0_0.
  const envelopeRecord = ({ id, amount, minimum, from, until, scope: { category, group } }: Voucher): Sent<typeof OwnedRedEnvelope> => ({
    id,
    amount: amount / 100,
    reduced_amount: minimum / 100,
    envelope_type: category ? 2 : group ? 3 : 1,
    start_time: from,
    end_time: until,
    promotional_data: category ? [0, 1, 2].map(level => path(category)[level]?.id ?? 0).join('_') : group?.id,
  })

  userCentre.extend(shopper => ({ coupon: couponsOf(shopper, 0).length }))
  on(marketSwitches, () => ({ envelope: 1, coupon: 1 }))

  on(ownedEnvelopes, (params, { shopper }) =>
    paginate(envelopes.of(shopper).filter(envelope => statusOf(envelope) === Number(params.status)), params, 'limit').map(envelopeRecord))

  on(ownedCoupons, ({ status, type, time_state, order, ...paging }, { shopper }) => {
    const found = couponsOf(shopper, status)
      .filter(({ scope }) => !type || typeOf(scope) === type)
      .filter(({ from, until }) => !time_state || (time_state === 'new' ? from > now() - SOON : until < now() + SOON))
    // Sorting in place is harmless to the stored coupons, since couponsOf has filtered them into a
    // new array. An order other than 'asc' puts the largest amount first.
    if (order) found.sort((a, b) => order === 'asc' ? a.amount - b.amount : b.amount - a.amount)
    // Counted afresh without the type and time filters, so the tab totals stay the same while the
    // shopper narrows the list.
    const [toBeUsed, used, expired] = [0, 1, 2].map(tab => couponsOf(shopper, tab).length)
    return { couponList: paginate(found, paging, 'limit').map(couponRecord), total: { toBeUsed, used, expired } }
  })

  on(deleteCoupons, ({ ids }, { shopper }) => {
    // All ids are looked up before anything changes, so one unknown or already deleted id refuses
    // the request and leaves the other coupons alone.
    const chosen = ids.map(id => coupons.of(shopper).find(coupon => sameId(coupon.id, id) && !deleted.has(coupon)) ?? refuse('优惠券不存在'))
    for (const coupon of chosen) {
      deleted.add(coupon)
      // Puts the expiry in the past for code that goes by `until` and can't see the `deleted` set.
      coupon.until = 0
    }
    return withMessage('删除成功')
  })

  on(subsidyEnvelopes, (paging, { shopper }) => ({
    group_envelope: yuan(subsidies.left(shopper)),
    total_group_envelope: yuan(subsidies.total(shopper)),
    list: paginate(subsidies.of(shopper), paging, 'limit').map(({ id, title, amount, at }) => ({ id, title, group_periods: 1 + id % 40, create_time: at, subsidy_money: yuan(amount) })),
  }))

  return {
    writeOff(coupon: Coupon) {
      coupon.spent = now()
      writtenOff.add(coupon)
    },
  }
}
