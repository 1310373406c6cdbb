/*
 * Publishes the recruitment page and takes applications, each of which is decided by the scheduler
 * a little later. An application is a small mutable record per shopper, and its state alone
 * determines who is a leader. The returned `isLeader` reads it at the time of the call, so an
 * approval takes effect immediately.
 */
import { applyAsLeader, leaderRecruitment, RelayApplyState } from '@/promotions/chain/api'
import { DAY, now } from '#demo/core/clock'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { qrCode } from '#demo/media/pictures'
import { tile } from '#demo/media/tiles'
import type { Cast } from './cast'

/** Seconds until the merchant has decided on an application. */
export const REVIEW_TIME = 10
/**
 * Used in both the published rules and the decision, which keeps them in step.
 */
const SMALLEST_COMMUNITY = 20

/**
 * The 5 goods and the 8% are plain text here; they must be changed together with the limit and the
 * rate in the chain setup.
 */
const RULES = `<p><img src="${tile({ size: [702, 300], hue: 215, title: '团长招募', line: '零投入，不囤货', things: ['convenience-store', 'package', 'coin'] })}"></p>
<p style="font-size:40px"><b>申请条件</b></p><p>有自己的社区群，群成员不少于 ${SMALLEST_COMMUNITY} 人。</p>
<p><b>团长权益</b></p><p>每场接龙可选 5 件商品，由商城负责发货与售后。买家确认收货后，团长获得商品金额 8% 的推广收入。</p>`

/** The recruitment of chain leaders. */
export function setUpLeaders(shop: Shop, { leader, regular }: Cast) {
  const recruitment = { id: 1, live_title: '团长招募', live_img: '', live_content: RULES, live_type: 0, live_end_time: now() + 30 * DAY }
  // An empty record means that the shopper has never applied.
  const application = perShopper<{ relay_type?: number }>(() => ({}))
  application(leader).relay_type = RelayApplyState.approved
  application(regular).relay_type = RelayApplyState.mayApplyAgain
  const isLeader = (shopper: Shopper) => application(shopper).relay_type === RelayApplyState.approved

  shop.on(leaderRecruitment, (_, { visitor, baseUrl }) => ({
    ...recruitment,
    getRelayGroupDetail: visitor && application(visitor).relay_type ? application(visitor) : null,
    getShopInfoDetail: { qrcode_url: qrCode(new URL(baseUrl).origin) },
  }))
  shop.on(applyAsLeader, ({ relay_num }, { shopper }) => {
    const own = application(shopper)
    if (recruitment.live_type === 1 || recruitment.live_end_time <= now()) refuse('活动已结束')
    // A refused applicant passes this test and can try again.
    if (own.relay_type === RelayApplyState.waiting || isLeader(shopper)) refuse('请勿重复申请')
    // Digits only, so the later conversion can't yield NaN. A size of 19 is refused, 20 is
    // approved.
    if (!/^\d+$/.test(relay_num)) refuse('社区人数必须是数字')
    own.relay_type = RelayApplyState.waiting
    // Changes the record captured above, with no further request from the shopper.
    shop.scheduler.at(now() + REVIEW_TIME, () => {
      own.relay_type = Number(relay_num) >= SMALLEST_COMMUNITY ? RelayApplyState.approved : RelayApplyState.mayApplyAgain
    })
    return withMessage('申请已提交')
  })
  return { recruitment, isLeader }
}
