/*
 * Serves the category tab: the top-level categories with an optional advert, and the content of
 * the chosen one. What is sent depends on a layout setting that is read anew for each request. The
 * caller gets that setting back and can change it at any time. Adverts and their ids are made
 * once, when the shop is set up.
 */
import type { LayoutChoice } from '@/catalogue/categories/api'
import { categoryContent, topCategories } from '@/catalogue/categories/api'
import { layoutOf } from '@/catalogue/categories/layouts'
import { sameId } from '@/shell/schema'
import type { Category, Goods } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import decoration from '#demo/features/decoration'
import { groupNamed } from '#demo/features/decoration/blocks/block'
import { link, microLink } from '#demo/features/decoration/blocks/links'
import showcases from '#demo/features/showcases'
import type { Demo } from '#demo/index'
import { tile } from '#demo/media/tiles'

/**
 * The last item is spread into the advert's record, so its fields end up beside the picture and
 * the id.
 */
type Advert = [title: string, line: string, hue: number, things: string[], link: object]

/** An advert for each kind of link, by its category's name. */
function seedAdverts(shop: Demo): Partial<Record<string, Advert>> {
  const { goods } = shop.seeds
  // Creates a landing page for the picks and links to it; goods with ids 7 and 8 also give the
  // list "7,8".
  const chosen = (...picks: Goods[]) => ({ ...link.selection(shop.use(showcases).landings.addSelection(picks)), goods_type_id: picks.map(({ id }) => id).join() })
  const { gourmet } = shop.use(decoration).microPages
  return {
    美妆护肤: ['焕肤好物', '大牌精华 保税直供', 340, ['serum', 'lipColor', 'cream'], link.group(groupNamed(shop, '焕肤好物'))],
    香水香氛: ['香氛衣橱', '找到你的签名香', 280, ['flacon', 'rose', 'candle'], chosen(goods.roseParfum, goods.woodParfum, goods.candle)],
    母婴用品: ['原罐好奶粉', '荷兰牧场 全程可追溯', 205, ['tin', 'teddy-bear', 'baby-bottle'], chosen(goods.babyMilk)],
    营养保健: ['全家健康', '每天一点好营养', 150, ['pills', 'tangerine', 'fish'], link.group(groupNamed(shop, '全家健康'))],
    酒水饮料: ['名庄直邮', '产地发货 直达到家', 355, ['wine', 'grapes', 'wine-glass'], link.page('/pages_cart/OverseasDirectMail/OverseasDirectMail')],
    环球美食: ['环球美食节', '一口尝遍全世界', 40, ['oil', 'cheese-wedge', 'honey-pot'], link.outside(microLink(gourmet))],
    箱包服饰: ['出行装备', '说走就走 轻装上阵', 190, ['suitcase', 'running-shoe', 'sunglasses'], link.group(groupNamed(shop, '出行装备'))],
  }
}

/** The category tab. Examples and tests change `layout` as the merchant would. */
export function serveCategories(shop: Demo) {
  const { on, goods: catalogue } = shop
  // Handed out as an object, because handlers read `layout` from it at each request. Replacing the
  // object instead of the property would have no effect on them.
  const settings = { layout: undefined as LayoutChoice | undefined }
  const adverts = seedAdverts(shop)
  const nextId = idSequence(100)
  // Numbered once at the start, so that an advert keeps its id from one request to the next.
  const advertIds = new Map(Object.keys(adverts).map(name => [name, nextId()]))

  // The advert travels as a JSON string inside the category. Categories without an entry in
  // `adverts` send an empty one.
  function classad({ name }: Category) {
    if (!adverts[name]) return ''
    const [title, line, hue, things, target] = adverts[name]
    // Goods cards get a picture 702 wide, the other layouts one of 528.
    const width = layoutOf(settings.layout).content === 'goodsCards' ? 702 : 528
    return JSON.stringify({ id: advertIds.get(name), ad_image: tile({ size: [width, 200], hue, title, line, things, label: 'LANQIAO' }), ...target })
  }
  on(topCategories, () => ({ classCate: settings.layout ?? null, cateList: catalogue.categories.map(top => ({ id: top.id, name: top.name, classad: classad(top) })) }))

  // Prefers a picture of the category's first goods and falls back on the category's own image if
  // it has none.
  const cell = ({ id, name, image }: Category) => ({ id, name, image: catalogue.of(id)[0]?.pictures[0] ?? image })
  // Layouts whose content starts with "goods" get a page of goods. The others get a page of
  // second-level categories, with the third level nested in `child`; there, paging counts
  // second-level categories.
  on(categoryContent, ({ pid, ...paging }) => {
    const top = catalogue.categories.find(({ id }) => sameId(id, pid)) ?? refuse('商品分类不存在')
    return layoutOf(settings.layout).content.startsWith('goods')
      ? paginate(catalogue.of(top.id), paging, 'size').map(catalogue.row)
      : paginate(top.children, paging, 'size').map(second => ({ ...cell(second), child: second.children.map(cell) }))
  })
  return settings
}
