/*
 * Searches the goods by words and filters, and serves the lists to filter by, the brand zones, the
 * source of a "similar goods" page and the search words. The goods search, the zones and the count
 * of similar goods all go through findGoods, so they treat criteria alike. A search by a known
 * visitor also records its words, which the history then lists.
 */
import type { Sort } from '@/catalogue/api'
import { searchGoods } from '@/catalogue/api'
import { brandList, categoryTree, originList, tradeTypes, zoneGoods } from '@/catalogue/results/api'
import { clearSearchHistory, hotWords, searchHistory } from '@/catalogue/search/api'
import { similarSource } from '@/catalogue/similar/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { brands, chinesePart } from '#demo/assortment/brands'
import type { Brand, Category, Goods } from '#demo/core/goods'
import { path, SORTS, TRADES } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Demo } from '#demo/index'
import { tile } from '#demo/media/tiles'

const HOT_WORDS = ['精华', '婴儿奶粉', '香水', '红葡萄酒', '维嘉', '巧克力', '鱼油', '耳机', '日本 面膜', '拉杆箱']

interface Criteria { keywords?: string, category_ids?: Id, trade_type_id?: Id, brand_id?: Id, origin_id?: Id, sort?: Sort }

/**
 * A filter that is missing or 0 lets everything pass.
 */
const passes = (filter: Id | undefined, id: Id) => !Number(filter) || sameId(filter, id)

/** Each word has to occur in the goods' name, brand, country or categories. */
function matches(goods: Goods, keywords: string) {
  // The category path includes the parents, so the name of a top-level category finds everything
  // below it. 法国 香水 needs both words, but one may come from the country and the other from the
  // category.
  const text = [goods, goods.brand, goods.origin, ...path(goods.category)].map(({ name }) => name).join(' ').toLowerCase()
  return keywords.toLowerCase().split(/\s+/).every(word => text.includes(word))
}

function findGoods({ goods: catalogue }: Shop, { keywords = '', category_ids, trade_type_id, brand_id, origin_id, sort }: Criteria) {
  const found = (Number(category_ids) ? catalogue.of(category_ids) : catalogue.all)
    .filter(goods => passes(trade_type_id, TRADES.indexOf(goods.trade) + 1) && passes(brand_id, goods.brand.id) && passes(origin_id, goods.origin.id))
    .filter(goods => matches(goods, keywords))
  // The filters have already made a new array, so sorting it in place leaves the catalogue's order
  // alone.
  return sort ? found.sort(sort === 'sale_num' ? SORTS.sold : SORTS.newest) : found
}

/** Shows the brand's own goods: a picture's name is the file name in its address. */
function zoneBanner({ name, origin }: Brand, goods: Goods[]) {
  // Finds the hue by name, so a brand in the catalogue must also be in the assortment under
  // exactly the same name; otherwise this throws.
  const [, , hue] = Object.values(brands).find(brand => brand[0] === name)!
  // A first picture ending in serum.svg yields "serum". The set drops repeats, so the banner shows
  // up to three different things. Pictures with other endings would throw here.
  const things = [...new Set(goods.map(({ pictures }) => pictures[0].match(/([\w-]+)\.svg/)![1]))].slice(0, 3)
  return tile({ size: [750, 320], hue, title: `${chinesePart(name)}品牌馆`, line: `${origin.name}原装 官方授权`, things, label: name.replace(chinesePart(name), '').trim() })
}

/** The goods search with its filters, brand zones, similar goods and search words. */
export function serveSearch(shop: Demo) {
  const { on, goods: catalogue, activities, promotions } = shop
  /** Each shopper's words, the oldest first. */
  const searches = perShopper(() => new Set<string>())

  on(searchGoods, (params, { visitor }) => {
    const word = params.keywords?.trim()
    if (visitor && word) {
      // Adding a word that a set already holds doesn't move it. Deleting it first puts it at the
      // end: after a, b and a again the order is b, a, and the history shows a first.
      searches(visitor).delete(word)
      searches(visitor).add(word)
    }
    // With the flag set, goods in a promotion or a bargain event are left out, before both the
    // paging and the count.
    const found = findGoods(shop, params).filter(goods => !params.is_filter_promotional_goods || !(activities.promotionOf(goods) ?? promotions.bargains.eventOf(goods)))
    return { list: paginate(found, params, 'limit').map(catalogue.row), count: found.length }
  })

  on(zoneGoods, (params) => {
    const brand = catalogue.brands.find(({ id }) => sameId(id, params.id)) ?? refuse('品牌专区不存在或已下线')
    // The brand comes after the spread, so it wins over a brand in the request.
    const list = paginate(findGoods(shop, { ...params, brand_id: brand.id }), params, 'limit').map(catalogue.row)
    // The banner is drawn from all of the brand's goods, so it doesn't change with the filters or
    // the page.
    return { zone: { zone_img: zoneBanner(brand, findGoods(shop, { brand_id: brand.id })) }, list: { list } }
  })

  on(similarSource, ({ goods_id }) => {
    const goods = catalogue.get(goods_id)
    // Goods have to sit below another category, because the parent's id is used without a check.
    const second = goods.category.parent!
    // The merchant has entered keywords for the best sellers only.
    const keywords = goods.sold > 10_000 ? goods.category.name : ''
    // Counts with the criterion that is sent along: the keywords if there are any, otherwise the
    // parent category. Goods with exactly 10,000 sold still go by category.
    return { ...catalogue.row(goods), keywords, category_id: second.id, total: findGoods(shop, keywords ? { keywords } : { category_ids: second.id }).length }
  })

  interface Node { id: number, name: string, children: Node[] }
  // Calls itself for the children, down to categories that have none.
  const node = ({ id, name, children }: Category): Node => ({ id, name, children: children.map(node) })
  on(categoryTree, () => catalogue.categories.map(node))
  // Ids start at 1, since 0 means "no filter". findGoods computes the same number from the
  // position in TRADES, so both must change together.
  on(tradeTypes, () => ({ list: TRADES.map((name, i) => ({ id: i + 1, name })) }))
  on(brandList, paging => ({ list: paginate(catalogue.brands, paging, 'limit').map(({ id, name }) => ({ id, brand_name: name })), count: catalogue.brands.length }))
  on(originList, paging => paginate(catalogue.origins, paging, 'limit'))

  const asRows = (words: string[]) => words.map(keywords => ({ keywords }))
  on(hotWords, paging => asRows(paginate(HOT_WORDS, paging, 'size')))
  // Copied before reversing, as the set keeps the oldest word first. A visitor who isn't known
  // gets an empty list.
  on(searchHistory, (paging, { visitor }) => asRows(paginate(visitor ? [...searches(visitor)].reverse() : [], paging, 'size')))
  on(clearSearchHistory, (_, { shopper }) => searches(shopper).clear())

  // Added in this order, so the last word heads the list.
  for (const word of ['蜂蜜', '太阳镜', '纸尿裤', '咖啡', '清酒', '丝巾', '护手霜', '机械表', '胶原蛋白', '法国 香水', '双肩包', '口红', '面霜']) searches(shop.people.lin).add(word)
  return searches
}
