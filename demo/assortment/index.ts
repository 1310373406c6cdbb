/*
 * Turns the compact tables of brands, categories and entries into the shop's catalogue.
 * `seedAssortment` fills the catalogue's own arrays in place, in an order that matters: categories
 * and origins come first because brands and goods point to them, and named goods come before the
 * generated ones. It returns the named goods and a separate share of the others for each feature.
 * Varied values such as stock, sales and listing dates come from arithmetic on ids and positions,
 * not from chance.
 */
import { DAY, now } from '../core/clock'
import type { Brand, Category, Goods, Spec } from '../core/goods'
import { path } from '../core/goods'
import type { Shop } from '../core/shop'
import { logo, picture } from '../media/pictures'
import { video } from '../media/videos'
import type { BrandKey } from './brands'
import { brands, chineseName, latinName } from './brands'
import { categories, origins } from './categories'
import type { Entry, GoodsKey } from './goods'
import { goods as namedEntries } from './goods'
import { productLines } from './product-lines'

/**
 * `i` runs on across all product lines. Every second row under 250 yuan also gets a two-pack at
 * 1.9 times the price, rounded down: 99 becomes 188.
 */
const otherEntries = Object.entries(productLines)
  .flatMap(([category, { rows, text, ...shared }]) => rows.map(row => ({ ...shared, category, text: [text], row })))
  .map(({ row: [brand, name, picture, hue, price], ...shared }, i): Entry => ({
    ...shared,
    brand,
    name: `${chineseName(brand)} ${name}`,
    picture,
    hue,
    sold: 60 + i * 2749 % 7900,
    ...i % 2 && price < 250 ? { specs: { 规格: ['单件装', '两件装'] }, pieces: [1, 2], price: [price, Math.floor(price * 1.9)] } : { price },
  }))

/** How many goods are set aside for each feature's promotions. No goods is in two shares, so no two features change one price. */
const SHARES = { showcases: 64, promotions: 48, games: 26, points: 26, affiliate: 4, benefits: 4 }

/** Creates categories, brands, goods and goods groups. */
export function seedAssortment({ goods: catalogue }: Shop) {
  const leaves = seedCategories(catalogue.categories)

  catalogue.origins.push(...origins.map((name, i) => ({ id: i + 1, name })))
  const brandOf = {} as Record<BrandKey, Brand>
  for (const [i, key] of (Object.keys(brands) as BrandKey[]).entries()) {
    const [name, origin, hue] = brands[key]
    brandOf[key] = { id: 301 + i, name, origin: catalogue.origins[origins.indexOf(origin)], logo: logo(latinName(key), chineseName(key), hue) }
    catalogue.brands.push(brandOf[key])
  }

  function add(entry: Entry): Goods {
    // The id follows from the number of goods so far, so each one must be pushed before the next
    // is created.
    const goods = createGoods(1001 + catalogue.all.length, entry, brandOf[entry.brand], leaves.get(entry.category)!)
    catalogue.all.push(goods)
    return goods
  }
  const named = Object.fromEntries(Object.entries(namedEntries).map(([key, entry]) => [key, add(entry)])) as Record<GoodsKey, Goods>
  // Shuffled in a fixed order, so that every slice holds goods of many categories.
  const others = otherEntries.map(add).sort((a, b) => a.id * 73 % 199 - b.id * 73 % 199)

  // Matches a name at any level of the category path, so 香水香氛 and 巧克力 can be mixed. It searches
  // only the generated goods, which keeps named ones from appearing twice in a group.
  const within = (...names: string[]) => others.filter(goods => path(goods.category).some(({ name }) => names.includes(name)))
  catalogue.groups.push(
    { id: 901, name: '本周精选', goods: [named.cream, named.roseParfum, named.babyMilk, named.redWine, named.handbag, named.camera, ...others.slice(0, 40)] },
    { id: 902, name: '送礼专区', goods: [named.roseParfum, named.scarf, named.ring, named.candle, named.chocolate, named.tea, ...within('香水香氛', '腕表配饰', '巧克力')] },
    { id: 903, name: '焕肤好物', goods: within('美妆护肤') },
    { id: 904, name: '环球寻味', goods: within('环球美食', '酒水饮料') },
    { id: 905, name: '全家健康', goods: within('母婴用品', '营养保健') },
    { id: 906, name: '出行装备', goods: within('箱包服饰', '数码家电') },
  )

  const unassigned = [...others]
  // Each splice removes what it hands out, from the front: showcases get the first 64, promotions
  // the next 48. The shares take 172 in all; with fewer goods the last features would come up
  // short.
  const goodsFor = Object.fromEntries(Object.entries(SHARES).map(([feature, count]) => [feature, unassigned.splice(0, count)])) as Record<keyof typeof SHARES, Goods[]>
  // Promotions have the most lists to fill.
  goodsFor.promotions.push(...unassigned)
  return { named, goodsFor }
}

type Leaf = Category & { icon: string }

/** Builds the category tree into `roots` and returns its leaves by name. */
function seedCategories(roots: Category[]) {
  const leaves = new Map<string, Leaf>()
  let lastId = 9
  function add(name: string, icon: string, parent?: Category): Leaf {
    // Ids start at 10 and go depth first: 美妆护肤 is 10, 面部护肤 11 and 精华 12. The hue follows from the
    // id, 110 for the first.
    const id = ++lastId
    const node = { id, name, icon, image: picture(icon, { hue: id * 47 % 360, w: 300, h: 300 }), parent, children: [] }
    ;(parent?.children ?? roots).push(node)
    return node
  }
  for (const [name, [icon, children]] of Object.entries(categories)) {
    const top = add(name, icon)
    for (const [name, [icon, below]] of Object.entries(children)) {
      const middle = add(name, icon, top)
      // Leaves are indexed by name alone, so a leaf name must be unique in the whole tree; a
      // second one would replace the first.
      for (const [name, icon] of Object.entries(below)) leaves.set(name, add(name, icon, middle))
    }
  }
  return leaves
}

/**
 * The first word that matches wins, so order matters: 深海蓝 contains both 蓝 and 海 and gets 210,
 * while 海岸线 gets 200.
 */
const HUES = { 玫瑰: 342, 蔷薇: 345, 粉: 345, 红: 0, 橙: 20, 棕: 24, 茶: 24, 小麦: 28, 黄: 45, 绿: 145, 蓝: 210, 海: 200, 紫: 310 }

/** The picture options for a colour's name. */
function colourOf(name: string): Parameters<typeof picture>[1] {
  if (/黑|[灰银白]$/.test(name)) return { neutral: name.includes('黑') ? 'dark' : 'light' }
  const [, hue] = Object.entries(HUES).find(([word]) => name.includes(word)) ?? []
  // An unknown colour, such as 自然, returns no `hue` key at all. An undefined one would overwrite
  // the entry's hue when `photo` spreads the options.
  return hue === undefined ? {} : { hue }
}

function createGoods(id: number, entry: Entry, brand: Brand, category: Leaf): Goods {
  const { hue = 30 } = entry
  const label = latinName(entry.brand)
  const photo = (options?: Parameters<typeof picture>[1]) => picture(entry.picture, { hue, label, scale: 0.66, ...options })
  // Item ids combine goods, group and position: goods 1001 has 100101 first in its first group and
  // 100111 first in its second. They stay unique for up to ten groups of ten items.
  const specs: Spec[] = Object.entries(entry.specs ?? {}).map(([name, items], group) => ({
    name,
    items: items.map((item, i) => ({ id: (id * 10 + group) * 10 + i + 1, name: item, image: /颜色|色号|花色|镜片/.test(name) ? photo(colourOf(item)) : '' })),
  }))
  // The listing date lies 11 to 200 days back; id 1001 gives 81.
  return {
    id,
    sku: `LQ${id}`,
    name: entry.name,
    brand,
    category,
    origin: brand.origin,
    trade: entry.trade,
    unit: entry.unit ?? '件',
    sold: entry.sold,
    listed: now() - (200 - id * 7919 % 190) * DAY,
    pictures: [photo(), photo({ beside: category.icon, scale: 0.6 }), photo({ scale: 0.9 })],
    video: entry.video ? video(entry.video) : '',
    description: [...entry.text.map(text => `<p>${text}</p>`), `<img src="${photo({ w: 750, h: 500, scale: 0.7 })}" alt="">`].join(''),
    specs,
    variants: combinations(specs).map((items, i) => {
      // Goods without specifications still have one variant, with no items, and it uses position
      // 0.
      const first = Math.max(0, specs[0]?.items.indexOf(items[0]) ?? 0)
      const price = Array.isArray(entry.price) ? entry.price[first] : entry.price
      // Rounding removes the binary fraction that a yuan price can leave, so 29.9 is stored as
      // exactly 2990 cents.
      return { key: items.map(item => item.id).join('_'), items, price: Math.round(price * 100), stock: entry.stock ?? 40 + (id * 31 + i * 17) % 160, pieces: entry.pieces?.[first] ?? 1 }
    }),
    ownStock: !entry.merchant,
    postFree: entry.postFree ?? false,
    delivery: entry.pickUp === 'only' ? [2] : entry.pickUp ? [1, 2] : [1],
    weight: entry.weight ?? 300,
  }
}

/** Every way to choose one item of each group. */
const combinations = (specs: Spec[]) => specs.reduce<Spec['items'][]>((rows, spec) => rows.flatMap(row => spec.items.map(item => [...row, item])), [[]])
