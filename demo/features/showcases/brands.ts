/*
 * Serves two showcase areas, one for newly arrived brands and one for the shop's own brand. Each
 * function builds its lasting data once (videos or coupons), registers a handler that puts the
 * page together on request, and returns that data for its caller. Goods mostly come from named
 * groups or from a search by brand name, so the Chinese names in the tables double as lookup keys
 * and can't be reworded on their own.
 */
import { yuan } from '@/common/utils/money'
import { newBrands } from '@/showcases/new-brands/api'
import { ownBrand } from '@/showcases/own-brand/api'
import { DAY, now } from '#demo/core/clock'
import type { Demo } from '#demo/index'
import { heading, hero } from '#demo/media/campaigns'
import { tile } from '#demo/media/tiles'
import type { Sources } from './sources'
import { idsOf } from './sources'

/** Returns the area's videos, for the feature that plays them. */
export function serveNewBrands({ on, goods: catalogue, seeds }: Demo, { group }: Sources) {
  const art = { color: '#2b2560', textColor: '#f3ecff' }
  // Matches part of the brand's name, so a story's title must occur in the name of its brand.
  // Without a match the story's goods list is empty and its video has no goods.
  const ofBrand = (name: string) => catalogue.all.filter(goods => goods.brand.name.includes(name))
  const stories = [
    { title: '北境', line: '来自丹麦的极简生活', hue: 190, label: 'NORDLYS', things: ['diffuser', 'scentedCandle', 'snowflake'] },
    { title: '瑞林', line: '首尔实验室护肤', hue: 345, label: 'SEORIN', things: ['serum', 'sachet', 'cherry-blossom'] },
    { title: '声诺', line: '柏林的声音工坊', hue: 230, label: 'SONORA', things: ['headset', 'speaker', 'musical-notes'] },
    { title: '塔斯曼', line: '新西兰纯净牧场', hue: 150, label: 'TASMAN', things: ['jar', 'pills', 'honeybee'] },
  ]
  // Title and line are taken out of the cover's settings, so the tile is drawn without that text.
  // The first three stories become videos 9101 to 9103, each tied to the first goods of its brand.
  const videos = stories.slice(0, 3).map(({ title, line, ...cover }, i) => ({ id: 9101 + i, title: `${title}：${line}`, cover: tile({ ...cover, size: [420, 280] }), goods: ofBrand(title)[0] }))
  const { roseParfum, handbag, camera, cream, scarf } = seeds.goods

  // The reply leaves out each video's goods; those go to the caller through the returned array.
  on(newBrands, () => ({
    data: {
      color: art.color,
      banner_image: hero({ ...art, hue: 265, kicker: 'NEW BRANDS', title: '新锐品牌', line: '小众宝藏 · 抢先体验', backdrop: 'orbits', things: ['flacon', 'headset', 'wristwatch', 'ringed-planet', 'rocket'], label: 'NORDLYS' }),
      area_image: tile({ size: [702, 180], hue: 262, title: '本月 4 个新品牌入驻', line: '买手全球甄选 首发包邮', things: ['gem-stone', 'sparkles'], vivid: true }),
      good_thing_logo: heading('新锐好物', 'NEW ARRIVALS', art.textColor),
      video_logo: heading('品牌故事', 'BRAND STORIES', art.textColor),
      want_buy_logo: heading('猜你想买', 'FOR YOU', art.textColor),
      want_buy_status: 1,
      want_buy_type: 0,
      want_buy_id: group('本周精选').id,
    },
    good_banner: [roseParfum, handbag, camera, cream, scarf].map(goods => ({ goods_id: goods.id, goods_image: goods.pictures[0] })),
    good_thing: stories.map((story, id) => ({ id, title: story.title, image: tile({ ...story, size: [702, 220] }), type: 1 as const, group_category_id: idsOf(ofBrand(story.title)) })),
    video_list: videos.map(({ id, title, cover }) => ({ id, video_title: title, video_image: cover })),
  }))
  return videos
}

/** Returns the area's coupons. */
export function serveOwnBrand({ on, coupons }: Demo, { group, category }: Sources) {
  // Fixed at set-up and shared by both coupons, so the dates sent to the page are the ones the
  // coupons were created with.
  const valid = { from: now() - DAY, until: now() + 60 * DAY }
  // Amounts are in cents: the first coupon takes 9.50 yuan off from 129 yuan, the second 20 yuan
  // off from 199.
  const offers = [
    coupons.add({ title: '自有品牌通用券', amount: 950, minimum: 12_900, scope: {}, valid, explain: '全场商品可用。', left: 2000, open: false }),
    coupons.add({ title: '自有品牌美食券', amount: 2000, minimum: 19_900, scope: { category: category('环球美食') }, valid, explain: '仅限环球美食类商品使用。', left: 2000, open: false }),
  ]
  const color = '#f7e6d3'

  // `offers` is read on each request, so removing an entry from the returned array takes that
  // coupon off the page. A coupon scoped to a category is sent as type 3 with the category's id,
  // any other as type 1. `received` turns whether the visitor holds the coupon into 1 or 0.
  on(ownBrand, (_, { visitor }) => ({
    customBrandSetting: {
      background_type: 1,
      background_color: color,
      publicity_map: hero({ color, textColor: '#6d3b17', hue: 22, kicker: 'LANQIAO SELECT', title: '岚桥优选', line: '源头工厂 · 自有好物', backdrop: 'arches', things: ['box', 'pouch', 'pump', 'scentedCandle', 'herb'], label: 'LANQIAO' }),
      coupon_switch: 1,
      goods_switch: 1,
    },
    customBrandCoupon: offers.map(offer => ({
      coupon_id: offer.id,
      money: yuan(offer.amount),
      threshold_money_text: `满${offer.minimum / 100}元可用`,
      use_time: valid.from,
      end_time: valid.until,
      received: Number(coupons.holds(visitor, offer)),
      ...offer.scope.category ? { type: 3, goods_category_id: offer.scope.category.id, goods_category_level: 1 } : { type: 1 },
    })),
    customBrandGoods: Object.entries({ 店主力荐: '本周精选', 厨房好味: '环球寻味', 日常护理: '焕肤好物', 轻装出行: '出行装备', 心意礼物: '送礼专区' })
      .map(([goods_title, name], id) => ({ id, goods_title, type: 1, goods_type_id: group(name).id })),
  }))
  return offers
}
