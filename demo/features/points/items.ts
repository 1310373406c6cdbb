import type { Goods } from '#demo/core/goods'
import { path } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import type { Demo } from '#demo/index'
import { picture } from '#demo/media/pictures'
import type { Reward } from './rewards'
import { couponReward } from './rewards'

/** One piece of a goods. The exchange pays for `covers` cents of its price; the rest is paid with the claim. */
export interface GoodsPrize { kind: 'goods', goods: Goods, covers: number }

/** What the points mall offers. `cash` is due with the exchange, in cents. */
export interface Item { id: number, title: string, image: string, points: number, cash: number, left: number, prize: GoodsPrize | Reward }

export function seedItems(shop: Demo, goods: Goods[]) {
  const nextId = idSequence(0)
  const item = (fields: Pick<Item, 'title' | 'image' | 'points' | 'prize'> & Partial<Item>): Item => ({ id: nextId(), cash: 0, left: 200, ...fields })

  // In turn: a gift that is sent free, one with cash on top, and one of which 30 yuan are left to pay.
  const goodsItems = goods.map((goods, i) => {
    const { price } = goods.variants[0]
    const covers = i % 3 === 2 ? price - 3000 : price
    if (i % 3 === 0) goods.postFree = true
    return item({ title: goods.name, image: goods.pictures[0], points: Math.round(covers / 1000) * 100, cash: i % 3 === 1 ? 990 : 0, prize: { kind: 'goods', goods, covers } })
  })
  const couponItems = [[5, 0, 200], [10, 59, 300], [20, 129, 500], [50, 299, 1200], [100, 599, 9000]].map(([money, minimum, points], i) => {
    const title = minimum ? `满${minimum}减${money}元优惠券` : `${money}元无门槛优惠券`
    return item({ title, image: picture('ticket', { hue: 350 + i * 18 }), points, prize: couponReward(shop, title, money * 100, minimum * 100) })
  })
  const cashItems = [
    item({ title: '3元购物红包', image: picture('red-envelope', { hue: 5 }), points: 150, prize: { kind: 'redEnvelope', amount: 300 } }),
    item({ title: '18元购物红包', image: picture('red-envelope', { hue: 30 }), points: 600, cash: 100, prize: { kind: 'redEnvelope', amount: 1800 } }),
    item({ title: '5元账户余额', image: picture('money-bag', { hue: 45 }), points: 500, prize: { kind: 'balance', amount: 500 } }),
    item({ title: '50元账户余额（已兑完）', image: picture('money-bag', { hue: 20 }), points: 1000, left: 0, prize: { kind: 'balance', amount: 5000 } }),
  ]
  const items = [...goodsItems, ...couponItems, ...cashItems]
  const isFood = ({ prize }: Item) => prize.kind === 'goods' && ['环球美食', '母婴用品', '营养保健'].includes(path(prize.goods.category)[0].name)

  const categories = Object.entries({
    全部: items,
    礼券: couponItems,
    美妆生活: goodsItems.filter(item => !isFood(item)),
    美食营养: goodsItems.filter(isFood),
    红包余额: cashItems,
    即将上新: [],
  }).map(([title, items]) => ({ id: nextId(), title, items }))

  return { items, goodsItems, couponItems, categories }
}
