/*
 * Describes ready-made scenes of the games pages. An entry names a route and the text that the
 * page is expected to show, and may add a query, a shopper, stored values, or a `shop` function
 * that prepares the state. Ids are read from the games feature through functions of the shop, so
 * changed seeds don't break them. The helpers at the top build groups of entries that share a
 * route.
 */
import { CollectStatus } from '@/games/collect-gift/api'
import type { Demo } from '#demo/index'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'
import games from './index'

/**
 * Taken from what the games feature's setup returns, so the helpers below follow its contests
 * without a separate type.
 */
type Contests = ReturnType<typeof games.setup>['contests']

/**
 * Picks the shopper who already has entries, attempts and applications. The helpers use the name
 * as a shorthand property; the entries for a shopper who starts afresh pass 'lin' instead.
 */
const as = (shop: Demo) => shop.use(games).regular
/**
 * The `!` holds only for contests that the regular shopper has entered, such as `past[0]`, where
 * this shopper is the first player. `announced` has no players at all.
 */
const ownEntry = (shop: Demo, { players }: Contests['voting']) => players.find(player => player.shopper === as(shop))!

/**
 * `pick` runs inside `query`, so it sees the contests of the shop in use and not a value fixed
 * when the module loads.
 */
const contest = (pick: (contests: Contests) => Contests['voting'], shows: string): Example =>
  ({ route: '/pages_microPage/voteActive/voteInfo', query: shop => ({ id: pick(shop.use(games).contests).id }), as, shows })

const quizResult = (answers: boolean[], shows: string): Example => ({
  route: '/pages_microPage/crazyPuzzles/endPage',
  // Starts an attempt with its answers already given. `query` below reads the id of
  // `attempts(...)[0]`, so this step has to come first and the newest attempt has to stand at the
  // front.
  shop: shop => void shop.use(games).quiz.start(as(shop), answers),
  query: shop => ({ title: '环球知识王', test_id: shop.use(games).quiz.attempts(as(shop))[0].id }),
  as,
  shows,
})

const CARVE_UP = '/pages_microPage/carveUpCoupon/carveUpCoupon'
/**
 * These two teams are already seeded by `carveUp`, so no `shop` step is needed to create them.
 */
const friendsTeam = (team: 'gathering' | 'full', shows: string): Example => ({ route: CARVE_UP, query: shop => ({ carve_up_coupon: shop.use(games).carveUp[team].id }), as, shows })
/**
 * The regular shopper comes first and is therefore the opener; the others are taken from the
 * shop's people. A size of 2 leaves two places free, while 4 fills the team, because there are
 * four shares.
 */
const ownTeam = (size: number, shows: string): Example => ({
  route: CARVE_UP,
  // `add` creates the team directly. Unlike joining through the endpoint it schedules no friends,
  // so the team of two stays at two while the scene is shown.
  shop: shop => void shop.use(games).carveUp.add([as(shop), ...Object.values(shop.people)].slice(0, size)),
  as,
  shows,
})

/**
 * The index depends on the order of the seeded applications: 0 is waiting, 1 passed and 4 refused.
 * Seeds that are added or moved need new indexes in the entries below.
 */
const reviewStatus = (index: number, shows: string): Example =>
  ({ route: '/pages_microPage/goodReviewGift/reviewStatus', query: shop => ({ id: shop.use(games).reviewGift.applications(as(shop))[index].id }), as, shows })

/**
 * Overwrites the status on the shopper's application itself. `undefined` is a case of its own: it
 * leads to the steps for taking part rather than to a result.
 */
const collect = (is_pass: number | undefined, shows: string): Example =>
  ({ route: '/pages_distribution/collectGift/collectGift', shop: (shop) => { shop.use(games).collectGift.application(as(shop)).is_pass = is_pass }, as, shows })

/**
 * Needs at least one seeded prize for this shopper, since the id of the first is read without a
 * check.
 */
const linsPrize = (shop: Demo) => ({ id: shop.prizes.of(shop.people.lin)[0].id })

/**
 * `query` and `storage` can be plain objects or functions of the shop; a function is needed where
 * an id comes from the seeds. `vote-rules` and `quiz-question` open a page in the middle of a
 * visit, so they supply the stored values it would find there. `trial-per-goods` changes the
 * shared settings of the trial before the page opens, which is why its text differs from that of
 * `trial`.
 */
export default defineExamples({
  'eggs': { route: '/pages_cart/goldenEggs/golden_eggs', as: 'lin', shows: '金蛋砸不停' },
  'scratch': { route: '/pages_cart/scratchPage/scratchPage', as: 'lin', shows: '天天刮好礼' },
  'flip': { route: '/pages_microPage/flipCard/flipCard', as: 'lin', shows: '活动时间' },
  'blind-box': { route: '/pages_microPage/blindBox/blindBox', as: 'lin', shows: '开启盲盒的机会' },
  'blind-box-result': { route: '/pages_microPage/blindBox/openBoxPage', query: shop => ({ title: '环球惊喜盲盒', ...linsPrize(shop) }), as: 'lin', shows: '恭喜获得奖品' },
  'blind-box-form': { route: '/pages_microPage/blindBox/getBlindBox', query: linsPrize, as: 'lin', shows: '收货人姓名' },

  'trial': { route: '/pages_microPage/postageTrial/postageTrial', as: 'lin', shows: '次领取机会' },
  'trial-per-goods': { route: '/pages_microPage/postageTrial/postageTrial', shop: shop => void Object.assign(shop.use(games).trial, { perGoods: true, times: 1 }), as: 'lin', shows: '限领1次' },
  'watermark': { route: '/pages_microPage/goodsWatermark/goodsWatermark', shows: '去下单' },
  'wholesale': { route: '/pages_microPage/goodsWholesale/goodsWholesale', shows: '2件起批' },
  'invite': { route: '/pages_user/inviting/inviting', as, shows: '邀好友得好礼' },

  'votes': { route: '/pages_microPage/voteActive/voteActive', shows: '去投票' },
  'vote-announced': contest(({ announced }) => announced, '距离报名开始还有'),
  'vote-enrolling': contest(({ enrolling }) => enrolling, '距离报名结束还有'),
  'vote-waiting': contest(({ waiting }) => waiting, '距离投票开始还有'),
  'vote-voting': contest(({ voting }) => voting, '距离投票结束还有'),
  'vote-ended': contest(({ past }) => past[0], '我的投票'),
  'player': { route: '/pages_microPage/voteActive/playerInfo', query: shop => ({ id: shop.use(games).contests.voting.players[0].id }), as: 'lin', shows: '我要投票' },
  'enrol': { route: '/pages_microPage/voteActive/enrollForm', query: shop => ({ id: shop.use(games).contests.enrolling.id }), as: 'lin', shows: '基本信息' },
  'ranking': { route: '/pages_microPage/voteActive/rankingList', query: shop => ({ id: shop.use(games).contests.voting.id, event_name: shop.use(games).contests.voting.name }), shows: '编号' },
  'my-votes': { route: '/pages_microPage/voteActive/myVote', query: shop => ({ id: ownEntry(shop, shop.use(games).contests.past[0]).id }), as, shows: '陈一诺' },
  'vote-rules': { route: '/pages_microPage/voteActive/content', storage: { voteContent: '&lt;p&gt;每人每天有3票，同一位选手每天限投1票。&lt;/p&gt;' }, shows: '每人每天有3票' },

  'quiz': { route: '/pages_microPage/crazyPuzzles/crazyPuzzles', as: 'lin', shows: '长按/扫码参与活动' },
  'quiz-question': { route: '/pages_microPage/crazyPuzzles/answer', query: shop => ({ title: '环球知识王', id: shop.use(games).quiz.id }), as: 'lin', storage: shop => ({ quizAttempt: { event: shop.use(games).quiz.id } }), shows: '下一题' },
  'quiz-won': quizResult([true, true, true, false], '学富五车'),
  'quiz-lost': quizResult([true, false, false, false], '未获得奖励'),

  'carve-up': { route: CARVE_UP, as: 'lin', shows: '点击领取开始瓜分' },
  'carve-up-waiting': ownTeam(2, '邀请好友来瓜分'),
  'carve-up-complete': ownTeam(4, '好友已集齐'),
  'carve-up-invited': friendsTeam('gathering', '邀请你瓜分'),
  'carve-up-missed': friendsTeam('full', '的团已完结'),

  'review-gift': { route: '/pages_microPage/goodReviewGift/goodReviewGift', as: 'lin', shows: '立即参与' },
  'review-form': { route: '/pages_microPage/goodReviewGift/newReview', as: 'lin', shows: '提交审核' },
  'review-list': { route: '/pages_microPage/goodReviewGift/reviewList', as, shows: '已通过' },
  'review-waiting': reviewStatus(0, '提交审核中'),
  'review-passed': reviewStatus(1, '奖励已发放至你的账户'),
  'review-refused': reviewStatus(4, '审核已拒绝'),
  'collect': collect(undefined, '参与步骤'),
  'collect-waiting': collect(CollectStatus.waiting, '提交审核中'),
  'collect-passed': collect(CollectStatus.passed, '无使用门槛'),
})
