/*
 * Runs two reward schemes, one for reviewing an order and one that pays a fixed pair of rewards.
 * In both, a shopper applies, the application waits for `REVIEW_TIME`, and a scheduled callback
 * settles its status and pays through `payOut`. The callback changes the very object kept in the
 * shopper's state, so later reads see the new status without another write. Duplicate checks run
 * before anything is stored, which keeps each scheduled payout single.
 */
import { isAssignedMobile } from '@/common/utils/phone-number'
import { applyForCollectGift, collectApplication, CollectStatus } from '@/games/collect-gift/api'
import { applyForReviewGift, AuditStatus, reviewApplication, reviewApplications, reviewGiftConfig } from '@/games/review-gift/api'
import { sameId } from '@/shell/schema'
import { clockTime, DAY, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { flyer } from '#demo/media/flyers'
import type { Reward } from './payouts'
import { cash, coupon, figure, payOut, points, REVIEW_TIME, runningTimes, voucherOf } from './payouts'

const FLYER = flyer(
  { color: '#ffd6dc', textColor: '#c2274b', hue: 345, kicker: 'THANK YOU', title: '好评有礼', line: '晒出好评，领3元现金', things: ['wrapped-gift', 'red-envelope', 'glowing-star', 'coin', 'red-heart'], backdrop: 'rays' },
  ['确认收货，写下你的真实好评', '给评价页面截一张图', '填写订单编号，上传截图', '审核通过，现金直达余额'],
)

interface Application { id: number, order_no: string, at: number, status: number, reward?: Reward }

/** An application passes if its order has been received. */
export function reviewGift(shop: Shop, regular: Shopper) {
  const { on, orders, scheduler } = shop
  const config = { is_enable: 1, end_time: runningTimes().end_time, bg: FLYER }
  const applications = perShopper<Application[]>(() => [])
  const nextId = idSequence(400)
  // Newest first, like the `unshift` used for real applications. Entry 0 waits, entries 4, 9 and
  // 14 are refused, and the rest passed. Entry 9 has no reward, which exercises the empty snapshot
  // in `record`.
  applications(regular).push(...Array.from({ length: 17 }, (_, i) => ({
    id: nextId(),
    order_no: String(2_026_041_800_317 - i * 100_211),
    at: now() - (i * 3 + 1) * DAY,
    status: i ? i % 5 === 4 ? AuditStatus.refused : AuditStatus.passed : AuditStatus.waiting,
    reward: i === 9 ? undefined : [cash(300), coupon(1000, 9900), points(200), coupon(500)][i % 4],
  })))

  // A reward of `cash(300)` is shown as type 3 with value 3, in yuan. Only a coupon fills
  // `vouchers`.
  const record = ({ id, order_no, at, status, reward }: Application) => ({
    id,
    order_no,
    status,
    create_time: clockTime(at),
    config_snapshot: reward
      ? { reward_type: { coupon: 1, points: 2, cash: 3 }[reward.kind], reward_value: figure(reward), vouchers: reward.kind === 'coupon' ? [voucherOf(reward)] : [] }
      : [] as const,
  })

  on(reviewGiftConfig, () => config)
  on(applyForReviewGift, ({ order_no: typed, comment_screenshot }, { shopper }) => {
    // The order pages show letters before the number, and the form's keypad has none.
    const digits = (no: string) => no.replace(/^\D+/, '')
    // Both sides lose their leading non-digits, so "AB123" and "123" find the same order. The
    // search covers this shopper's orders only.
    const order = orders.of(shopper).find(order => digits(order.no) === digits(String(typed))) ?? refuse('订单不存在，请核对订单编号')
    // The order's own number is stored, not the typed one, so that the duplicate check below
    // compares like with like.
    const order_no = order.no
    if (!comment_screenshot) refuse('请上传好评截图')
    // A refused application does not block a new one for the same order.
    if (applications(shopper).some(other => other.order_no === order_no && other.status !== AuditStatus.refused)) refuse('该订单已申请过好评奖励')
    const reward = cash(300)
    const application: Application = { id: nextId(), order_no, at: now(), status: AuditStatus.waiting, reward }
    applications(shopper).unshift(application)
    // Receipt is read when the review runs, not when the shopper applies, so an order received
    // during the wait still passes.
    scheduler.at(now() + REVIEW_TIME, () => {
      application.status = order.received ? AuditStatus.passed : AuditStatus.refused
      if (order.received) payOut(shop, shopper, reward, '好评有礼')
    })
    return withMessage('提交成功，请等待审核')
  })
  on(reviewApplications, (paging, { shopper }) => paginate(applications(shopper), paging, 'size').map(record))
  on(reviewApplication, ({ id }, { shopper }) => record(applications(shopper).find(one => sameId(one.id, id)) ?? refuse('申请记录不存在')))

  return { config, applications }
}

export function collectGift(shop: Shop) {
  const rewards = [points(100), coupon(1000)]
  // An absent `is_pass` means that the shopper has not applied.
  const application = perShopper((): { is_pass?: number } => ({}))

  shop.on(collectApplication, (_, { visitor }) => {
    const is_pass = visitor && application(visitor).is_pass
    // The points reward becomes `{ point: 100 }`; the coupon has `point: 0` plus its voucher
    // amounts.
    return is_pass === undefined ? null : { is_pass, rewards: rewards.map(reward => reward.kind === 'points' ? { point: reward.value } : { point: 0, ...voucherOf(reward) }) }
  })
  shop.on(applyForCollectGift, ({ phone, img }, { shopper }) => {
    const own = application(shopper)
    if (own.is_pass === CollectStatus.waiting || own.is_pass === CollectStatus.passed) refuse('请勿重复申请')
    if (!isAssignedMobile(phone) || !img) refuse('请完善申请信息')
    // Set before the review is scheduled, so a second request during the wait is refused and
    // cannot schedule a second payout.
    own.is_pass = CollectStatus.waiting
    shop.scheduler.at(now() + REVIEW_TIME, () => {
      own.is_pass = CollectStatus.passed
      for (const reward of rewards) payOut(shop, shopper, reward, '收藏有礼')
    })
    return null
  })

  return { application }
}
