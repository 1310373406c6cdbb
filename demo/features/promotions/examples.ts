/*
 * Describes example pages of the promotions: a route, who visits it, the query or stored data the
 * page needs, and a text it shows. The ids aren't known until a shop has been seeded, so most
 * entries hold functions that look them up in the state returned by the feature's setup. Small
 * builders cover pages that are shown in several states, and the plain entries spell out the rest.
 * The expected texts follow from the seeds, so changing seeded sizes, counts or goods can make an
 * entry untrue.
 */
import { KttEventGoods, KttGroup } from '@/promotions/republish/api'
import { parse } from '@/shell/schema'
import type { Demo } from '#demo/index'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'
import promotions from './index'
import { groupRow } from './republishing'

/**
 * Derived from the setup's return value, so the names given to the builders below are checked
 * against what was really seeded, and renaming a state there fails to compile here.
 */
type State = ReturnType<typeof promotions.setup>
/**
 * These are functions because the accounts exist only once a shop has been built. `chain` also
 * compares against this very function.
 */
const leader = (shop: Demo) => shop.use(promotions).leader
const regular = (shop: Demo) => shop.use(promotions).regular

/**
 * The numbers in `shows` come from the group seeds: `crowded` has 7 of 10 members, so 3 are
 * missing, and `lastSeat` has 1 of 2, so one more is needed. Leaving out `as` names no particular
 * visitor for the page.
 */
const team = (name: keyof State['groups'], shows: string, as?: Example['as']): Example =>
  ({ route: '/pages_user/pages_collage/collage_detail', as, query: shop => ({ collage_id: shop.use(promotions).groups[name].id, code: 1 }), shows })

/**
 * Shows a bargain to `regular` unless another visitor is given.
 */
const ownBargain = (name: keyof State['bargains'], shows: string, as: Example['as'] = regular): Example => ({
  route: '/pages_cart/haggle_page/haggle_info',
  as,
  // The page is addressed by the goods and the event here, so `haggle_id` carries the id of the
  // event and not that of the bargain.
  query(shop) {
    const { event } = shop.use(promotions).bargains[name]
    return { goods_id: event.goods.id, haggle_id: event.id }
  },
  shows,
})
/**
 * A shared link names the bargain itself, through `haggle_activity_id`. It is the same bargain for
 * each visitor, so the entries differ only in who opens it: `lin`, or the first member of the
 * crowd.
 */
const sharedBargain = (shows: string, as?: Example['as']): Example =>
  ({ route: '/pages_cart/haggle_page/haggle_info', as, query: shop => ({ haggle_activity_id: shop.use(promotions).bargains.lastCut.id }), shows })

/**
 * Opened as a shared link for each visitor, including `regular`, so `as` decides which side of the
 * group the page presents.
 */
const rebateGroup = (name: keyof State['rebateGroups'], shows: string, as: Example['as']): Example =>
  ({ route: '/pages_microPage/groupRebate/groupRebateInfo', as, query: shop => ({ group_id: shop.use(promotions).rebateGroups[name].id, isShare: 1 }), shows })

/**
 * The leader opens the page as its owner, everyone else through a shared link. The test compares
 * function identity, so a leader's entry must pass the `leader` constant itself; an equal function
 * written inline would be treated as a guest. The counts in `shows` are buyers: twelve people
 * ordered from the running chain, and two from the latest ended one.
 */
const chain = (name: keyof State['chains'], shows: string, as: Example['as']): Example =>
  ({ route: '/pages_cart/groupChainsPage/groupInfo', as, query: shop => ({ id: shop.use(promotions).chains[name].id, isShare: as === leader ? undefined : 1 }), shows })

/**
 * `as` takes either a fixed name such as `lin` or a function of the shop. `storage` prepares what
 * a page reads from local storage instead of its query, such as the goods picked for a new chain.
 * The text for groups of ten follows from the lucky seeds: of 10 members, 10 * 2 / 5 = 4 win.
 */
export default defineExamples({
  'group-home': { route: '/pages_cart/groupIndex/groupIndex', shows: '电动牙刷' },
  'group-goods': { route: '/pages_cart/groupList/hotGroupList', shows: '电动牙刷' },
  'envelope-groups': { route: '/pages_cart/groupList/groupList', query: { all: true }, shows: '黑巧克力' },
  'envelope-groups-of-ten': { route: '/pages_cart/groupList/groupList', query: { group_num: 10 }, shows: '10人拼团，4人拼中' },
  'group-guide': { route: '/pages_cart/groupGuide/groupGuide', shows: '拼团分为两种类型' },
  'sample-team': { route: '/pages_cart/groupInfo/groupInfo', query: { collage_id: 1, code: 1 }, shows: '参团成功' },
  'team': team('crowded', '还差 3 人', 'lin'),
  'team-member': team('lastSeat', '再邀 1 人', shop => shop.use(promotions).groups.lastSeat.members[0].shopper),
  'team-for-new-users': team('newUsersOnly', '你是老用户', 'lin'),
  'team-complete': team('complete', '本团已完结'),
  'team-expired': team('expired', '00:00:00'),

  'bargain-goods': { route: '/pages_cart/haggle_page/haggle_page', shows: '双肩包' },
  'bargain-start': { route: '/pages_cart/haggle_page/haggle_info', as: 'lin', query: ({ seeds: { goods }, promotions }) => ({ goods_id: goods.bargain.id, haggle_id: promotions.bargains.eventOf(goods.bargain)!.id }), shows: '您正在发起砍价' },
  'bargain-running': ownBargain('anyPrice', '已有3人帮砍'),
  'bargain-succeeded': ownBargain('succeeded', '砍价完成'),
  'bargain-failed': ownBargain('failed', '砍价失败'),
  'bargain-event-ended': ownBargain('eventEnded', '活动已结束'),
  'bargain-shared': sharedBargain('帮忙砍一刀', 'lin'),
  'bargain-helped': sharedBargain('帮砍记录', shop => shop.use(promotions).crowd[0]),
  'bargain-records': { route: '/pages_cart/haggle_page/haggle_order', as: regular, shows: '继续砍价' },

  'rebate-goods': { route: '/pages_microPage/groupRebate/groupRebate', shows: '咖啡豆' },
  'rebate-group': rebateGroup('ofThree', '邀请好友拼单', regular),
  'rebate-group-shared': rebateGroup('lastSeat', '点击参加好友的团', 'lin'),
  'rebate-group-complete': rebateGroup('complete', '本团已完结', regular),
  'rebate-orders': { route: '/pages_microPage/groupRebate/orderList', as: regular, shows: '再邀2人拼单' },

  'pre-sale-goods': { route: '/pages_microPage/goodsPreSale/goodsPreSale', shows: '游戏机' },
  'pre-sale-orders': { route: '/pages_microPage/goodsPreSale/orderList', as: regular, shows: '支付尾款' },
  'package': { route: '/pages_microPage/buyItNow/buyItNow', as: 'lin', shows: '黄油曲奇' },

  'leader-recruitment': { route: '/pages_cart/groupChainsPage/regimentalCommander', as: 'lin', shows: '申请加入' },
  'leader-refused': { route: '/pages_cart/groupChainsPage/regimentalCommander', as: regular, shows: '再次申请' },
  'leader-rules': { route: '/pages_cart/groupChainsPage/regimentalContent', storage: shop => ({ regimentalContent: shop.use(promotions).recruitment.live_content }), shows: '团长权益' },
  'leader-form': { route: '/pages_cart/groupChainsPage/regimentalForm', as: 'lin', query: { id: 1 }, shows: '提交申请' },
  'chains': { route: '/pages_cart/groupChainsPage/groupList', as: leader, shows: '滨江花园' },
  'new-chain': { route: '/pages_cart/groupChainsPage/createGroup', as: leader, storage: shop => ({ regimentalGoods: shop.use(promotions).goods.chains.slice(0, 2).map(goods => ({ goods_id: goods.id })) }), shows: '推广收入' },
  'chain-goods': { route: '/pages_cart/groupChainsPage/goodsList', as: leader, storage: shop => ({ nowRegimentalGoods: [{ goods_id: shop.seeds.goods.cream.id }] }), shows: '保湿面霜' },
  'chain': chain('running', '人已接龙', 'lin'),
  'chain-upcoming': chain('upcoming', '活动未开始', 'lin'),
  'chain-orders': chain('running', '12人参与', leader),
  'chain-ended': chain('ended', '2人参与', leader),

  'republish-goods': { route: '/pages_microPage/ktt/activeList', as: leader, shows: '樱花水光面膜' },
  'republish-binding': { route: '/pages_microPage/ktt/empower', as: 'lin', shows: '二维码有效期' },
  'republish-landing': { route: '/pages_microPage/ktt/Authorization', shows: '授权' },
  'republish-form': {
    route: '/pages_microPage/ktt/createGroup',
    as: leader,
    // The query only identifies the event.
    query: shop => ({ event_id: shop.use(promotions).republishing.event.id }),
    // The goods are taken from storage, so they are parsed with the API's schema first: the page
    // gets the parsed shape, not the one the server sends.
    storage: shop => ({ kttGoodsInfo: parse(KttEventGoods, shop.use(promotions).republishing.firstGoods) }),
    shows: '规格数量',
  },
  'republished-groups': { route: '/pages_microPage/ktt/openGroupList', as: leader, shows: '开团编号' },
  'republished-orders': {
    route: '/pages_microPage/ktt/joinGroupList',
    as: leader,
    // Must name the same group as the stored data below.
    query: shop => ({ ktt_group_id: shop.use(promotions).republishing.running.id }),
    // `groupRow` builds the row as the endpoint would send it, and parsing turns that into what
    // the page expects to find in storage.
    storage: shop => ({ joinGroupData: parse(KttGroup, groupRow(shop.use(promotions).republishing.running)) }),
    shows: '+ 6.00',
  },
})
