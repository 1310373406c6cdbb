import { defineFeature } from '#demo/core/features'
import { serveNewBrands, serveOwnBrand } from './brands'
import { serveHalfPrice, servePriceCuts, serveSpecial } from './discounts'
import { serveFlashSale } from './flash-sale'
import { serveLandings } from './landings'
import { serveOverseas } from './overseas'
import { serveSources } from './sources'
import { serveSubsidy } from './subsidy'

/** The lists that blocks open, and the themed areas. */
export default defineFeature((shop) => {
  const sources = serveSources(shop)
  const landings = serveLandings(shop, sources)

  // Each goods goes to one promotion. The special prices are for single specifications.
  const special = shop.seeds.goodsFor.showcases.filter(goods => goods.variants.length > 1).slice(0, 6)
  const rest = shop.seeds.goodsFor.showcases.filter(goods => !special.includes(goods))
  const take = (count: number) => rest.splice(0, count)

  return {
    landings,
    flashSale: serveFlashSale(shop, sources, take(26)),
    subsidy: serveSubsidy(shop, sources, take(10)),
    priceCut: servePriceCuts(shop, sources, take(12)),
    halfPrice: serveHalfPrice(shop, take(10)),
    special: serveSpecial(shop, special),
    overseas: serveOverseas(shop, sources),
    brandVideos: serveNewBrands(shop, sources),
    brandCoupons: serveOwnBrand(shop, sources),
  }
})
