/*
 * Describes the states in which the catalogue's pages can be opened: category layouts, search and
 * results, similar goods, favourites and history. An example names a route and a text to expect,
 * and may add a shopper, a query, stored settings or a change to the shop. Ids depend on the
 * seeded shop, so queries that need one are functions of it.
 */
import { contentOf } from '#demo/core/decoration'
import decoration from '#demo/features/decoration'
import type { Demo } from '#demo/index'
import type { Example } from '#demo/scenario'
import { defineExamples } from '#demo/scenario'
import catalogue from '.'

/** The category tab in one of the merchant's layouts, with the search bar that the home page has stored. */
const categories = (layout_category: number, layout_type: number, shows: string, change?: (shop: Demo) => void): Example => ({
  route: '/pages/classify/classify',
  // Sets the layout on the object that the category endpoints read, then makes the further change
  // if there is one.
  shop(shop) {
    shop.use(catalogue).categoryTab.layout = { layout_category, layout_type }
    change?.(shop)
  },
  // Built from the decoration's own search bar, so that the stored copy matches what the shop
  // would send.
  storage(shop) {
    const { searchBar } = shop.use(decoration)
    return { searchData: { component_id: searchBar.id, component_name: searchBar.component_name, component_data: contentOf(searchBar, { baseUrl: '' }) } }
  },
  shows,
})

/** A merchant who files every second-level category under the first entry too. */
function fillFirstCategory({ goods: { categories } }: Demo) {
  // flatMap finishes before the assignment, so the first category's own children are in the new
  // list too. The other categories keep theirs, which means that second-level ones now occur under
  // two parents.
  categories[0].children = categories.flatMap(({ children }) => children)
}

/**
 * A function, since the account comes into being while the catalogue feature sets itself up and
 * can't be named beforehand.
 */
const collector = (shop: Demo) => shop.use(catalogue).collector

const FAVOURITES = '/pages_user/collect/collect'
const HISTORY = '/pages_user/history/history'
const SIMILAR = '/pages_user/similarGoods/similarGoods'
const RESULTS = '/pages_cart/DomeStictrade/DomeStictrade'

/**
 * The first six differ in the pair of layout numbers. Cells also get a fuller first category, so
 * that entries from other categories appear under it.
 */
export default defineExamples({
  'sections': categories(3, 1, '气垫粉底'),
  'section-names': categories(3, 2, '气垫粉底'),
  'cells': categories(2, 1, '奶粉辅食', fillFirstCategory),
  'cell-names': categories(2, 2, '身体护理'),
  'goods-rows': categories(1, 1, '热销指数'),
  'goods-cards': categories(1, 2, '立即购买'),

  'search': { route: '/pages_cart/search/search', as: 'lin', shows: '胶原蛋白' },
  'search-signed-out': { route: '/pages_cart/search/search', shows: '暂无记录' },
  'results': { route: RESULTS, query: { keywords: '法国' }, shows: '热销指数' },
  'results-of-category': { route: RESULTS, query: ({ goods: { categories: [top] } }) => ({ catId: top.id, name: top.name }), shows: '热销指数' },
  'no-results': { route: RESULTS, query: { keywords: '滑雪板' }, shows: '暂无商品' },
  'brand-zone': { route: '/pages_cart/brandInfoList/brandInfoList', query: ({ goods: { brands: [brand] } }) => ({ id: brand.id, title: brand.name, logo: brand.logo }), shows: '热销指数' },
  'similar': { route: SIMILAR, query: shop => ({ id: shop.seeds.goods.essence.id }), shows: '热销指数' },
  'similar-list': { route: SIMILAR, query: shop => ({ id: shop.seeds.goods.cream.id }), storage: { similarTemplate: false }, shows: '欧蕊 黑松露紧致晚霜' },

  'favourites': { route: FAVOURITES, as: collector, shows: '人收藏' },
  'favourites-grid': { route: FAVOURITES, as: collector, storage: { collectTemplate: 'grid' }, shows: '查看更多' },
  'favourites-by-category': { route: FAVOURITES, as: collector, storage: { collectTemplate: 'cate' }, shows: '数码家电' },
  'no-favourites': { route: FAVOURITES, as: 'xin', shows: '暂无商品' },
  'history': { route: HISTORY, as: collector, shows: '看相似' },
  'no-history': { route: HISTORY, as: 'xin', shows: '您的历史记录是空的~' },
})
