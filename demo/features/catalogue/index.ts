import { searchGoods } from '@/catalogue/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { defineFeature } from '#demo/core/features'
import { SORTS, TRADES } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'

const passes = (filter: Id | undefined, id: Id) => !Number(filter) || sameId(filter, id)

export default defineFeature(({ on, goods: catalogue, activities, promotions }) => {
  on(searchGoods, ({ keywords = '', category_ids, trade_type_id, brand_id, origin_id, sort, is_filter_promotional_goods, ...paging }) => {
    const found = (Number(category_ids) ? catalogue.of(category_ids) : catalogue.all)
      .filter(goods => goods.name.toLowerCase().includes(keywords.trim().toLowerCase()))
      .filter(goods => passes(trade_type_id, TRADES.indexOf(goods.trade) + 1) && passes(brand_id, goods.brand.id) && passes(origin_id, goods.origin.id))
      .filter(goods => !is_filter_promotional_goods || !(activities.promotionOf(goods) ?? promotions.bargains.eventOf(goods)))
    if (sort) found.sort(sort === 'sale_num' ? SORTS.sold : SORTS.newest)
    return { list: paginate(found, paging, 'limit').map(catalogue.row) }
  })
})
