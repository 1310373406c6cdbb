import type { Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'
import type { ReviewKeyword } from '../api'

export interface GoodsReview {
  id: number
  user_avatar: string
  username: string
  comment_content: string
  /** Pictures, and videos by their ".mp4". */
  comment_image: string[] | null
  /** Seconds. */
  comment_time: number
  spec_sku_name: string
  reply_content: string
}

export interface ReviewSummary { goods_mark: number, goods_rate: number, key_words_array: ReviewKeyword[] }

/** The summary with the first ten reviews. */
export const showComments = get<{ goodsComment: ReviewSummary, goodsCommentList: GoodsReview[] }, { goods_id: Id }>('/api/v3/showComment')
export const commentList = post<GoodsReview[], { goods_id: Id, keywords: string, page: number, limit: number }>('/api/v3/goodsCommentList')
