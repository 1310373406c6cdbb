/*
 * Serves the product page: details, variant prices, recommendations, regions, favourites and
 * reviews. Handlers look the product up in the catalogue and pass it on as an object, which is
 * also the key for history and favourites. `record` builds the whole page, while `price` computes
 * one variant's row for both the chosen variant and the search for the lowest price. Amounts are
 * calculated in cents and turned into yuan text on the way out.
 */
import { addFavourite, dropFavourite, recommendedGoods } from '@/common/api/goods'
import { regionOfVisitor, regionTree } from '@/common/api/regions'
import { cents, yuan } from '@/common/utils/money'
import type { GoodsDetail, PromotionType, SkuPrice, TradeType } from '@/goods/api'
import { goodsDetail, goodsToBuyAgain, headerAndFooter, lowestPrice, matchingItems, skuPrice } from '@/goods/api'
import type { GoodsReview } from '@/goods/comments/api'
import { commentList, showComments } from '@/goods/comments/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Terms } from '#demo/core/activities'
import { ADVERTISED } from '#demo/core/activities'
import { refuse, withMessage } from '#demo/core/router'
import type { Goods, Variant } from '#demo/core/goods'
import { cheapest, inStock, TRADES } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { now } from '#demo/core/clock'
import { findRegion, pathOf, regionTree as regions } from '#demo/core/regions'
import type { Review } from '#demo/core/reviews'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

/**
 * `goods` and `mark` are destructured only to leave them out of the row that is sent.
 */
const reviewRow = ({ goods, mark, ...row }: Review): Sent<typeof GoodsReview> => row

export function detailEndpoints(shop: Shop) {
  const { on, goods: catalogue, activities, promotions, reviews, favourites, members } = shop
  const { bargains, groupBuys } = promotions

  // `choice` is the variant the visitor picked. Without it the prices come from a fallback variant
  // and the stock from the product as a whole. `share_money` is 3% rounded down to a cent, so 1999
  // cents give 59. Tier prices are sorted by their value in cents, because as text 10.00 would
  // come before 9.00.
  function record(goods: Goods, shopper: Shopper | undefined, choice?: Variant): Sent<typeof GoodsDetail> {
    // The first variant is the last resort for when `cheapest` finds none, since the record below
    // can't be built without a variant.
    const variant = choice ?? cheapest(goods) ?? goods.variants[0]
    const activity = activities.promotionOf(goods, shopper, variant)
    const groups = groupBuys.running(goods)
    const summary = reviews.summary(goods)
    const card = members.record(shopper)
    return {
      goods_id: goods.id,
      goods_sku: goods.sku,
      goods_name: goods.name,
      brand_name: goods.brand.name,
      supplier_sku: goods.sku,
      barcode: String(6_900_000_000_000 + goods.id * 7_654_321),
      origin_cn_name: goods.origin.name,
      unit_name: goods.unit ?? null,
      trade_type_id: (TRADES.indexOf(goods.trade) + 1) as TradeType,
      trade_type_name: goods.trade,
      spec_price: yuan(variant.price),
      spec_total_price: yuan(variant.price),
      spec_stock: choice ? variant.stock : inStock(goods),
      sales_volume: goods.sold,
      free_shipping: goods.postFree ? 0 : 1,
      labels: [
        { id: 1, label_name: '正品保障', label_content: '所有商品均由品牌方或授权渠道供货，支持专柜验货。' },
        ...goods.trade === '国内贸易' || goods.trade === '完税进口' ? [{ id: 2, label_name: '7天无理由', label_content: '签收之日起 7 天内，在不影响二次销售的情况下可退换。' }] : [],
        ...goods.delivery.includes(2) ? [{ id: 3, label_name: '门店自提', label_content: '下单后可到就近门店提货，免运费。' }] : [],
      ],
      goodsComment: summary.count ? { goods_comment_count: summary.count, goods_rate: summary.rate, key_words_array: summary.keywords } : [],
      goods_desc: goods.description,
      getGoodsImages: { image_url: goods.pictures[0] },
      getSubgraphGoodsImages: goods.pictures.slice(1).map(image_url => ({ image_url })),
      video_url: goods.video,
      goods_spec_sku: goods.specs.map(spec => ({
        spec_name: spec.name,
        is_upload_image: spec.items.some(item => item.image) ? 1 : 0,
        list: spec.items.map(item => ({ id: item.id, spec_item_name: item.name, spec_item_image: item.image })),
      })),
      favorites: Boolean(shopper && favourites(shopper).has(goods)),
      share_money: yuan(Math.floor(variant.price * 0.03)),
      is_show: 1,
      shareCoupon: 0,
      self_support: goods.ownStock ? 1 : 0,
      exchange_rate: goods.trade === '香港直邮' ? { target_code: 'HKD', rate: 1.08 } : null,
      goods_poster: { component_id: 1 },
      min_max: { min: activity?.number_price_message?.map(tier => tier.price).sort((a, b) => cents(a) - cents(b))[0] ?? yuan(variant.price) },
      user_equity_card: { user_equity_card: card ? 1 : 0, save_money: yuan(variant.price - (members.price(goods, variant) ?? variant.price)) },
      promotional_data: activity,
      haggle_goods: bargains.record(goods, shopper),
      join_group: {
        qualifications: {
          grouping: groups.some(group => groupBuys.isMember(group, shopper)),
          limit: groupBuys.eventOf(goods)?.newOnly ? 1 : 0,
          user_attribute: shopper && !groupBuys.isNew(shopper) ? 'old' : 'new',
        },
        userInfo: {
          count: groupBuys.groups.filter(group => group.event.goods === goods).length,
          group_record: groups.map(group => ({
            group_activity_id: group.id,
            group_num: group.event.size,
            record: group.members.map(({ shopper }) => ({ user_id: shopper.id, img: shopper.avatar, avatar: shopper.avatar })),
          })),
        },
      },
    }
  }

  /** A variant's normal and promotional price. */
  function price(goods: Goods, variant: Variant, num: number, requested: Terms, shopper?: Shopper): Sent<typeof SkuPrice> {
    // The row without a promotion, which is also the base of the promotional one. The total is
    // multiplied in cents before it is formatted: 3 pieces at 1990 cents make 5970, shown as yuan.
    const each = { spec_sku: variant.key, spec_stock: variant.stock, spec_img: variant.items.find(item => item.image)?.image ?? '', spec_price: yuan(variant.price), spec_total_price: yuan(variant.price * num) }
    // The requested terms are spread last, so they win over the advertised ones.
    const { price, activity } = activities.price({ goods, variant, num, terms: { ...ADVERTISED, ...requested } }, shopper)
    // Promotional fields need both an activity with a `kind` and a promotion record for the
    // product. If either is missing the plain row is returned, and callers can tell by the absent
    // `promotional_spec_price`.
    const shown = activity?.kind && activities.promotionOf(goods, shopper, variant)
    if (!shown) return each
    const totalPrice = yuan(price * num)
    return {
      ...each,
      promotional_goods_title: activity.kind,
      promotional_spec_price: yuan(price),
      promotional_total_price: totalPrice,
      promotional_spec_limit_sale_quantity: 'cut' in activity ? (activity as { cut: { limit?: number } }).cut.limit : undefined,
      promotional_data: { ...shown, promotional_total_price: totalPrice },
    }
  }

  // A missing promotion type counts as 0, while a missing id stays undefined.
  const termsOf = ({ promotion_type: type, promotion_id: id }: { promotion_type?: PromotionType, promotion_id?: Id }): Terms => ({ type: Number(type ?? 0), id })
  // Gives a whole number of at least 1 for whatever the client sends: 2.7 becomes 2, while 0, -3
  // and text that isn't a number become 1.
  const count = (num: unknown) => Math.max(1, Math.floor(Number(num)) || 1)

  // Opening the page enters the product in a signed-in visitor's history. A `spec_sku` that
  // matches no variant leaves the choice undefined, so `record` falls back by itself. The check on
  // `variant.key` keeps a variant without a key from counting as an explicit choice.
  on(goodsDetail, ({ id, spec_sku }, { visitor }) => {
    const goods = catalogue.get(id)
    if (visitor) shop.history(visitor).set(goods, now())
    return record(goods, visitor, goods.variants.find(variant => variant.key && variant.key === spec_sku))
  })
  // Builds the same record without touching the history.
  on(goodsToBuyAgain, ({ id }, { visitor }) => record(catalogue.get(id), visitor))
  on(headerAndFooter, () => ({
    status: 0,
    header_type: 1,
    footer_type: 1,
    footer_status: 1,
    header_text: '<p style="text-align:center;color:#a08c6a">岚桥商城 · 全球直采 · 正品保障</p>',
    footer_text: '<p><strong>温馨提示</strong></p><p>商品图片仅供参考，请以收到的实物为准。进口商品包装更新较快，新旧包装随机发货。</p>',
  }))

  // Tells which items of another specification can still be combined with the chosen one; `type`
  // is that specification's position in `variant.items`. If item 11 is in stock with items 21 and
  // 22 at position 1, the answer is 21 and 22.
  on(matchingItems, ({ goods_id, spec_sku, type }) => {
    const variants = catalogue.get(goods_id).variants.filter(variant => variant.stock && variant.items.some(item => sameId(item.id, spec_sku)))
    // The set removes items that several variants share, and the filter drops variants that have
    // nothing at this position.
    return [...new Set(variants.map(variant => variant.items[Number(type)]?.id))].filter(Boolean).map(id => ({ id }))
  })
  on(skuPrice, ({ goods_id, goods_model_spec_item_arr, goods_num, ...requested }, { visitor }) => {
    const goods = catalogue.get(goods_id)
    // A variant's key is its item ids joined in order, so 11 and 21 are looked up as `11_21`; the
    // same ids in another order don't match.
    const variant = goods.variants.find(variant => variant.key === goods_model_spec_item_arr.join('_')) ?? refuse('该规格不存在，请重新选择')
    return price(goods, variant, count(goods_num), termsOf(requested), visitor)
  })
  // Prices each variant in stock for the same quantity and answers with the whole row of the
  // cheapest, not just its price. With nothing in stock there is no first row, and the request is
  // refused.
  on(lowestPrice, ({ goods_id, goods_num, ...requested }, { visitor }) => {
    const goods = catalogue.get(goods_id)
    const prices = goods.variants.filter(variant => variant.stock).map(variant => price(goods, variant, count(goods_num), termsOf(requested), visitor))
    // The promotional price counts where there is one. Prices are text in the row, so they go back
    // to cents to be compared as numbers.
    const lowest = (sku: Sent<typeof SkuPrice>) => cents(sku.promotional_spec_price ?? sku.spec_price)
    return prices.sort((a, b) => lowest(a) - lowest(b))[0] ?? refuse('商品已售罄')
  })

  // `toSorted` returns a copy, so the catalogue keeps its own order while best sellers come first
  // here.
  on(recommendedGoods, params => paginate(catalogue.all.toSorted((a, b) => b.sold - a.sold), params, 'limit').map(catalogue.row))
  on(regionTree, () => ({ list: regions }))
  on(regionOfVisitor, () => {
    // Every visitor is placed in this one region. The assertion holds only as long as the region
    // data contains this path.
    const region = findRegion('310000_310100_310115')!
    return { associated_path: pathOf(region), associated_path_alias: region.map(node => node.name).join('_') }
  })

  on(addFavourite, ({ target_id }, { shopper }) => {
    // The key is the product object from the catalogue, the same one that `record` tests for and
    // that `dropFavourite` deletes; a bare id would not be found.
    favourites(shopper).set(catalogue.get(target_id), now())
    return withMessage('收藏成功')
  })
  on(dropFavourite, ({ goods_id }, { shopper }) => {
    favourites(shopper).delete(catalogue.get(goods_id))
    return withMessage('已取消收藏')
  })

  on(showComments, ({ goods_id }) => {
    const goods = catalogue.get(goods_id)
    const { mark, rate, keywords } = reviews.summary(goods)
    // The page previews at most ten reviews; `commentList` pages through them and can narrow them
    // by keyword.
    return { goodsComment: { goods_mark: mark, goods_rate: rate, key_words_array: keywords }, goodsCommentList: reviews.of(goods).slice(0, 10).map(reviewRow) }
  })
  on(commentList, ({ goods_id, keywords, ...paging }) => paginate(reviews.of(catalogue.get(goods_id), keywords), paging, 'limit').map(reviewRow))
}
