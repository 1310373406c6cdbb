/*
 * Writes reviews by arithmetic on the goods' id and the review's number instead of at random, so
 * the same assortment gives the same texts, marks and names each time.
 */
import type { Goods } from '../core/goods'
import type { Shop } from '../core/shop'
import { now } from '../core/clock'
import { picture } from '../media/pictures'
import { variantName } from '../records/variant-name'

const NAMES = ['林小满', 'Anna', '陈先生', '小鹿妈妈', '王', 'Leo张', '阿柚', '北方的鱼', '周末见', '木木']
/**
 * The first entry is blank, for reviewers without a picture.
 */
const AVATARS = ['', ...['cat-face', 'dog-face', 'panda', 'sunflower', 'fox', 'tulip'].map((face, i) => picture(face, { hue: i * 60, w: 120, h: 120, scale: 0.76 }))]
const TEXTS = [
  '正品，扫码能查到，包装好，物流快。',
  '第三次回购了，一直用这一款，很放心。',
  '物流快，第二天就到了，客服也很耐心。',
  '性价比不错，比专柜便宜不少，日期也新鲜。',
  '很好用，家里人都喜欢，会推荐给朋友。',
  '包装好，外盒没有压坏，送人也合适。',
  '整体满意，就是盒子比想象中小一点。',
  '活动价入的，正品无疑，下次还来。',
]

/** Reviews in proportion to sales. The `named` goods get up to three pages; the rest get few, to keep `createDemo` fast. */
export function seedReviews({ goods, reviews }: Shop, named: Goods[]) {
  for (const one of goods.all) {
    // One review for every 900 sold, up to the cap: 5_000 sold gives 5 for a named goods and 2 for
    // another. Below 900 there are none.
    const count = Math.min(named.includes(one) ? 23 : 2, Math.floor(one.sold / 900))
    for (let i = 0; i < count; i++) {
      const pick = one.id * 7 + i * 5
      const variant = one.variants[pick % one.variants.length]
      // Name and avatar share one index, so a name keeps its avatar. Every fourth review has
      // pictures, and the first also has the video if there is one. Later numbers are older.
      reviews.add({
        goods: one,
        mark: pick % 9 ? 5 : 3,
        username: NAMES[(one.id + i * 3) % NAMES.length],
        user_avatar: AVATARS[(one.id + i * 3) % NAMES.length % AVATARS.length],
        comment_content: TEXTS[pick % TEXTS.length],
        comment_image: i % 4 ? [] : [...i || !one.video ? [] : [one.video], ...one.pictures.slice(0, 1 + pick % 3)],
        comment_time: now() - (i * 3 + 1) * 71_000,
        spec_sku_name: variantName(one, variant),
        reply_content: i % 6 ? '' : '感谢您的支持，欢迎再次光临岚桥商城！',
      })
    }
  }
}
