/*
 * Sets up all the games on one shop and links their pages from the shop's decoration. It first
 * creates the accounts, then passes them to each game, and last builds the links, some of which
 * need ids that the games return. The collected handles are the feature's result.
 */
import { defineFeature } from '#demo/core/features'
import { addAccount, addCrowd } from '#demo/seeds/people'
import { blindBoxes } from './blind-box'
import { carveUp } from './carve-up'
import { collectGift, reviewGift } from './gifts'
import { goodsLists } from './goods-lists'
import { invitations } from './invitations'
import { prizeGames } from './prize-games'
import { quiz } from './quiz'
import { votes } from './votes'

export default defineFeature((shop) => {
  const regular = addAccount(shop, 'a keen player: prizes, invited friends, contest entries, review gifts', { username: '游小乐', user_phone: '13517001700' })
  const crowd = addCrowd(shop, 22)
  // `regular` stands three times at the head of the winners because `createGame` picks a seeded
  // prize by position modulo 3. This account so starts with one points, one coupon and one cash
  // prize in each game. With the 12 from the crowd that makes 15 seeded wins per game.
  const games = {
    regular,
    ...prizeGames(shop, [regular, regular, regular, ...crowd.slice(0, 12)]),
    blindBox: blindBoxes(shop, shop.seeds.goodsFor.games),
    trial: goodsLists(shop),
    invitations: invitations(shop, regular, crowd.slice(0, 13)),
    contests: votes(shop, regular, crowd),
    quiz: quiz(shop),
    carveUp: carveUp(shop, crowd),
    reviewGift: reviewGift(shop, regular),
    collectGift: collectGift(shop),
  }

  // Contest links carry an id from the seeded contests, so they follow the seeds if the ids
  // change.
  const contest = (id: number) => `/pages_microPage/voteActive/voteInfo?id=${id}`
  // Must run after the games are set up: the addresses read the gathering, the contests and a
  // prize id. The prize link takes element 0 of one account's prizes, so that list must not be
  // empty here, and `serves` limits the link to the same account.
  shop.decoration.addLinks(
    'campaigns',
    { title: '砸金蛋', url: '/pages_cart/goldenEggs/golden_eggs', icon: 'hatching-chick', hue: 45 },
    { title: '刮刮乐', url: '/pages_cart/scratchPage/scratchPage', icon: 'admission-tickets', hue: 15 },
    { title: '翻翻乐', url: '/pages_microPage/flipCard/flipCard', icon: 'joker', hue: 265 },
    { title: '惊喜盲盒', url: '/pages_microPage/blindBox/blindBox', icon: 'wrapped-gift', hue: 245 },
    { title: '盲盒领奖', url: `/pages_microPage/blindBox/getBlindBox?id=${shop.prizes.of(shop.people.lin)[0].id}`, icon: 'delivery-truck', hue: 220, serves: visitor => visitor === shop.people.lin },
    { title: '答题有奖', url: '/pages_microPage/crazyPuzzles/crazyPuzzles', icon: 'light-bulb', hue: 210 },
    { title: '瓜分红包', url: '/pages_microPage/carveUpCoupon/carveUpCoupon', icon: 'red-envelope', hue: 2 },
    { title: '好友的团', url: `/pages_microPage/carveUpCoupon/carveUpCoupon?carve_up_coupon=${games.carveUp.gathering.id}`, icon: 'handshake', hue: 30 },
    { title: '人气投票', url: '/pages_microPage/voteActive/voteActive', icon: 'trophy', hue: 40 },
    { title: '大赛报名', url: contest(games.contests.enrolling.id), icon: 'memo', hue: 350 },
    { title: '大赛预告', url: contest(games.contests.announced.id), icon: 'megaphone', hue: 200 },
    { title: '付邮试用', url: '/pages_microPage/postageTrial/postageTrial', icon: 'lotion-bottle', hue: 160 },
    { title: '周年特惠', url: '/pages_microPage/goodsWatermark/goodsWatermark', icon: 'birthday-cake', hue: 340 },
    { title: '批发专区', url: '/pages_microPage/goodsWholesale/goodsWholesale', icon: 'articulated-lorry', hue: 28 },
  )
  shop.decoration.addLinks(
    'tools',
    { title: '邀请有礼', url: '/pages_user/inviting/inviting', icon: 'love-letter', hue: 348 },
    { title: '好评有礼', url: '/pages_microPage/goodReviewGift/goodReviewGift', icon: 'thumbs-up', hue: 40 },
    { title: '收藏有礼', url: '/pages_distribution/collectGift/collectGift', icon: 'glowing-star', hue: 28 },
  )
  // The games' live objects are handed out, so changing an `isOpen` flag on one takes effect at
  // its next request.
  return games
})
