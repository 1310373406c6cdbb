/*
 * Serves the beauty-gifts showcase: a page of banners, gift windows, price levels and brands, and
 * a paged list of goods for each level. The beauty goods are picked once at setup, while stock,
 * promotions and prices are looked at on each request for a level. The settings object is shared
 * with the caller, so a change to it shows in the next reply.
 */
import { giftShowcase, levelGoods } from '@/benefits/gift-card/api'
import type { Goods } from '#demo/core/goods'
import { cheapest, inStock, path } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Demo } from '#demo/index'
import { heading, hero } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'

const [WINE, GOLD] = ['#7d1633', '#ffe3b3']

/**
 * `below` is an exclusive limit in cents and must rise down the list, because goods go to the
 * first level that fits: a price of exactly 20000 belongs to the second. The last limit is
 * infinite, so no price is left over.
 */
const LEVELS = [
  { title: '轻享心意', latin: 'LITTLE TREATS', line: '200 元以内的小确幸', hue: 350, things: ['lipstick', 'cherry-blossom', 'ribbon'], below: 20_000 },
  { title: '精致之选', latin: 'SIGNATURE', line: '200 至 500 元，恰到好处', hue: 22, things: ['serum', 'tulip', 'sparkles'], below: 50_000 },
  { title: '奢宠臻礼', latin: 'PRESTIGE', line: '献给最重要的人', hue: 318, things: ['perfume', 'gem-stone', 'rose'], below: Infinity },
]

/** The beauty-gifts showcase. The merchant's settings are returned, for examples and tests to change. */
export function serveShowcase({ on, goods: catalogue, activities, seeds }: Demo) {
  const settings = { isOn: true, ordersType: 1, windowSetting: 2 }

  // Compares the topmost category, so goods in subcategories are included.
  const beauty = catalogue.all.filter(({ category }) => ['美妆护肤', '香水香氛'].includes(path(category)[0].name))
  // A gift card costs the list price, so goods in a promotion are left out.
  const goodsOf = (level: number) => beauty.filter(goods => inStock(goods) && !activities.promotionOf(goods) && LEVELS.findIndex(({ below }) => cheapest(goods).price < below) === level)
  // The caption is the second word of the goods' name, so a name here needs a space in it.
  const windowPicture = (goods: Goods, title: string, hue: number, things: string[]) =>
    ({ goods_id: goods.id, spec_sku: goods.variants[0].key, image: tile({ size: [330, 400], hue, title, line: goods.name.split(' ')[1], things }) })

  on(giftShowcase, () => {
    if (!settings.isOn) refuse('活动未开启')
    const { roseParfum, cream, nightCream, candle } = seeds.goods
    const list = [
      windowPicture(roseParfum, '送恋人', 340, ['perfume', 'rose']),
      windowPicture(nightCream, '送妈妈', 28, ['cream', 'tulip']),
      windowPicture(cream, '送闺蜜', 205, ['cream', 'ribbon']),
      windowPicture(candle, '送自己', 45, ['scentedCandle', 'sparkles']),
    ]
    // With window setting 2 the window info is an object with a background and the list, otherwise
    // the bare list. Brands are listed once each, up to seven, and the seventh goes out without an
    // id.
    return {
      status: 1,
      orders_type: settings.ordersType,
      title: '美妆礼品',
      background_color: WINE,
      advertise_image: hero({ color: WINE, textColor: GOLD, hue: 340, kicker: 'THE ART OF GIFTING', title: '美妆礼遇季', line: '不必知道地址，心意即刻送达', things: ['wrapped-gift', 'perfume', 'serum', 'lipstick', 'bouquet'], backdrop: 'arches', label: 'VÉGA' }),
      window_icon: heading('礼物橱窗', 'GIFT WINDOW', GOLD),
      window_setting: settings.windowSetting,
      window_info: settings.windowSetting === 2 ? { bg_image: tile({ size: [702, 880], hue: 342, vivid: true }), list } : list,
      level_list: LEVELS.map(({ title, latin, line, hue, things }, i) => ({
        id: i + 1,
        title,
        icon: heading(title, latin, GOLD),
        advertise_image: tile({ size: [702, 200], hue, title, line, things, label: 'VÉGA' }),
        goods_window_image: tile({ size: [240, 240], hue }),
      })),
      brand_list: [...new Set(beauty.map(goods => goods.brand))].slice(0, 7).map(({ id, name, logo }, i) => ({ brand_id: i < 6 ? id : null, name: name.split(' ').at(-1), icon: logo })),
      big_icon: heading('甄选品牌', 'BRANDS', GOLD),
      big_icon_color: '#96284a',
      tail_epilogue: '每一份礼物，都是一句没说出口的在乎',
    }
  })
  // Level ids start at 1 and indexes at 0: id 2 gives goods from 20000 up to, but not including,
  // 50000 cents. An id that is no number matches no level and gives an empty list. Paging comes
  // first, so rows are built for the requested page alone.
  on(levelGoods, params => ({ data: paginate(goodsOf(Number(params.id) - 1), params, 'limit').map(catalogue.row) }))

  return settings
}
