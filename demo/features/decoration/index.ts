import { buriedPoint } from '@/shell/shop-api'
import { batches, componentsList, componentsOne, goodsOfTab, issueRedEnvelopes, popUpAds, setPopUpAdsLog, singles } from '@/decoration/api'
import { same } from '@/common/utils/same'
import { paginate } from '#demo/core/paginate'
import { defineFeature } from '#demo/core/features'
import type { Tab } from './home-layout'
import { homeLayout, popupAdvert } from './home-layout'

/** Each item of a block's lists is known by the block and its place. */
const withIds = (content: object, block: number) => Object.fromEntries(Object.entries(content).map(([field, value]) => [
  field,
  Array.isArray(value) ? value.map((item, i) => ({ id: block * 100 + i, component_id: block, assembly_id: block, ...item })) : value,
]))

/** The home page as the merchant composed it. */
export default defineFeature(({ on, goods }) => {
  const page = homeLayout.map(({ component_name, component_data }, i) =>
    ({ id: 11 + i, component_name, template_view_id: 1, component_data: withIds(component_data, 11 + i) }))

  on(componentsList, () => page.map(({ component_data, ...row }) => row))
  for (const { endpoint, field } of batches) {
    on(endpoint, (params) => {
      const items = params[field].flatMap(({ component_id }) => page.filter(({ id }) => same(id, component_id)))
        .map(({ id, component_name, component_data }) => ({ component_id: id, component_name, component_data }))
      return endpoint === componentsOne ? { componentsData: items } : items
    })
  }

  for (const { endpoint, under = [] } of Object.values(singles)) {
    on(endpoint, ({ component_id }) => {
      const content: unknown = page.find(({ id }) => same(id, component_id))?.component_data
      return content && under.reduceRight((inner, key) => ({ [key]: inner }), content)
    })
  }

  const tabs = page.flatMap(({ component_data }) => component_data.GoodsOptionComponentList as (Tab & { id: number })[] ?? [])
  on(goodsOfTab, ({ goods_option_id, ...paging }) => {
    const tab = tabs.find(({ id }) => same(id, goods_option_id))
    return { list: paginate(tab?.goods(goods.all) ?? [], paging, 'limit').map(one => ({ ...goods.row(one), hot_sales: one.sold })) }
  })

  on(popUpAds, () => popupAdvert)
  on(setPopUpAdsLog, () => null)
  on(issueRedEnvelopes, () => null)
  on(buriedPoint, () => null)
})
