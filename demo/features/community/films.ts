/*
 * Holds the data of the short films: the scene to draw, the category, the title and the goods
 * shown with it. Videos and live rooms both walk `FILMS` by position, so its order settles which
 * cover, goods and title meet there. Category names are served with their position plus one as id,
 * which makes the order of that list part of the data too.
 */
import type { GoodsKey } from '#demo/assortment/goods'
import type { Scene } from '#demo/media/scenes'

/**
 * Width and height of a video's cover. Live rooms draw the same scenes at 750 by 600 instead.
 */
export const FILM_SIZE: [number, number] = [432, 936]

/** The first one holds every film. */
export const VIDEO_CATEGORIES = ['精选', '美妆', '美食', '出行', '母婴', '生活', '品牌故事', '直播花絮'] as const

/**
 * A film is itself a scene, so it can be handed to `scene` whole, at whatever size the caller
 * needs.
 */
export interface Film extends Scene {
  /** The file in `demo/media/videos`, which `npm run films` renders from the scene. */
  name: string
  title: string
  /**
   * The type comes from the list above, so a misspelt category fails type checking instead of
   * dropping out of its tab.
   */
  category: typeof VIDEO_CATEGORIES[number]
  /**
   * Keys into `seeds.goods`. The first one leads the goods of a live room, and an empty list, as
   * in `parcel`, leaves that room with none.
   */
  goods: GoodsKey[]
}

/**
 * Everything after `label` is collected into `things`, so `serum` gets the label VÉGA and three
 * things to draw.
 */
const film = (name: string, category: Film['category'], title: string, goods: GoodsKey[], setting: Scene['setting'], hue: number, label: string, ...things: string[]): Film =>
  ({ name, category, title, goods, setting, hue, label, things })

/**
 * Runs parallel to the 20 names of `SHOWS` in the live rooms: position 9 pairs `camera` with the
 * tenth show. An entry inserted in the middle shifts those pairs, and also the films that the
 * examples open by index.
 */
export const FILMS = [
  film('serum', '美妆', '早八人的三分钟护肤，一瓶精华就够了', ['essence', 'cream', 'mask'], 'podium', 335, 'VÉGA', 'serum', 'cherry-blossom', 'cream'),
  film('wine', '美食', '周五晚上的微醺配方：赤霞珠配硬质奶酪', ['redWine', 'cheese'], 'night', 345, 'ANDESOL', 'wine', 'cheese-wedge', 'grapes'),
  film('suitcase', '出行', '海岛五天四晚，一只登机箱全装下', ['suitcase', 'sunglasses'], 'seaside', 195, 'SONORA', 'suitcase', 'shades', 'tropical-drink'),
  film('coffee', '美食', '在家复刻一杯意式拿铁', ['coffee'], 'shelf', 25, 'SOLARO', 'pouch', 'hot-beverage', 'croissant'),
  film('milk', '母婴', '冲奶粉的水温到底多少度？新手爸妈看这里', ['babyMilk', 'babyBottle'], 'window', 200, 'BELLEVIE', 'tin', 'teddy-bear', 'feeder'),
  film('backpack', '出行', '周末轻徒步，包里都带了什么', ['backpack', 'runningShoes', 'nuts'], 'picnic', 210, 'NORTHPEAK', 'daypack', 'running-shoe', 'red-apple'),
  film('lipstick', '美妆', '黄皮也显白的丝绒红，上嘴试色', ['lipstick'], 'podium', 5, 'VÉGA', 'lipColor', 'rose', 'compact'),
  film('candle', '生活', '点一支无花果蜡烛，把一天慢下来', ['candle'], 'night', 40, 'LUMÉA', 'scentedCandle', 'open-book', 'teacup-without-handle'),
  film('oil', '美食', '十分钟地中海沙拉，好油是关键', ['oliveOil'], 'shelf', 85, 'OLIVETO', 'oil', 'green-salad', 'tomato'),
  film('camera', '出行', '拍立得不废片的三个小技巧', ['camera'], 'picnic', 20, '', 'camera-with-flash', 'sunflower', 'sandwich'),
  film('cream', '美妆', '换季泛红？敏感肌的面霜这样选', ['cream', 'cleanser'], 'window', 205, 'HOSHINO', 'cream', 'pump', 'herb'),
  film('whisky', '美食', '单一麦芽入门：先闻，再加一滴水', ['whisky'], 'night', 28, 'GLENMAR', 'whisky', 'tumbler-glass', 'chestnut'),
  film('tote', '生活', '通勤托特包，14 寸电脑也装得下', ['handbag', 'scarf'], 'podium', 28, 'MONTCLAR', 'tote', 'silkScarf', 'shades'),
  film('teddy', '母婴', '哄睡神器，宝宝抱着就不撒手', ['teddy', 'babyLotion'], 'window', 45, 'NORDLYS', 'teddy-bear', 'pump', 'balloon'),
  film('sparkling', '美食', '海边的日落，配一瓶起泡酒', ['champagne'], 'seaside', 48, 'MONTCLAR', 'sparkling', 'clinking-glasses', 'strawberry'),
  film('cedar', '美妆', '雨后雪松，干净又耐闻的男香', ['woodParfum'], 'podium', 155, 'ALBION', 'perfume', 'evergreen-tree', 'lemon'),
  film('watch', '生活', '第一块机械表怎么挑', ['automaticWatch', 'quartzWatch'], 'night', 220, 'CHRONIS', 'wristwatch', 'compass', 'gem-stone'),
  film('tea', '美食', '英式下午茶的正确打开方式', ['tea', 'butterCookies'], 'window', 130, 'ALBION', 'box', 'teapot', 'cookie'),
  film('honey', '美食', '跟着买手去新西兰看蜂场', ['honey'], 'picnic', 42, 'TASMAN', 'jar', 'blossom', 'honeybee'),
  film('parcel', '生活', '一件保税好物的 72 小时', [], 'shelf', 215, '', 'package', 'airplane', 'delivery-truck'),
]

/** The films behind the videos of the new-brands area, in its order. It gives them their ids, titles and goods. */
export const BRAND_FILMS = [
  film('nordlys', '品牌故事', '', [], 'window', 190, 'NORDLYS', 'diffuser', 'scentedCandle', 'snowflake'),
  film('seorin', '品牌故事', '', [], 'shelf', 345, 'SEORIN', 'serum', 'sachet', 'cherry-blossom'),
  film('sonora', '品牌故事', '', [], 'podium', 235, 'SONORA', 'headset', 'speaker', 'musical-notes'),
]
