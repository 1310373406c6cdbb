/*
 * Makes the blocks that show a few goods of one activity, such as group buys, bargains or
 * pre-sales. `strips` fixes the look once, from layout, count and hue, and returns a function that
 * turns a block's name into a `NewBlock`. At a request that block calls its entry in `contents`,
 * which reads the activity, in most cases drops goods without a variant to sell through `inStock`,
 * and maps the rest to that block's own field names. One call of `strips` can therefore serve
 * several blocks that look alike.
 */
import { yuan } from '@/common/utils/money'
import type { GoodsActivityKind } from '@/goods/api'
import type { NewBlock } from '#demo/core/decoration'
import type { Goods, Variant } from '#demo/core/goods'
import { cheapest, SORTS } from '#demo/core/goods'
import type { Shopper } from '#demo/core/shoppers'
import points from '#demo/features/points'
import type { Demo } from '#demo/index'
import { tile } from '#demo/media/tiles'
import { GREY, PANEL, RED, TEXT_COLOR } from './block'

interface Options {
  /** 1 a row that scrolls sideways, 2 a list. */
  layout?: 1 | 2
  /**
   * Sent to the app as `show_num`; it does not shorten the list of goods in the content. Left out,
   * it is 8 for a row and 2 for a list.
   */
  count?: number
  /** The header gets a picture in this colour. */
  hue?: number
}

/** The blocks that show a few goods of an activity. Their goods are those that the activity has at the time of the request. */
export function strips(shop: Demo, { layout = 1, count = layout === 1 ? 8 : 2, hue }: Options = {}) {
  const { goods: catalogue, promotions } = shop
  // Without a hue the header is plain, with dark text and a grey link. With one it gets a drawn
  // picture and white text. The test is for `undefined` because 0 is a valid hue. The tile is made
  // once for each call of `strips`, not for each request.
  const [type, image, color, linkColor] = hue === undefined ? [1, '', TEXT_COLOR, GREY] : [2, tile({ size: [702, 96], hue, vivid: true }), '#fff', '#fff']

  const cards = { ...PANEL, goods_padding: 8, goods_border_radius: 8 }
  const shared = (title: string) => ({ ...cards, show_num: count, title, title_color: color, more_text: '更多', more_text_color: linkColor, is_show_product_title: 1, product_title_color: TEXT_COLOR })
  const priced = { is_show_product_price: 1, product_price_color: RED }
  // `common`, `top` and `words` describe much the same header under different field names, so an
  // entry must use the set its block reads. `top` and `words` leave the layout out, and entries
  // that send one add it under their block's own name.
  const common = (title: string) => ({ ...shared(title), show_type: layout, background_type: type, background_image: image, title_font_size: 16 })
  const top = (title: string) => ({ ...shared(title), top_background_style: type, top_background_image: image, title_size: 16 })
  const words = (title_words: string) =>
    ({ show_num: count, title_words, title_color: color, title_font_size: 16, show_goods_title: 1, goods_title_color: TEXT_COLOR, show_goods_price: 1, goods_price_color: RED })

  const basics = (goods: Goods) => ({ goods_id: goods.id, goods_name: goods.name, image_url: goods.pictures[0] })
  /** The goods that are in stock, each with its event and its cheapest variant. */
  const inStock = <Event extends { goods: Goods }>(events: Event[]) => events.flatMap((event) => {
    // The annotation keeps the `undefined` in view: goods with nothing to sell have no cheapest
    // variant.
    const variant: Variant | undefined = cheapest(event.goods)
    // `flatMap` filters and maps in one step: an empty list drops the event, a list of one keeps
    // it with its variant added.
    return variant ? [{ ...event, variant }] : []
  })
  // Goods without a promotion have no offer, so the optional chain gives `undefined`, which equals
  // no kind, and they fall out.
  const promoted = (kind: GoodsActivityKind) => inStock(catalogue.all.map(goods => ({ goods, offer: shop.activities.promotionOf(goods) })))
    .filter(({ offer }) => offer?.promotional_goods_title === kind)

  const contents = {
    // `price` is taken off its event and called bare, here and in other entries, so it must not
    // rely on `this`.
    group_work: () => ({
      groupGoods: inStock(promotions.groupBuys.events).map(({ goods, variant, price, size }) =>
        ({ goods_id: goods.id, goods_name: goods.name, goods_image: goods.pictures[0], spec_price: yuan(price(variant)), group_num: size })),
      groupComponents: { ...words('超值拼团'), show_style_type: layout, title_background_type: type, title_background_image: image, more_words: '更多', more_words_color: linkColor, more_button_color: linkColor, show_group_num: 1, group_num_color: '#a35a00' },
      groupComponentsStyle: cards,
    }),
    haggle_com: () => ({
      goodsData: inStock(promotions.bargains.events).map(({ id, goods, variant, floor }) => ({ ...basics(goods), haggle_id: id, minimum_price: yuan(floor(variant)), goods_price: yuan(variant.price) })),
      haggleComponents: { ...words('天天砍价'), show_type: layout, head_background_type: type, head_background_value: image, show_words: '更多', words_color: linkColor, button_color: linkColor },
      haggleComponentsStyle: cards,
    }),
    // Shows the first event only, and there has to be one, or the destructuring throws. Its
    // `goods` is a list, so each item is wrapped to suit `inStock`. A rebate of type 3 is sent as
    // it stands, while other types are divided by 100: a value of 500 goes out as 5.
    group_rebate_com() {
      const { goods, price, size, rebate } = promotions.groupRebates.events[0]
      return {
        goods: inStock(goods.map(goods => ({ goods }))).map(({ goods, variant }) => ({ goods_id: goods.id, spec_sku: variant.key, event_price_spec: yuan(price(variant)), goods: basics(goods) })),
        component: { ...common('拼团返利'), ...priced, is_show_people_num: 1, people_num_color: '#a35a00' },
        event: { number_of_people: size, rebate_type: rebate.type, rebate_value: rebate.type === 3 ? rebate.value : rebate.value / 100, voucher: { money: rebate.value / 100 } },
      }
    },
    // The price goes out as a plain number and not through `yuan`: 12900 becomes 129.
    goods_presale_com: () => ({
      goods: inStock(promotions.preSales.events).map(({ goods, variant, price }) => ({ goods_id: goods.id, pre_sale_price: price(variant) / 100, goods: basics(goods) })),
      component: common('新品预售'),
    }),
    // Takes the last of the offer's price steps; the price stays undefined if the offer has none.
    shop_procurement: () => ({
      goods: promoted('shop_procurement').map(({ goods, offer }) => ({ ...basics(goods), spec_price: offer?.number_price_message?.at(-1)?.price })),
      shop_procurement: { ...top('批发专区'), show_style_type: layout, is_show_product_price: 1 },
    }),
    // Visible to guests, and to a shopper for as long as the group buys count them as new. The
    // goods are sent in either case; only the flag differs.
    newuser_com: (visitor?: Shopper) => ({
      is_visible: !visitor || promotions.groupBuys.isNew(visitor),
      goods: promoted('new_user_only').map(({ goods, variant, offer }) => ({ ...basics(goods), spec_sku: variant.key, purchase_price: offer?.promotional_goods_price, goods_price: yuan(variant.price) })),
      new_user_only: { ...top('新人专享'), ...priced, is_show_event_price: 1, event_price_color: GREY },
    }),
    // Newest goods first, without those that have a promotion. The cut to 12 comes last; made
    // earlier, it would leave fewer than 12 whenever some goods are filtered out.
    today_reco_com: () => ({
      goods: inStock(catalogue.all.toSorted(SORTS.newest).map(goods => ({ goods }))).filter(({ goods }) => !shop.activities.promotionOf(goods)).slice(0, 12).map(({ goods, variant }) => ({ ...basics(goods), sale_price: [{ spec_price: yuan(variant.price) }] })),
      component: { ...common('今日推荐'), ...priced },
    }),
    // The points feature is fetched inside the function, so it is needed at the request and not
    // when the strip is made.
    point_mall() {
      const { mall } = shop.use(points)
      return { goods: mall.goodsItems.map(mall.record), component: { ...top('积分商城'), ...priced, show_type: layout } }
    },
  }
  // Each entry is called with the visitor, though only `newuser_com` uses it. The name serves both
  // as the key of the content and as the component's name.
  return (kind: keyof typeof contents): NewBlock => ({ component_name: kind, component_data: ({ visitor }) => contents[kind](visitor) })
}
