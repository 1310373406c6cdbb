/*
 * Builds the records behind floors, banners, the gift cube and icon areas, and answers requests
 * for them by id. The records are built once, while the shop is being set up, and the handlers
 * search those same records through `byId`, which refuses an id it can't find. Goods rows are made
 * inside the handlers instead, so they are worked out anew for each request. The records are also
 * returned, so that whoever builds the blocks can point to them by id.
 */
import { bannerInfo, cubeActivity } from '@/showcases/banner/api'
import { floorInfo } from '@/showcases/floor/api'
import { iconArea } from '@/showcases/icon-area/api'
import { iconEntryGoods } from '@/showcases/lists/api'
import { chinesePart } from '#demo/assortment/brands'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import type { Hero } from '#demo/media/campaigns'
import { heading, hero } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'
import type { Sources } from './sources'
import { byId, idsOf, pathOf } from './sources'

/** The pages behind floors, banners and icons. A block links to one by giving its item the record's `id`. */
export function serveLandings(shop: Demo, sources: Sources) {
  // The spread puts `banners` and `cube` beside the floors and areas, which is why the feature can
  // read `landings.cube.id`. `addSelection` is passed on, so code that holds only the landings can
  // still register goods for a picture.
  return { floors: serveFloors(shop, sources), iconAreas: serveIconAreas(shop, sources), ...serveBanners(shop, sources), addSelection: sources.addSelection }
}

/**
 * `group` supplies the goods of a floor and must name an existing group. `category` is optional:
 * the gourmet floor has none, so its main list falls back to the group.
 */
const FLOORS: (Hero & { group: string, category?: string })[] = [
  { title: '美妆护肤馆', kicker: 'BEAUTY HALL', line: '大牌精华 · 保税仓直发', group: '焕肤好物', category: '美妆护肤', color: '#fbdce4', textColor: '#8c2145', hue: 340, backdrop: 'arches', things: ['serum', 'cream', 'perfume', 'lipColor', 'tube'], label: 'VÉGA' },
  { title: '环球美食馆', kicker: 'WORLD GOURMET', line: '产地直采 · 尝遍世界', group: '环球寻味', color: '#ffe9c7', textColor: '#7a3c0c', hue: 24, backdrop: 'rays', things: ['wine', 'jar', 'bar', 'cheese-wedge', 'grapes'], label: 'MONTCLAR' },
  { title: '母婴健康馆', kicker: 'FAMILY CARE', line: '源头可溯 · 全家安心', group: '全家健康', category: '母婴用品', color: '#d6edf9', textColor: '#17507a', hue: 200, backdrop: 'arches', things: ['tin', 'feeder', 'pills', 'teddy-bear', 'duck'], label: 'BELLEVIE' },
]

function serveFloors({ on, goods: catalogue }: Demo, { group, category }: Sources) {
  const nextId = idSequence(8000)
  // The group and category names are taken off here, so that `art` holds just what the drawing
  // functions need.
  const floors = FLOORS.map(({ group: groupName, category: categoryName, ...art }) => {
    const { title, line, hue, things, label, color, textColor } = art
    const { id: groupId, goods } = group(groupName)
    // With a category the floor sends `goods_type` 2 and a path of ids joined by underscores;
    // without one it sends 1 and the id of the group. `floor_goods_data` holds the group's id in
    // both cases.
    const setting = {
      title,
      background_color: color,
      words_color: textColor,
      detail_image_path: hero(art),
      goods_switch: 1,
      recommend_switch: 1,
      recommend_type: 1,
      recommend_title: '人气推荐',
      floor_goods_data: groupId,
      floor_type: 2,
      floor_title: '全馆精选',
      floor_image: heading('全馆精选', 'ALL GOODS', textColor),
      ...categoryName ? { goods_type: 2, goods_data: pathOf(category(categoryName), '_') } : { goods_type: 1, goods_data: groupId },
    }
    // The page's own banner row shows the last six goods of the group, or all of them if the group
    // is smaller. The picture has room for the first three things of the artwork.
    return { id: nextId(), title, goods, setting, featured: goods.slice(-6), image: tile({ size: [702, 200], hue, title, line, label, things: things.slice(0, 3) }) }
  })
  on(floorInfo, ({ floor_image_id }) => {
    const { setting, featured } = byId(floors, floor_image_id, '楼层不存在或已下线')
    return { floorSetting: setting, floorBanner: featured.map(catalogue.promotedRow) }
  })
  return floors
}

function serveBanners({ on, seeds }: Demo, { group, category }: Sources) {
  const nextId = idSequence(8100)
  // The wine banner points to a category, with the path padded by zeros. For a category with id 12
  // that gives `12_0_0`, and `ofPath` in sources.ts reads 12 from it, since it takes the last part
  // that isn't zero.
  const banners = [
    { art: { hue: 340, tag: '保税直供 72 小时达', title: '美妆焕新季', line: '大牌精华、口红低至 6 折', things: ['perfume', 'cherry-blossom', 'lipstick', 'sparkles'], label: 'VÉGA' }, goods_type: 1, goods_data: group('焕肤好物').id },
    { art: { hue: 32, tag: '环球酒庄直采', title: '微醺周末', line: '红酒、起泡酒、威士忌', things: ['sparkling', 'wine-glass', 'cheese-wedge', 'grapes'], label: 'MONTCLAR' }, goods_type: 2, goods_data: `${category('酒水饮料').id}_0_0` },
    { art: { hue: 150, tag: '出发吧，去看世界', title: '旅行好装备', line: '拉杆箱、耳机上新', things: ['luggage', 'airplane', 'sunglasses', 'camera'] }, goods_type: 1, goods_data: group('出行装备').id },
  ].map(({ art, ...source }, i) => {
    const image = banner(art)
    const record = {
      ...source,
      image_title: art.title,
      image_path: image,
      // The last one has no picture of its own for the page.
      publicity_map: i < 2 ? tile({ size: [702, 360], hue: art.hue, title: art.title, line: art.line, things: art.things.slice(0, 2), label: art.label, vivid: true }) : '',
      publicity_map_icon: heading('精选好物', 'OUR PICKS', `hsl(${art.hue} 60% 30%)`),
    }
    return { id: nextId(), title: art.title, hue: art.hue, image, record }
  })
  on(bannerInfo, ({ banner_image_id }) => ({ componentBannerImage: byId(banners, banner_image_id, '轮播图不存在或已下线').record }))

  // `toSpliced` works on a copy, so the cheese is not added to the group itself. Goods a, b, c
  // become a, b, cheese, c, and the ids are joined by commas, the form that `ofIds` splits again.
  const cube = {
    id: nextId(),
    goods_img: tile({ size: [702, 360], hue: 275, title: '心意礼遇', line: '送给重要的人', things: ['wrapped-gift', 'flacon'], label: 'AURELLE', vivid: true }),
    goods_icon: heading('送礼清单', 'GIFT LIST', 'hsl(275 50% 34%)'),
    goods_type: 1,
    // The cheese is sold out.
    goods_type_id: idsOf(group('送礼专区').goods.toSpliced(2, 0, seeds.goods.cheese)),
  }
  // The single record is wrapped in a list so that a wrong id gets the same kind of refusal as on
  // the other pages.
  on(cubeActivity, params => byId([cube], params.id, '活动不存在或已结束'))
  return { banners, cube }
}

function serveIconAreas({ on, goods: catalogue }: Demo, { group, category }: Sources) {
  const nextId = idSequence(8200)
  // In each slide the first two texts are the title and the line; whatever follows names the
  // things to draw. `stars` must name a group and `category` a category.
  const areas = [
    { title: '大牌美妆', icon: 'lipstick', hue: 335, color: '#3a1526', stars: '焕肤好物', category: '美妆护肤', slides: [['鎏金臻宠', '贵妇面霜 礼盒上新', 'cream', 'serum'], ['一抹倾心', '热门色号 现货直发', 'lipColor', 'palette']] },
    { title: '环球酒窖', icon: 'wine-glass', hue: 12, color: '', stars: '环球寻味', category: '酒水饮料', slides: [['名庄佳酿', '原瓶进口 恒温直送', 'wine', 'wine-glass'], ['岁月陈酿', '单一麦芽 珍藏年份', 'whisky', 'tumbler-glass']] },
  ].map((area) => {
    const goods = catalogue.of(category(area.category).id)
    // The set keeps the first appearance of each brand object, so the brands follow the order of
    // the goods. A category with fewer than five brands shows those it has.
    const brands = [...new Set(goods.map(({ brand }) => brand))].slice(0, 5)
    // Each slide shifts the hue by 20 to tell the pictures apart: the slides of the area with hue
    // 335 get 335 and 355.
    const record = {
      title: area.title,
      bg_color: area.color,
      carousel: { carousel_switch: 1, list: area.slides.map(([title, line, ...things], i) => ({ image_path: tile({ size: [702, 340], hue: area.hue + i * 20, title, line, things, label: 'LANQIAO' }) })) },
      brand: { brand_switch: 1, list: brands.map(brand => ({ brand_id: brand.id, icon: brand.logo, name: chinesePart(brand.name) })) },
      star: { star_switch: 1, star_type: 1, star_type_id: group(area.stars).id },
      goods_cate: { assembly_type: 2, assembly_sign_id: pathOf(category(area.category), '_') },
    }
    return { id: nextId(), title: area.title, icon: area.icon, hue: area.hue, goods, record }
  })
  // Both endpoints below go through this look-up, so the page and its goods list refuse an unknown
  // area with the same text.
  const find = (params: { id?: number | string }) => byId(areas, params.id, '专区不存在或已下线')
  on(iconArea, params => find(params).record)
  // The page is cut out before the rows are made, so rows are built just for the goods that are
  // sent. The last argument of `paginate` names the request field that holds the page size, which
  // differs between endpoints.
  on(iconEntryGoods, params => paginate(find(params).goods, params, 'size').map(catalogue.row))
  return areas
}
