/*
 * Describes reviews and the two requests that bring them. `showComments` answers with the rating
 * and the opening reviews together, `commentList` with a bare list of the same records, so one
 * list on a page can take both.
 */
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { id, list, number, optional, text } from '@/shell/schema'
import { ReviewSummary } from '../api'

export const GoodsReview = {
  id,
  user_avatar: text,
  username: text,
  comment_content: text,
  /** URLs of pictures, and of videos (".mp4"). */
  comment_image: list(text),
  /** Seconds. */
  comment_time: number,
  spec_sku_name: text,
  reply_content: text,
}
export type GoodsReview = Infer<typeof GoodsReview>

const Rating = { ...ReviewSummary, goods_mark: number }
export type Rating = Infer<typeof Rating>

/** The rating with the first ten reviews. */
export const showComments = query<{ goods_id: Id }>('GET /api/v3/showComment').returns({ goodsComment: optional(Rating), goodsCommentList: list(GoodsReview) })
/**
 * An empty `keywords` asks for the unfiltered list, as when a chosen keyword is dropped again.
 */
export const commentList = query<{ goods_id: Id, keywords: string, page: number, limit: number }>('POST /api/v3/goodsCommentList').returns(list(GoodsReview))
