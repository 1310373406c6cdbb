import type { Shop } from '../core/shop'
import { createBargains } from './bargain'
import { createGroupBuys } from './group-buy'
import { createGroupRebates } from './group-rebate'
import { createPackagePrices } from './package-price'
import { createPreSales } from './pre-sale'
import { createTrials } from './trial'

/** The ways to buy that keep records of their own. Plain price cuts are added where the merchant sets them up. */
export const createPromotions = (shop: Shop) => ({
  groupBuys: createGroupBuys(shop),
  groupRebates: createGroupRebates(shop),
  preSales: createPreSales(shop),
  bargains: createBargains(shop),
  trials: createTrials(shop),
  packagePrices: createPackagePrices(shop),
})
