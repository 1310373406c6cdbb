/*
 * Turns the query that opened the home page into a navigation to the page the link is meant for.
 * `land` drops sharer values that are not numbers, reads the scene, stores the sharer and then
 * takes the first entry of `rules` that matches. That rule builds the target's query from a
 * `Link`, whose `pair` holds the sharer under one set of names whatever the link called it. The
 * table's order therefore decides when a link fits several rules.
 */
import type { Page } from '@/kit/page'
import type { PagePath, Query, QueryInput } from '@/kit/route'
import type { SceneKind } from '@/shell/scene'
import { readScene, readSharer } from '@/shell/scene'
import { keepSharer } from '@/shell/sharer'
import { store } from '@/shell/store'

/** The query and the sharer of the link that opened the home page. */
interface Link { query: Query, scene: Query, pair: { u_id?: string, s_id?: string } }

/**
 * Each rule needs a `key` or a `scene`. With neither, it would match every link that has no
 * readable scene, because both sides of the comparison would be undefined.
 */
interface LandingRule {
  /** The query key or scene kind that selects this rule. */
  key?: string
  scene?: SceneKind
  to: PagePath
  /**
   * Values may be undefined: a goods link without `u_id` opens an address without that parameter.
   */
  with: (link: Link) => QueryInput
  /** The home page defers loading until the shopper returns to it. */
  waits?: true
}

/**
 * For links that name the sharer `inviter_id` and `sid`. The key that selected the rule is not
 * forwarded: `fromGroupIndex=1&inviter_id=34&sid=12` passes on the last two.
 */
const invited = ({ query: { inviter_id, sid } }: Link) => ({ inviter_id, sid })

/** Share links and QR codes all open the home page. The first matching rule forwards to the target. */
const rules: LandingRule[] = [
  { key: 'goods_id', to: '/pages_user/goods_detail/goods_detail', with: ({ query: { goods_id, u_id, s_id } }) => ({ goods_id, u_id, s_id }), waits: true },
  { key: 't', to: '/pages_user/inviting/inviting', with: ({ query: { u, s, t } }) => ({ u, s, t }) },
  { key: 'fromGroupIndex', to: '/pages_cart/groupIndex/groupIndex', with: invited, waits: true },
  { key: 'fromHotGroupList', to: '/pages_cart/groupList/hotGroupList', with: invited, waits: true },
  { key: 'fromGroupList', to: '/pages_cart/groupList/groupList', with: invited, waits: true },
  { key: 'fromVideo', to: '/pages_cart/video/video', with: ({ query: { inviter_id, id, sid } }) => ({ inviter_id, id, sid }), waits: true },
  { key: 'fromWelfareMonth', to: '/pages_cart/welfare_month/welfare_month', with: link => ({ ...invited(link), component_id: link.query.component_id }), waits: true },
  { key: 'gift_card_id', to: '/pages_user/openGift/openGift', with: ({ query: { gift_card_id } }) => ({ gift_card_id }), waits: true },
  { key: 'collage_id', to: '/pages_user/pages_collage/collage_detail', with: ({ query: { collage_id, code, s, u } }) => ({ collage_id, code, s, u }), waits: true },
  { scene: 'goods', to: '/pages_user/goods_detail/goods_detail', with: ({ scene, pair }) => ({ goods_id: scene.g, ...pair }), waits: true },
  { key: 'toOrderShare', to: '/pages_user/order_share/order_share', with: ({ query, pair }) => ({ order_no: query.order_no, ...pair }) },
  { key: 'haggle_activity_id', to: '/pages_cart/haggle_page/haggle_info', with: ({ query, pair }) => ({ haggle_activity_id: query.haggle_activity_id, ...pair }) },
  { key: 'relay_id', to: '/pages_cart/groupChainsPage/groupInfo', with: ({ query, pair }) => ({ id: query.relay_id, ...pair, isShare: 1 }) },
  { scene: 'relay', to: '/pages_cart/groupChainsPage/groupInfo', with: ({ scene, pair }) => ({ id: scene.relay_id, ...pair, isShare: 1 }) },
  { scene: 'puzzle', to: '/pages_microPage/crazyPuzzles/crazyPuzzles', with: ({ pair }) => ({ isPuzzies: 1, ...pair, isShare: 1 }) },
  { scene: 'link', to: '/pages_microPage/linkMarketing/generalizationPage', with: ({ scene, pair }) => ({ u: pair.u_id, s: pair.s_id, in: scene.in }) },
  { scene: 'invite', to: '/pages_user/inviting/inviting', with: ({ scene, pair }) => ({ u: pair.u_id, s: pair.s_id, t: scene.t }) },
  { key: 'isfrommicro', to: '/pages_microPage/microPage/microPage', with: ({ query, pair }) => ({ id: query.id, ...pair }) },
  { key: 'toShareCoupon', to: '/pages_cart/shareCoupon/shareCoupon', with: ({ query, pair }) => ({ order_no: query.order_no, ...pair }) },
  { key: 'isCouponGift', to: '/pages_microPage/couponGift/couponGift', with: ({ pair }) => pair },
  { key: 'carve_up_coupon', to: '/pages_microPage/carveUpCoupon/carveUpCoupon', with: ({ query, pair }) => ({ ...pair, carve_up_coupon: query.carve_up_coupon }) },
  { key: 'in', to: '/pages_microPage/linkMarketing/generalizationPage', with: ({ query }) => ({ u: query.u, s: query.s, in: query.in }) },
]

/**
 * `land` checks just these names for digits. A rule that forwards a sharer under another name
 * needs that name here, or unchecked text would reach the target.
 */
const sharerKeys = ['u', 's', 'u_id', 's_id', 'inviter_id', 'sid']
/**
 * Returns the text itself, so leading zeros survive. Empty, missing, signed or decimal input gives
 * undefined, while `'0'` passes, being a non-empty string.
 */
const number = (text: string | undefined) => /^\d+$/.test(text ?? '') ? text : undefined

/** Stores the sharer and opens the link's target. Returns the matching rule, or nothing if the target is the home page. */
export function land(page: Page, launch: Query): LandingRule | undefined {
  // Links are untrusted: a non-numeric sharer is ignored, but the target still opens.
  const query = Object.fromEntries(Object.entries(launch).filter(([key, text]) => !sharerKeys.includes(key) || number(text)))
  const scene = readScene(launch.scene)
  // The scene has already been tried here, so the fallback gets the plain parameters alone.
  const sharer = scene ?? readSharer({ ...query, scene: undefined })
  // The filter above does not look inside a scene, so its sharer is checked here:
  // `g=88&s=12&u=nobody` leaves `s_id` 12 and no `u_id`.
  const pair = { u_id: number(sharer.pid), s_id: number(sharer.sid) }

  // Runs before a rule is looked up, so a link that stays on the home page can still name a
  // sharer.
  keepSharer(scene ?? { pid: query.inviter_id, sid: query.sid }, { stored: true })

  // `in` tests for presence, so a key with an empty value selects its rule too. The scene kind is
  // compared only for rules without a key.
  const rule = rules.find(({ key, scene: kind }) => key ? key in query : scene?.kind === kind)
  if (rule) {
    store.showTabbar = true
    // A rule chosen by key can run without a scene; the empty record lets it read scene values as
    // undefined instead of throwing.
    page.navigateTo(rule.to, rule.with({ query, scene: scene?.values ?? {}, pair }))
  }
  return rule
}
