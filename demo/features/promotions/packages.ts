/*
 * Adds the packages' goods to an existing package event and serves the running event with its
 * goods.
 */
import { yuan } from '@/common/utils/money'
import { packageEvent, packageGoodsList } from '@/promotions/package/api'
import { paginate } from '#demo/core/paginate'
import type { Shop } from '#demo/core/shop'
import type { Cast } from './cast'

export function setUpPackages(shop: Shop, { goods }: Cast) {
  const { events, running } = shop.promotions.packagePrices
  // Relies on the shop having a first event already, and adds to its goods. Only the first variant
  // of each is offered.
  events[0].goods.push(...goods.packages.map(goods => ({ goods, variant: goods.variants[0] })))

  // The price goes out in yuan. Without a running event the answer is an empty list, and the goods
  // list is empty too.
  shop.on(packageEvent, () => {
    const event = running()
    return event ? { id: event.id, name: event.name, package_price: event.price / 100, num: event.num, start_time: event.from, end_time: event.until } : []
  })
  shop.on(packageGoodsList, paging => ({
    data: paginate(running()?.goods ?? [], paging, 'size').map(({ goods, variant }) =>
      ({ goods_id: goods.id, goods_name: goods.name, image_url: goods.pictures[0], goods_sku: goods.sku, spec_sku: variant.key, sale_price: [{ spec_price: yuan(variant.price) }] })),
  }))
}
