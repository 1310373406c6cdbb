/*
 * Serves a shopper's favourites and browsing history, which are both maps from goods to the time
 * of saving. Listing, clearing and removing therefore share the same helpers and differ in the map
 * they are given. At set-up it also creates an account and fills both of its maps, so that long
 * lists can be shown.
 */
import { clearFavourites, clearHistory, favouriteCategories, favouriteList, historyList, removeFavourites, removeHistory } from '@/catalogue/saved/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { DAY, dayOf, HOUR, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { path } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { addAccount, avatar } from '#demo/seeds/people'

/** Each goods with the time at which it was saved. */
type Saved = Map<Goods, number>

/**
 * A map keeps the order of insertion and sort is stable, so reversing first puts the later
 * insertion ahead when two times are equal.
 */
const newestFirst = (saved: Saved) => [...saved].reverse().sort(([, a], [, b]) => b - a)

function dayLabel(time: number) {
  const date = dayOf(time)
  // The keys are today's and yesterday's dates at the moment of the call; other dates are
  // rewritten with Chinese year, month and day signs.
  return { [dayOf()]: '今天', [dayOf(now() - DAY)]: '昨天' }[date] ?? date.replace(/(\d+)-(\d+)-(\d+)/, '$1年$2月$3日')
}

function clear(saved: Saved) {
  saved.clear()
  return withMessage('已清空')
}

/** The favourites and the browsing history. Returns a shopper who has many of both. */
export function serveSaved(shop: Shop) {
  const { on, goods: catalogue, favourites, history } = shop
  // The row gets an id of its own: goods 12 become row 500012. Removal goes by the goods' id, not
  // by this one.
  const row = (goods: Goods) => ({ ...catalogue.row(goods), id: 500_000 + goods.id })

  function remove(saved: Saved, ids: Id[]) {
    if (!ids.length) refuse('请选择要删除的商品')
    // Deleting from a map while walking its keys is allowed in JavaScript. Ids that match nothing
    // are passed over.
    for (const goods of saved.keys()) {
      if (ids.some(id => sameId(id, goods.id))) saved.delete(goods)
    }
    return withMessage('删除成功')
  }

  on(favouriteCategories, () => catalogue.categories.map(({ id, name, image }) => ({ category_id: id, category_name: name, category_image_url: image })))
  on(favouriteList, ({ category_id, start_time, end_time, ...paging }, { shopper }) => {
    // A category id of 0 or none lets all goods through. Otherwise it is compared with the top of
    // the goods' category path, so a lower-level id finds nothing.
    const found = newestFirst(favourites(shopper))
      .filter(([goods]) => !Number(category_id) || sameId(path(goods.category)[0].id, category_id))
      .filter(([, time]) => time >= (start_time || 0) && time <= (end_time || Infinity))
    // The number of collectors is derived from sales: 89 sold gives 1 + 9 = 10. `total` counts the
    // matches before paging.
    return { list: paginate(found, paging, 'limit').map(([goods]) => ({ ...row(goods), collection_num: 1 + Math.floor(goods.sold / 9) })), total: found.length }
  })
  on(clearFavourites, (_, { shopper }) => clear(favourites(shopper)))
  on(removeFavourites, ({ goods_id }, { shopper }) => remove(favourites(shopper), goods_id))

  on(historyList, (paging, { shopper }) => {
    const days: Record<string, object[]> = {}
    // Paging comes before grouping, so a day's goods can be split over two pages. The days stay in
    // newest-first order because the object keeps its keys as inserted.
    for (const [goods, time] of paginate(newestFirst(history(shopper)), paging, 'limit')) (days[dayLabel(time)] ??= []).push(row(goods))
    return days
  })
  on(clearHistory, (_, { shopper }) => clear(history(shopper)))
  on(removeHistory, ({ goods_id }, { shopper }) => remove(history(shopper), goods_id))

  const collector = addAccount(shop, 'many favourites and a long browsing history', { username: '唐果', user_phone: '13511001100', avatar: avatar('rabbit-face', 330) })
  // Steps of 37 spread the picks over the catalogue: with 100 goods, n = 3 takes index 11.
  const pick = (n: number) => catalogue.all[n * 37 % catalogue.all.length]
  // Half of the favourites are from this week; the others go back more than a year.
  for (let i = 0; i < 56; i++) favourites(collector).set(pick(i), now() - (i < 28 ? i * 4 * HOUR : (i - 26) * 14 * DAY))
  // Two or three goods a day: i = 0 to 2 fall on today, 3 and 4 a day earlier. Subtracting i as
  // well keeps the times distinct within a day.
  for (let i = 0; i < 36; i++) history(collector).set(pick(100 + i), now() - Math.floor(i * 0.4) * DAY - i)
  return collector
}
