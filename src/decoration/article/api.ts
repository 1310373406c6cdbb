/*
 * Declares the article's record and the four requests around it: one reads the article, the others
 * report a view or set the shopper's two marks. All of them are GET requests, including those that
 * change something.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, required, text } from '@/shell/schema'

const ArticleDetail = {
  id: required(id),
  title: text,
  create_time: number,
  views: number,
  /** HTML, possibly escaped once. */
  content: text,
  goods_list: list({ goods_id: required(id), image_url: text, goods_price: amount }),
  collection: flag,
  collection_total: number,
  likes: flag,
  likes_total: number,
}
export type Article = Infer<typeof ArticleDetail>
export const articleInfo = query<{ component_id?: string, id?: string }>('GET /api/v3/ArticleComponentInfo').returns(ArticleDetail)
export const articleView = mutation<{ article_id: Id }>('GET /api/v3/articleView', { quiet: true, affects: 'nothing' })
/**
 * `collection` is the state wanted, not a switch: 1 sets the mark and 0 withdraws it.
 */
export const articleCollection = mutation<{ article_id: Id, collection: 0 | 1 }>('GET /api/v3/articleCollection', { affects: 'sender' })
export const articleLikes = mutation<{ article_id: Id, likes: 0 | 1 }>('GET /api/v3/articleLikes', { affects: 'sender' })
