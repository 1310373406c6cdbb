import type { Shop } from '../core/shop'
import { createBargains } from './bargain'
import { createGroupBuys } from './group-buy'
import { createGroupRebates } from './group-rebate'
import { createPackagePrices } from './package-price'
import { createPreSales } from './pre-sale'
import { createTrials } from './trial'

/** The activities that keep their own records. Plain price cuts are added by the seeds. */
export const createPromotions = (shop: Shop) => ({
  groupBuys: createGroupBuys(shop),
  groupRebates: createGroupRebates(shop),
  preSales: createPreSales(shop),
  bargains: createBargains(shop),
  trials: createTrials(shop),
  packagePrices: createPackagePrices(shop),
})
