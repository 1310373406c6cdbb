/*
 * Serves the page of goods from abroad: its columns, offers, brands, country lists and the halls
 * of its icon row. Nearly all of its lists start from `imported`, which is picked and sorted once
 * during setup, while rows and reductions are worked out on each request. The hall pages and the
 * hot sale page share `sectionsRecord`, which turns a list of names into recommended goods and
 * tabs. The halls are returned so that other code can link to them.
 */
import { yuan } from '@/common/utils/money'
import type { Sent } from '@/shell/schema'
import type { SectionsRecord } from '@/showcases/overseas/api'
import { overseasBrands, overseasColumnGoods, overseasColumns, overseasGoodsColumns, overseasHotSale, overseasIconPage, overseasIcons, overseasOfferGoods, overseasOffers, overseasRecommended, overseasTags, overseasTop } from '@/showcases/overseas/api'
import type { BrandKey } from '#demo/assortment/brands'
import { brands, chineseName, latinName } from '#demo/assortment/brands'
import type { Goods } from '#demo/core/goods'
import { cheapest, SORTS } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import type { Demo } from '#demo/index'
import { cutout, picture } from '#demo/media/pictures'
import { tile } from '#demo/media/tiles'
import type { Sources } from './sources'
import { byId, pathOf } from './sources'

/** Each hall of the icon row: its picture, its colour, and the categories or groups that are its sections. */
const HALLS: [name: string, icon: string, hue: number, sections: string[]][] = [
  ['美妆馆', 'lipstick', 340, ['面部护肤', '彩妆', '身体护理', '香水']],
  ['母婴馆', 'baby-bottle', 200, ['奶粉辅食', '喂养洗护', '全家健康']],
  ['美食馆', 'chocolate-bar', 30, ['环球寻味', '休闲零食', '粮油调味']],
  ['名酒馆', 'wine-glass', 355, ['葡萄酒', '洋酒', '咖啡茶饮']],
  ['轻奢馆', 'handbag', 270, ['腕表', '配饰', '箱包']],
  ['数码馆', 'headphone', 220, ['影音娱乐', '生活电器']],
]

/**
 * The position matters: the brand list leaves out the id of whichever entry comes last, so
 * appending a brand changes which one is searched for by name.
 */
const BRANDS: [brand: BrandKey, picture: string][] = [['véga', 'perfume'], ['hoshino', 'cream'], ['tasman', 'jar'], ['chronis', 'wristwatch'], ['montclar', 'wine'], ['seorin', 'serum']]

const TICKER = ['海外仓直发，全程物流可查', '下单后 7 至 12 个工作日送达', '税费已含在商品价格中']

export function serveOverseas({ on, goods: catalogue, seeds }: Demo, { group, category }: Sources) {
  // Goods for which `cheapest` finds no variant are dropped here, so `reduced` can read `.price`
  // without checking.
  const imported = catalogue.all.filter(goods => goods.origin.name !== '中国' && cheapest(goods)).toSorted(SORTS.sold)
  // This is a function rather than a list because prices depend on the promotions in force at the
  // time of the request. A goods counts as reduced when its listed price differs from the price of
  // its cheapest variant, so one with a variant at 12900 cents is left out while its row shows
  // `yuan(12900)`.
  const reduced = () => imported.filter(goods => catalogue.row(goods).goods_price !== yuan(cheapest(goods).price))
  const first = (goods: Goods[], count: number) => goods.slice(0, count).map(catalogue.row)
  const shown = { status: 1 }

  on(overseasColumns, () => ({ topColumn: shown, activityTags: shown, VajraDistrict: shown, GoodsRecommendColumn: shown, LimitedTimeSpecialOfferColumn: shown, GlobalBrands: shown, GoodsColumn: shown }))
  on(overseasTags, () => ({
    background: { type: 'color', color: '#d8eff3' },
    top_tag: { ...shown, list: [['海外直采', 'globe-showing-asia-australia'], ['正品保障', 'shield'], ['极速清关', 'airplane']].map(([name, icon]) => ({ name, icon: cutout(icon) })) },
  }))
  // The row leads with the seeded goods and fills up with ranks six to eight of the imported
  // goods. The first five ranks are skipped because the recommended list below shows them.
  on(overseasTop, () => ({ background: { type: 'default' }, rotation: { list: TICKER.map(text => ({ text })) }, recommend: { ...shown, list: first([seeds.goods.overseas, ...imported.slice(5)], 4) } }))
  on(overseasRecommended, () => ({ list: first(imported, 5) }))
  on(overseasOffers, () => ({ ...shown, list: first(reduced(), 4) }))
  // This is the full version of the four offers above, paged from the same `reduced` list, so both
  // agree on what is on offer and in which order.
  on(overseasOfferGoods, paging => ({ list: paginate(reduced(), paging, 'limit').map(catalogue.row) }))
  // A brand is matched by its full name, the first entry of its tuple. Each brand here except the
  // last must therefore exist in the catalogue, or the request fails on the missing id.
  on(overseasBrands, () => ({
    // The last one has no id, so it is searched for by name.
    list: BRANDS.map(([key, thing], i) => ({
      name: chineseName(key),
      icon: tile({ size: [230, 120], hue: brands[key][2], title: chineseName(key), line: brands[key][1], things: [thing], label: latinName(key) }),
      brand_id: i < BRANDS.length - 1 ? catalogue.brands.find(({ name }) => name === brands[key][0])!.id : null,
    })),
  }))

  // The ids run from 61 for the first country to 66 for the sixth, so reordering the countries
  // changes which id opens which list. The goods keep the sales order of `imported`.
  const columns = ['法国', '日本', '瑞士', '英国', '澳大利亚', '意大利'].map((origin, i) => ({ id: 61 + i, name: `${origin}直邮`, goods: imported.filter(goods => goods.origin.name === origin) }))
  on(overseasGoodsColumns, () => ({ cate_list: columns.map(({ id, name }) => ({ id, name })) }))
  on(overseasColumnGoods, ({ id, ...paging }) => ({
    // A goods with specifications is chosen on its own page.
    list: paginate(byId(columns, id, '栏目不存在').goods, paging, 'limit')
      .map(goods => ({ goods_id: goods.id, goods_name: goods.name, image_url: goods.pictures[0], ...!goods.specs.length && { goods_sku: goods.sku, spec_sku: '' } })),
  }))

  function sectionsRecord(names: string[]): Sent<typeof SectionsRecord> {
    // A name is tried as a group first and as a category second, so a group wins if both carry the
    // same name. `group` gives undefined for an unknown name despite its type, and this test
    // relies on that. A section for a group carries the group's id, one for a category its path
    // joined by commas. The section's own id is its position, starting at 0.
    const sections = names.map((name, id) => group(name)
      ? { id, name, cate_type: 1, cate_id: group(name).id }
      : { id, name, cate_type: 2, cate_path: pathOf(category(name), ',') })
    // The first name alone decides the recommendations: the gourmet hall starts with a group and
    // uses the goods of that group, while a hall that starts with a category uses the goods of the
    // category.
    const goods = group(names[0])?.goods ?? catalogue.of(category(names[0]).id)
    // `toSorted` leaves the order of the group or category untouched for the other lists that
    // share it.
    return { recommend: { ...shown, list: first(goods.toSorted(SORTS.sold), 4) }, cate_list: { ...shown, list: sections } }
  }

  // Hall ids run from 71 to 76 by position, clear of the country columns at 61 to 66.
  const halls = HALLS.map(([name, icon, hue, sections], i) => ({ id: 71 + i, name, icon: picture(icon, { hue, w: 200, h: 200, scale: 0.64 }), hue, sections }))
  on(overseasIcons, () => ({ list: halls.map(({ id, name, icon }) => ({ id, name, icon })) }))
  on(overseasIconPage, ({ id }) => {
    const { name, hue, sections } = byId(halls, id, '专区不存在或已下线')
    return { name, background: { type: 'color', color: `hsl(${hue} 70% 93%)` }, ...sectionsRecord(sections) }
  })
  on(overseasHotSale, () => ({
    icon: tile({ size: [750, 250], hue: 24, title: '全球热销榜', line: '大家都在买的海外好物', things: ['trophy', 'perfume', 'airplane'], label: 'VÉGA', vivid: true }),
    background: { type: 'color', color: '#ffeedd' },
    ...sectionsRecord(['本周精选', '美妆护肤', '营养保健', '出行装备']),
  }))
  return { halls }
}
