/*
 * Assembles the promotions: it creates the accounts and shares out the goods, then hands this one
 * cast to the setup of each promotion. Each setup registers its endpoints and most return the
 * records they seeded. The combined result is the feature's state, which the examples read by
 * name.
 */
import { defineFeature } from '#demo/core/features'
import { addAccount, addCrowd } from '#demo/seeds/people'
import { setUpBargains } from './bargains'
import { shareOutGoods } from './cast'
import { seedChains } from './chain-seeds'
import { setUpChains } from './chains'
import { setUpGroupBuys } from './group-buys'
import { setUpLeaders } from './leaders'
import { setUpPackages } from './packages'
import { setUpPreSales } from './pre-sales'
import { setUpRebates } from './rebates'
import { setUpRepublishing } from './republishing'

export default defineFeature((shop) => {
  const leader = addAccount(shop, 'a chain leader who also republishes goods', { username: '何团长', user_phone: '13516001601' })
  const regular = addAccount(shop, 'has bargains, rebate groups and pre-sales in every state', { username: '爱拼的阿杰', user_phone: '13516001602' })
  // The goods are divided once, and everyone works on that same division, so no goods land in two
  // promotions by accident.
  const cast = { leader, regular, crowd: addCrowd(shop, 19), goods: shareOutGoods(shop) }

  setUpPackages(shop, cast)
  const leaders = setUpLeaders(shop, cast)
  // Must precede `seedChains`, which needs the `add` returned here and the chain rules to be in
  // place for its orders.
  const chains = setUpChains(shop, leaders.isLeader)
  // Properties are evaluated from top to bottom, so this is also the order of seeding.
  const seeded = {
    groups: setUpGroupBuys(shop, cast),
    bargains: setUpBargains(shop, cast),
    rebateGroups: setUpRebates(shop, cast),
    preSale: setUpPreSales(shop, cast),
    chains: seedChains(shop, chains, cast),
    republishing: setUpRepublishing(shop, cast),
  }

  // Comes after the seeding because one link contains the id of the running chain.
  shop.decoration.addLinks(
    'campaigns',
    { title: '拼团返利', url: '/pages_microPage/groupRebate/groupRebate', icon: 'red-envelope', hue: 355 },
    { title: '新品预售', url: '/pages_microPage/goodsPreSale/goodsPreSale', icon: 'hourglass-not-done', hue: 265 },
    { title: '99元任选', url: '/pages_microPage/buyItNow/buyItNow', icon: 'shopping-cart', hue: 28 },
    { title: '团长招募', url: '/pages_cart/groupChainsPage/regimentalCommander', icon: 'megaphone', hue: 215 },
    { title: '邻里接龙', url: `/pages_cart/groupChainsPage/groupInfo?id=${seeded.chains.running.id}&isShare=1`, icon: 'houses', hue: 335 },
    { title: '一键开团', url: '/pages_microPage/ktt/activeList', icon: 'rocket', hue: 140 },
  )
  shop.decoration.addLinks(
    'tools',
    { title: '砍价记录', url: '/pages_cart/haggle_page/haggle_order', icon: 'axe', hue: 8 },
    { title: '拼团订单', url: '/pages_microPage/groupRebate/orderList', icon: 'shopping-bags', hue: 15 },
    { title: '预售订单', url: '/pages_microPage/goodsPreSale/orderList', icon: 'hourglass-not-done', hue: 265 },
  )
  return { ...cast, ...seeded, recruitment: leaders.recruitment }
})
