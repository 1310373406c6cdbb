/*
 * Composes five further pages, each from a name and an array of blocks handed to
 * `decoration.addMicroPage`. Short tuples of texts, a hue and picture names go through the local
 * helpers, which turn them into linked pictures for the block builders. Links lead to goods
 * groups, to landings of the showcases feature, or to selections that are registered while the
 * array is being built. The pages are returned by name so that the caller can pass them on.
 */
import showcases from '#demo/features/showcases'
import type { Demo } from '#demo/index'
import { hero } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'
import type { Articles } from './articles'
import { groupNamed } from './blocks/block'
import { brandZones, categoryLinks, coupons, flashSale, floors, goodsTabs, tab } from './blocks/goods'
import { cubeLink, link } from './blocks/links'
import type { Linked } from './blocks/pictures'
import { carousel, graphic, iconGrid, imageCube, imageTexts, rubiksCube } from './blocks/pictures'
import { strips } from './blocks/strips'
import { divider, liveRooms, notices, promises, richText, spacer, title, videoBlock } from './blocks/texts'

/**
 * Whatever follows the hue is a picture name, so an art can have one thing or several. The second
 * place has to be filled even without a text: the small cells of the gourmet cube pass an empty
 * string there.
 */
type Art = [title: string, line: string, hue: number, ...things: string[]]

/** The merchant's further pages. Between them they use every kind and style of block that the home page doesn't. */
export function composeMicroPages(shop: Demo, articles: Articles) {
  const { decoration, seeds: { goods } } = shop
  // The landings supply the banners for the slides, the id for the rubik's cube, and
  // `addSelection`, which registers a list of goods that a link can then open.
  const { landings } = shop.use(showcases)
  // Names and variables are matched by position alone, so a group added or moved in one list must
  // be added or moved in the other.
  const [skin, food, family, travel, gifts] = ['焕肤好物', '环球寻味', '全家健康', '出行装备', '送礼专区'].map(name => groupNamed(shop, name))
  const linked = ([title, line, hue, ...things]: Art, link: object): Linked => ({ title, line, hue, things, label: 'LANQIAO', link })
  // Each art gets the same link object; use `imageTexts` or `rubiksCube` where pictures need links
  // of their own. `type` is not simply the number of arts: type 6 is used with six, but type 5
  // with four.
  const cube = (type: number, link: object, ...arts: Art[]) => imageCube(type, arts.map(art => linked(art, link)))
  // The indexes choose the banners and also their order, so `1, 0` shows the second banner first.
  // An index must exist in `landings.banners`, since its fields are read without a check.
  const slides = (size: [number, number], ...indexes: number[]) => indexes.map((i) => {
    const { id, title, hue } = landings.banners[i]
    // These rows run parallel to `landings.banners`: index 1 takes the drinks and food for the
    // second banner. A fourth banner would need a fourth row here, as `things` would otherwise be
    // undefined.
    const things = [['perfume', 'lipColor', 'cream'], ['sparkling', 'cheese-wedge', 'grapes'], ['suitcase', 'camera', 'shades']][i]
    return { hue, link: { type: 3, id }, image: tile({ size, hue, title, line: '精选好物 限时好价', button: '去逛逛', things, label: 'LANQIAO' }) }
  })

  // The selections are registered before the page is, because JavaScript evaluates the array
  // first. Their order in the code is thus the order in which the landings receive them.
  const beauty = decoration.addMicroPage('美妆馆', [
    graphic(hero({ title: '美妆馆', kicker: 'BEAUTY HALL', line: '全球大牌 · 保税直发', color: '#fbf9fe', textColor: '#8c2145', hue: 340, backdrop: 'arches', things: ['serum', 'cream', 'perfume', 'lipColor', 'compact'], label: 'VÉGA' }), link.group(skin), { top_margin: 0, about_margin: 0, fillet_margin: 0 }),
    categoryLinks(shop, ['面部护肤', '精华', '面霜', '口红', '香水', '面膜', '护手霜']),
    coupons(shop, 1, { title: '先领券 再下单' }),
    cube(2, cubeLink.group(skin), ['晨间焕亮', '一整天的好气色', 40, 'serum', 'tangerine'], ['夜间修护', '睡出水光肌', 250, 'cream', 'crescent-moon']),
    imageTexts([
      linked(['明星单品', '回购榜第一的那一瓶', 330, 'serum', 'sparkles'], link.selection(landings.addSelection([goods.essence]))),
      linked(['香氛衣橱', '找到你的签名香', 280, 'flacon', 'rose'], link.selection(landings.addSelection([goods.roseParfum, goods.woodParfum, goods.candle]))),
      linked(['心意礼盒', '送她不出错', 10, 'wrapped-gift', 'lipColor'], link.group(gifts)),
    ]),
    title('香氛故事', '一支香水的诞生'),
    videoBlock(1),
    floors(shop, 2, 0),
    goodsTabs(2, [tab('护肤', '水润透亮', '面部护肤', '面膜'), tab('彩妆', '热门色号', '彩妆'), tab('香氛', '沙龙之选', '香水香氛')]),
  ])

  // `strips` is called in two steps: the first takes the shop and the style, and the function it
  // returns takes the kind of activity. `notices` is given a function rather than a list.
  const gourmet = decoration.addMicroPage('环球美食节', [
    carousel(slides([702, 280], 1, 0), { picture_pixels_type: 2, image_wide: 375, image_high: 140, indicator_position: 5, indicator_pattern: 3 }),
    notices(() => [{ title: '酒水类商品不向未成年人销售', type: 0, url: '' }]),
    coupons(shop, 3),
    rubiksCube(landings.cube.id, '寻味世界', '产地直采', 32, [
      linked(['名庄佳酿', '原瓶进口', 350, 'wine'], link.group(food)),
      linked(['甜蜜时刻', '手工巧克力', 22, 'bar'], link.group(gifts)),
      linked(['元气早餐', '蜂蜜与坚果', 40, 'jar'], link.group(family)),
      linked(['更多好味', '逛逛分类', 75, 'oil'], link.page('/pages/classify/classify')),
    ]),
    strips(shop, { layout: 2, hue: 14 })('group_work'),
    cube(6, cubeLink.group(food), ['微醺酒窖', '第二件半价', 350, 'wine'], ['威士忌', '', 30, 'whisky'], ['清酒', '', 200, 'sake'], ['下午茶', '咖啡与点心', 36, 'pouch'], ['巧克力', '', 15, 'bar'], ['蜂蜜', '', 48, 'jar']),
    floors(shop, 1, 1),
    goodsTabs(3, [tab('零食', '追剧必备', '休闲零食'), tab('酒水', '小酌一杯', '酒水饮料'), tab('粮油', '厨房好物', '粮油调味')]),
  ])

  // `slice` copies at most the first eight goods of the group into a new array; a smaller group
  // gives all it has. Goods that later join the group's own array don't enter this selection.
  const magazine = decoration.addMicroPage('岚桥生活志', [
    graphic(tile({ size: [702, 300], hue: 160, title: '岚桥生活志', line: '好物背后的故事', things: ['open-book', 'hot-beverage', 'potted-plant'] }), link.selection(landings.addSelection(travel.goods.slice(0, 8)))),
    articles.block(2),
    liveRooms(shop, 1, 4),
    spacer(6),
    title('关于岚桥', 'ABOUT LANQIAO'),
    richText('<p>岚桥的买手常驻 <b>25</b> 个国家和地区，直接向品牌与酒庄采购。每件跨境商品都经海关监管入仓，<span style="color:#d9252e">一物一码，全程可溯</span>。</p>'),
    divider(2),
    promises(),
    spacer(12),
  ])

  // In the cube of three, the goods go into one link that the three cells share. They are not
  // paired with the cells, so the two orders are free to differ.
  const outdoors = decoration.addMicroPage('出行季', [
    carousel(slides([702, 360], 2, 1), { side_padding: 0, border_radius: 0, top_padding: 0, indicator_position: 3, indicator_pattern: 2, selected_color: '#22252b' }),
    promises(2, 2),
    coupons(shop, 0, { coupon_images: tile({ size: [345, 120], hue: 190, vivid: true }) }),
    cube(3, cubeLink.goods([goods.suitcase, goods.backpack, goods.headphones]), ['轻装上阵', '城市双肩包', 150, 'daypack'], ['一路安静', '降噪耳机', 230, 'headset'], ['说走就走', '静音拉杆箱', 195, 'suitcase', 'airplane']),
    flashSale(shop, true),
    strips(shop, { layout: 2 })('haggle_com'),
    cube(1, cubeLink.goods([goods.camera]), ['把风景带回家', '复古微单 今日好价', 45, 'camera', 'sunrise-over-mountains']),
    divider(1),
    title('随身香氛', '旅途中的好气息', '/pages_cart/live_list/live_list'),
    videoBlock(2),
    articles.block(1),
    liveRooms(shop, 2, 1),
    strips(shop, { hue: 28 })('point_mall'),
    cube(5, cubeLink.group(travel), ['海岛假期', '太阳镜', 185, 'shades'], ['山野徒步', '运动鞋', 120, 'running-shoe'], ['商务差旅', '腕表', 220, 'wristwatch'], ['露营派对', '便携音箱', 20, 'speaker']),
    brandZones(shop, ['northpeak', 'sonora', 'chronis', 'solaro']),
    divider(3),
  ])

  // The sections become two blocks each, a title and an icon grid, and `flatMap` with the spread
  // puts them straight into the page's array. Five sections would add ten blocks between the
  // spacer and the strips.
  const campaigns = decoration.addMicroPage('活动中心', [
    graphic(tile({ size: [702, 260], hue: 352, vivid: true, title: '天天有活动', line: '抽奖砍价 好礼不停', things: ['party-popper', 'red-envelope', 'coin'] }), {}),
    coupons(shop, 0, { coupon_images: tile({ size: [230, 270], hue: 350, vivid: true }) }),
    spacer(10),
    ...decoration.sections('campaigns', { 天天赢好礼: ['games'], 一起买更省: ['promotions'], 特色会场: ['showcases'], 礼品与积分: ['benefits', 'points'], 更多精彩: [] })
      .flatMap(({ title: heading, links }) => [title(heading, ''), iconGrid(links, { top_margin: 0 })]),
    strips(shop)('haggle_com'),
    strips(shop, { layout: 2, count: 3 })('point_mall'),
  ])

  return { beauty, gourmet, magazine, outdoors, campaigns }
}
/**
 * Derived from the returned object, so a page added there reaches the users of this type without a
 * second declaration.
 */
export type MicroPages = ReturnType<typeof composeMicroPages>
