import { DAY, now } from '../core/clock'
import type { Category, Goods, Spec } from '../core/goods'
import type { Shop } from '../core/shop'
import { picture } from '../media/pictures'
import { video } from '../media/videos'
import { brands } from './brands'
import { categories, origins } from './categories'
import type { Entry, GoodsKey } from './goods'
import { goods as entries } from './goods'

/** Fills the shelves. The goods come back by their names, so that seeds and tests can speak of them. */
export function seedAssortment({ goods: catalogue }: Shop): Record<GoodsKey, Goods> {
  const leaves = new Map<string, Category & { icon: string }>()
  let category = 10
  const hang = (name: string, image: string, parent?: Category): Category => {
    const node: Category = { id: category++, name, image: picture(image, { hue: (category * 47) % 360, w: 300, h: 300 }), parent, children: [] }
    ;(parent?.children ?? catalogue.categories).push(node)
    return node
  }
  for (const [name, [image, children]] of Object.entries(categories)) {
    const top = hang(name, image)
    for (const [name, [image, below]] of Object.entries(children)) {
      const middle = hang(name, image, top)
      for (const [name, image] of Object.entries(below)) leaves.set(name, Object.assign(hang(name, image, middle), { icon: image }))
    }
  }

  catalogue.origins.push(...origins.map((name, i) => ({ id: i + 1, name })))
  const from = (name: string) => catalogue.origins.find(origin => origin.name === name)!
  const houses = Object.entries(brands).map(([key, [name, origin, hue]], i) => {
    const brand = { id: 301 + i, name, origin: from(origin), logo: picture('sparkle', { hue, w: 300, h: 300, text: name.split(' ')[0] }) }
    catalogue.brands.push(brand)
    return [key, brand] as const
  })
  const brand = Object.fromEntries(houses)

  const opened = now() - 200 * DAY
  let id = 1000
  const put = (entry: Entry): Goods => {
    id++
    const look = (more: Parameters<typeof picture>[1] = {}) => picture(entry.picture, { hue: hue(entry), label: brand[entry.brand].name.match(/[^\u4E00-\u9FA5 ]+(?: [^\u4E00-\u9FA5 ]+)*/)?.[0], ...more })
    const specs: Spec[] = Object.entries(entry.specs ?? {}).map(([name, items], group) => ({
      name,
      items: items.map((item, i) => ({ id: (id * 10 + group) * 10 + i + 1, name: item, image: /颜色|色号|花色|镜片/.test(name) ? look({ hue: (hue(entry) + i * 70) % 360 }) : '' })),
    }))
    const goods: Goods = {
      id,
      sku: `LQ${id}`,
      name: entry.name,
      brand: brand[entry.brand],
      category: leaves.get(entry.category)!,
      origin: brand[entry.brand].origin,
      trade: entry.trade,
      unit: entry.unit,
      sold: entry.sold,
      listed: opened + (id * 7919 % 190) * DAY,
      pictures: [look(), look({ beside: leaves.get(entry.category)!.icon, scale: 0.6 }), look({ scale: 0.9 })],
      video: entry.video ? video(entry.video) : '',
      description: [...entry.text.map(text => `<p>${text}</p>`), `<img src="${look({ w: 750, h: 500, scale: 0.7 })}" alt="">`].join(''),
      specs,
      variants: combine(specs).map((items, i) => {
        const first = Math.max(0, specs[0]?.items.indexOf(items[0]) ?? 0)
        const price = Array.isArray(entry.price) ? entry.price[first] : entry.price
        return { key: items.map(item => item.id).join('_'), items, price: Math.round(price * 100), stock: entry.stock ?? 40 + (id * 31 + i * 17) % 160, pieces: entry.pieces?.[first] ?? 1 }
      }),
      ownStock: !entry.merchant,
      postFree: entry.postFree ?? false,
      delivery: entry.pickUp === 'only' ? [2] : entry.pickUp ? [1, 2] : [1],
      weight: entry.weight ?? 300,
    }
    catalogue.all.push(goods)
    return goods
  }
  return Object.fromEntries(Object.entries(entries).map(([key, entry]) => [key, put(entry)])) as Record<GoodsKey, Goods>
}

const hue = (entry: Entry) => entry.hue ?? 30

/** Every way to choose one item of each group. */
const combine = (specs: Spec[]) => specs.reduce<Spec['items'][]>((rows, spec) => rows.flatMap(row => spec.items.map(item => [...row, item])), [[]])
