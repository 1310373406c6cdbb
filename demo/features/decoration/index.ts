import { buriedPoint } from '@/shell/shop-api'
import { batches, componentsList, componentsOne, goodsOfTab, issueRedEnvelopes, popUpAds, setPopUpAdsLog, singles } from '@/decoration/api'
import { blockOfItem, contentOf, HOME_PAGE } from '#demo/core/decoration'
import { defineFeature } from '#demo/core/features'
import { paginate } from '#demo/core/paginate'
import type { Tab } from './home-layout'
import { composeHome, popupAdvert } from './home-layout'
import { composeUserCentre } from './user-centre'

/** Serves the home page and the micro pages from the blocks that the features have added to `shop.decoration`. */
export default defineFeature((shop) => {
  const { on, goods, decoration } = shop

  on(componentsList, ({ template_view_id }) => decoration.blocksOf(template_view_id ?? HOME_PAGE)
    .map(({ id, component_name, template_view_id }) => ({ id, component_name, template_view_id })))

  for (const { endpoint, field } of batches) {
    on(endpoint, (params, { visitor }) => {
      const items = params[field]
        .flatMap(({ component_id }) => decoration.findBlock(component_id) ?? [])
        .map(block => ({ component_id: block.id, component_name: block.component_name, component_data: contentOf(block, visitor) }))
      return endpoint === componentsOne ? { componentsData: items } : items
    })
  }

  for (const { endpoint, under = [] } of Object.values(singles)) {
    on(endpoint, ({ component_id }, { visitor }) => {
      const block = decoration.findBlock(component_id)
      return block && under.reduceRight((inner, key) => ({ [key]: inner }), contentOf(block, visitor))
    })
  }

  on(goodsOfTab, ({ goods_option_id, ...paging }) => {
    const block = decoration.findBlock(blockOfItem(goods_option_id))
    const tabs = (block && contentOf(block).GoodsOptionComponentList) as (Tab & { id: number })[] | undefined
    const tab = tabs?.find(({ id }) => id === Number(goods_option_id))
    return { list: paginate(tab?.goods(goods.all) ?? [], paging, 'limit').map(one => ({ ...goods.row(one), hot_sales: one.sold })) }
  })

  on(popUpAds, () => popupAdvert)
  on(setPopUpAdsLog, () => null)
  on(issueRedEnvelopes, () => null)
  on(buriedPoint, () => null)

  return { ...composeHome(shop), userCentre: composeUserCentre(shop) }
})
