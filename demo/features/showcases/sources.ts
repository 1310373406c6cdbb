/*
 * Answers the endpoints that list goods, and gives the other showcase modules their look-ups by
 * name. A request names its goods by group, by category path, by a list of ids or by a registered
 * selection, and a small resolver for each form turns that into goods, which are then paged and
 * made into rows. Selections live in a map inside this shop: `addSelection` fills it, and `ofLink`
 * reads it when a picture, card or advert is opened.
 */
import { cubeGoods, graphGoods, imageTextGoods } from '@/decoration/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { categoryGoods, categoryPathGoods, componentGoods, groupGoods } from '@/showcases/api'
import { allGroupBuyGoods, categoryAdGoods, chosenGoods, floatingButtonGoods } from '@/showcases/lists/api'
import type { Category, Goods } from '#demo/core/goods'
import { path } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { memberPriceOf } from '#demo/records/member-price'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'

/**
 * `join` without an argument uses commas, which is what `ofIds` splits on.
 */
export const idsOf = (goods: Goods[]) => goods.map(({ id }) => id).join()
/**
 * `ofPath` takes the last id that isn't zero, so it finds the category again as long as its own id
 * closes the path.
 */
export const pathOf = (category: Category, separator: string) => path(category).map(({ id }) => id).join(separator)

/**
 * The type follows the returned object, so a look-up added there is available to the other modules
 * at once.
 */
export type Sources = ReturnType<typeof serveSources>

/** The endpoints that list the goods of a group, a category or a merchant's choice, and the look-ups behind them. */
export function serveSources(shop: Shop) {
  const { on, goods: catalogue, promotions } = shop
  const selections = new Map<string, Goods[]>()
  const nextSelectionId = idSequence(7000)
  // Each category comes before its children, down to the deepest level, so the flat list below
  // covers the whole tree.
  const withChildren = (category: Category): Category[] => [category, ...category.children.flatMap(withChildren)]
  const categories = catalogue.categories.flatMap(withChildren)

  const ofGroup = (id?: Id) => catalogue.groups.find(group => sameId(group.id, id))?.goods ?? refuse('商品分组不存在')
  // Unknown ids are dropped without a refusal, while order and repeats are kept: `12,999,15` gives
  // goods 12 and 15 if there is no 999. An array works too, because `String` joins it with commas.
  const ofIds = (ids: Id | Id[] = '') => String(ids).split(',').flatMap(id => catalogue.find(id) ?? [])
  // Zeros are padding for unused levels. `3_12_0` splits into 3, 12 and 0, and `findLast(Number)`
  // passes over the 0 and returns 12. A path with nothing but zeros is refused.
  const ofPath = (ids: Id) => catalogue.of(String(ids).split(/[_,]/).findLast(Number) ?? refuse('商品分类不存在'))
  // Type 1 reads the group, and every other type reads the selection registered under the record's
  // id. The refusal at the end belongs to the selection, since `ofGroup` has its own.
  const ofLink = (goods_type?: Id, group?: Id, record?: Id) => Number(goods_type) === 1 ? ofGroup(group) : selections.get(String(record)) ?? refuse('该内容已下线')

  // The member price depends on who is asking, so it is added per request. It is spread last and
  // wins over a field of the same name in the row.
  on(groupGoods, (params, { visitor }) => paginate(ofGroup(params.activity_group_id), params, 'limit').map(goods => ({ ...catalogue.row(goods), ...memberPriceOf(shop, goods, visitor) })))
  on(categoryPathGoods, (params, { visitor }) => paginate(ofPath(params.category_path), params, 'limit').map(goods => ({ ...catalogue.promotedRow(goods), ...memberPriceOf(shop, goods, visitor) })))
  on(componentGoods, ({ goods_type, goods_data, ...paging }) => paginate(Number(goods_type) === 1 ? ofGroup(goods_data) : ofIds(goods_data), paging, 'limit').map(catalogue.row))
  on(categoryGoods, ({ category_id, category_level, ...paging }) => {
    // Both the id and the depth must match: a top category has a path of length 1, so asking for
    // it with level 2 is refused.
    const category = categories.find(one => sameId(one.id, category_id) && path(one).length === Number(category_level)) ?? refuse('商品分类不存在')
    return paginate(catalogue.of(category.id), paging, 'limit').map(catalogue.row)
  })
  on(chosenGoods, params => paginate(ofIds(params.goods_ids), params, 'limit').map(catalogue.row))
  on(floatingButtonGoods, ({ type, value, ...paging }) => ({ list: paginate(type === 'goods_group' ? ofGroup(value) : ofIds(value), paging, 'size').map(catalogue.row) }))
  on(categoryAdGoods, params => paginate(ofLink(params.goods_type, params.activity_group_id, params.ad_id), params, 'size').map(catalogue.row))
  // All three kinds of record draw their ids from `addSelection`, so one handler can serve them.
  for (const endpoint of [cubeGoods, graphGoods, imageTextGoods]) {
    on(endpoint, params => paginate(ofLink(params.goods_type, params.activity_group_id, params.id), params, 'size').map(catalogue.row))
  }
  on(allGroupBuyGoods, paging => ({ goods: paginate(promotions.groupBuys.events, paging, 'limit').map(({ goods }) => catalogue.row(goods)) }))

  return {
    ofIds,
    // The `!` hides that an unknown name gives undefined. Most callers read the result straight
    // away and would fail during setup, but the overseas page tests it to tell groups from
    // categories.
    group: (name: string) => catalogue.groups.find(group => group.name === name)!,
    category: (name: string) => categories.find(category => category.name === name)!,
    /** Goods chosen for a picture, a card or a category advert. The result is the `id` of that record. */
    addSelection(goods: Goods[]) {
      // The id is stored as text because it comes back from a request as a number or a string, and
      // `ofLink` converts it the same way.
      const id = nextSelectionId()
      selections.set(String(id), goods)
      return id
    },
  }
}

/** The record with this id, or a refusal with the text. */
export const byId = <Row extends { id: Id }>(rows: Row[], id: Id | undefined, refusal: string) => rows.find(row => sameId(row.id, id)) ?? refuse(refusal)
