/*
 * Answers the requests that build decorated pages by finding blocks in `shop.decoration` and
 * producing their contents for each request. Page requests give names and lists of block ids;
 * batch requests then take several component ids at once, and single requests take one. The goods
 * of a tab are paged separately, from the same block contents. Setup ends by adding goods and
 * composing the pages, and returns the results with the objects that switch the advert and the
 * styles.
 */
import type { Endpoint, ParamsOf } from '@/shell/endpoint'
import { buriedPoint } from '@/shell/shop-api'
import { batchEndpoints, componentsList, componentsOne, goodsOfTab, issueRedEnvelopes, microPage, singleEndpoint } from '@/decoration/api'
import { batches, singles } from '@/decoration/content-requests'
import { blockOfItem, contentOf, HOME_PAGE } from '#demo/core/decoration'
import { defineFeature } from '#demo/core/features'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import { createArticles } from './articles'
import type { Tab } from './blocks/goods'
import { composeHome } from './home-layout'
import { composeMicroPages } from './micro-pages'
import { seedTrialSizes } from './new-user'
import { servePopupAdvert } from './popup-advert'
import { composeUserCentre } from './user-centre'

/** Serves the home page and the micro pages from the blocks that the features have added to `shop.decoration`. */
export default defineFeature((shop) => {
  const { on, goods, decoration } = shop

  // A strict comparison needs a number, so the id is converted first. Text that isn't a number
  // becomes NaN, equals no page id and ends in `refuse`.
  const findPage = (id: string) => decoration.microPages.find(page => page.id === Number(id)) ?? refuse('页面不存在或已下线')
  on(microPage, ({ id }) => ({ page_name: findPage(id).name }))
  // Without a `template_view_id` the home page is meant. Otherwise the page is looked up first, so
  // an unknown id is refused before any blocks are listed.
  on(componentsList, ({ template_view_id }) => decoration.blocksOf(template_view_id ? findPage(template_view_id).id : HOME_PAGE)
    .map(({ id, component_name, template_view_id }) => ({ id, component_name, template_view_id })))

  for (const { name, field } of batches) {
    const endpoint: Endpoint<unknown, ParamsOf<typeof componentsOne>> = batchEndpoints[name]
    on(endpoint, (params, request) => {
      // An id without a block becomes an empty array, which `flatMap` drops. The answer can
      // therefore be shorter than the request, and `component_id` tells the items apart.
      const items = params[field]
        .flatMap(({ component_id }) => decoration.findBlock(component_id) ?? [])
        .map(block => ({ component_id: block.id, component_name: block.component_name, component_data: contentOf(block, request) }))
      // Compared by object identity, so `batchEndpoints` has to hold the same `componentsOne`
      // object.
      return endpoint === componentsOne ? { componentsData: items } : items
    })
  }

  for (const { route, under = [] } of Object.values(singles)) {
    on(singleEndpoint(route), ({ component_id }, request) => {
      const block = decoration.findBlock(component_id)
      // The wrapping starts from the last key: an `under` of a, b gives { a: { b: content } }, and
      // an empty one leaves the content bare. An unknown block gives undefined.
      return block && under.reduceRight((inner, key) => ({ [key]: inner }), contentOf(block, request))
    })
  }

  on(goodsOfTab, ({ goods_option_id, ...paging }, request) => {
    const block = decoration.findBlock(blockOfItem(goods_option_id))
    const tabs = (block && contentOf(block, request).GoodsOptionComponentList) as (Tab & { id: number })[] | undefined
    const tab = tabs?.find(({ id }) => id === Number(goods_option_id))
    // The tab picks its goods from `goods.all` at each request, so goods added later can appear.
    // No block or no tab gives an empty list.
    return { list: paginate(tab?.goods(goods.all) ?? [], paging, 'limit').map(one => ({ ...goods.promotedRow(one), hot_sales: one.sold })) }
  })

  on(issueRedEnvelopes, () => null)
  on(buriedPoint, () => null)

  seedTrialSizes(shop)
  // The order matters: the micro pages place the articles, and the home page takes the finished
  // micro pages.
  const articles = createArticles(shop)
  const microPages = composeMicroPages(shop, articles)
  return { ...composeHome(shop, microPages), microPages, articles, advert: servePopupAdvert(shop), userCentre: composeUserCentre(shop) }
})
