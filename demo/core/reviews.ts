/*
 * Holds the reviews of all goods in one list and derives the rest from it on each call: a
 * product's reviews, optionally by keyword, and its average mark, share of good reviews and
 * keyword counts. Nothing is cached, so a new review counts at once.
 */
import type { GoodsReview } from '@/goods/comments/api'
import type { Goods } from './goods'
import { now } from './clock'
import { idSequence } from './ids'
import { sumBy } from './sum'

export interface Review extends GoodsReview { goods: Goods, mark: number }

const KEYWORDS = ['正品', '物流快', '包装好', '好用', '味道', '回购', '性价比']

/** Reviews of goods, newest first. */
export function createReviews() {
  const all: Review[] = []
  const next = idSequence(4000)
  // The empty default keyword matches every review. filter returns a new array, so sorting leaves
  // `all` in the order of adding.
  const of = (goods: Goods, keyword = '') => all.filter(review => review.goods === goods && review.comment_content.includes(keyword)).sort((a, b) => b.comment_time - a.comment_time)

  return {
    all,
    of,
    add(fields: Pick<Review, 'goods' | 'mark' | 'username' | 'comment_content' | 'spec_sku_name'> & Partial<Review>): Review {
      // Fields given by the caller replace the defaults, but id comes last, so a passed id is
      // ignored.
      const review = { user_avatar: '', comment_image: [], comment_time: now(), reply_content: '', ...fields, id: next() }
      all.push(review)
      return review
    },
    summary(goods: Goods) {
      const reviews = of(goods)
      const good = reviews.filter(review => review.mark >= 4).length
      const marks = sumBy(reviews, review => review.mark)
      // Marks of 5, 4 and 2 give a mark of 3.7 (11 / 3, to one decimal) and a rate of 67, as two
      // of three are at least 4. Goods without reviews get 5 and 100, which also avoids dividing
      // by zero.
      return {
        count: reviews.length,
        mark: reviews.length ? Math.round(marks / reviews.length * 10) / 10 : 5,
        rate: reviews.length ? Math.round(good / reviews.length * 100) : 100,
        keywords: KEYWORDS.map(keywords => ({ keywords, keywords_count: of(goods, keywords).length })).filter(chip => chip.keywords_count > 0),
      }
    },
  }
}
