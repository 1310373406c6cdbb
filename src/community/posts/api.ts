/*
 * Declares the community's requests, with the schemas that their replies are read into. Types are
 * inferred from the schemas, so a field is added or changed in one place. Larger shapes spread
 * smaller ones: a post's detail contains its card, and a top comment contains a plain comment.
 * Code written for the smaller shape therefore accepts the larger too.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { id, list, mapped, number, optional, required, text } from '@/shell/schema'

/** The viewer's relation to a user. */
export const FollowStatus = { none: 0, followed: 1, mutual: 2 } as const
/**
 * `like` sends just an id, so this says whether the id is a post's or a comment's.
 */
export const LikeTargetType = { post: 1, comment: 2 } as const

interface Paging { page: number, limit: number }

/**
 * Keeps the day: "2026-01-31 08:05:00" becomes "2026-01-31".
 */
const date = mapped(text, time => time.slice(0, 10))

export const snsCategories = query('GET api/sns/categories/list').returns(list({ id: required(id), name: text }))

/** A post as a card. In `like_info` and its kin, 1 is on; a viewer who never tapped has none, which reads as 0. */
export const SnsPost = { id: required(id), images: list(text), title: text, user_name: text, user_avatar: text, like_info: { status: number }, like_num: number }
export type SnsPost = Infer<typeof SnsPost>

export const SnsPostDetail = {
  ...SnsPost,
  user_id: id,
  content: text,
  create_time: date,
  location: text,
  category_id: id,
  favorite_info: { status: number },
  favorites_num: number,
  follow_info: { status: number },
}
export type SnsPostDetail = Infer<typeof SnsPostDetail>

/** `category_id` 0 is the recommended posts. */
export const articles = query<Paging & { title: string, category_id: Id }>('GET api/sns/articles', { shared: true }).returns({ data: list(SnsPost) })
/**
 * The post may be absent from a successful reply, so callers must handle undefined as well as a
 * failure.
 */
export const articleDetail = query<{ id: Id }>('GET api/sns/articles/detail').returns(optional(SnsPostDetail))

export type Relation = 'user_pub' | 'user_fav' | 'user_like'
export const userArticles = query<Paging & { page_user_id: Id, type: Relation }>('GET /api/sns/articles/user_relation_articles').returns({ data: list(SnsPost) })

/**
 * `problemOf` demands pictures, a title and a text; the category and the location may be "".
 */
export interface PostForm { images: string[], title: string, content: string, category_id: Id, location: string }
/** Edits the post if there is an `id`. */
export const saveArticle = mutation<PostForm & { id?: number }>('POST api/sns/articles/create_or_update')
export const deleteArticle = mutation<{ id: Id }>('POST api/sns/articles/delete')

export const SnsComment = {
  id: required(id),
  /** In a reply: the top comment that it belongs to. */
  parent_id: id,
  from_user_id: id,
  from_user_name: text,
  from_user_avatar: text,
  to_user_name: text,
  content: text,
  create_time: date,
  location: text,
  is_like: number,
  like_num: number,
}
export type SnsComment = Infer<typeof SnsComment>

/** `reply` holds the first replies, whoever they answer. */
export const TopComment = { ...SnsComment, reply: list(SnsComment), reply_total: number }
export type TopComment = Infer<typeof TopComment>

/**
 * The replies that arrive inside a top comment count as page 1, so `replyList` goes on from page
 * 2. Both requests must use this size, or replies would be skipped or repeated: seven come as 3, 3
 * and 1.
 */
export const REPLIES_PER_PAGE = 3
export const commentList = query<Paging & { article_id: Id, reply_num: number }>('GET api/sns/comments').returns({ count: number, data: list(TopComment) })
export const replyList = query<Paging & { parent_id: Id }>('GET api/sns/comments/reply_list').returns({ data: list(SnsComment) })

export const createComment = mutation<{
  location: string
  article_id: Id
  /** Both are 0 for a comment on the post. */
  parent_id: Id
  /**
   * The comment being answered, which may itself be a reply; `parent_id` is then still the top
   * comment above it.
   */
  reply_comment_id: Id
  content: string
  from_user_id?: Id
  from_user_name?: string
  from_user_avatar?: string
  /**
   * Set for a comment on the post too, where it is the post's author.
   */
  to_user_id: Id
  to_user_name: string
  to_user_avatar: string
}>('POST api/sns/comments/create')

/**
 * `is_like` is the state wanted, not a request to flip the present one.
 */
export const like = mutation<{ target_id: Id, target_type: 1 | 2, is_like: 0 | 1 }>('POST /api/sns/user/like', { affects: 'sender' })
export const favourite = mutation<{ article_id: Id, status: 0 | 1 }>('POST api/sns/user/favorites', { affects: 'sender' })
/** Replies with the new `FollowStatus`. */
export const follow = mutation<{ followed_user_id: Id, status: 0 | 1 }>('POST api/sns/user/follow').returns(number)

/** `location` is "latitude,longitude". The reply is a `Place`, or with `get_poi` a list of `PlaceNames`. */
export const lookUpLocation = query<{ location: string, type: 1, get_poi?: 1, poi_options?: string }>('POST api/sns/user/location')
/**
 * `lookUpLocation` declares no reply schema, because the shape depends on `get_poi`. The caller
 * has to `parse` the data with the schema that fits its request.
 */
export const Place = { ad_info: { city: text } }
export const PlaceNames = list(text)

const SnsUser = { id: required(id), avatar: text, username: text, description: text }

export const NO_SUCH_USER = 400
export const userPage = query<{ page_user_id: Id }>('GET /api/sns/user/page_info')
  .returns(optional({ ...SnsUser, follow_status: number, follow_count: number, fans_count: number, likes_and_fav_count: number }))
export const updateDescription = mutation<{ description: string }>('POST /api/update_user_desc')

/**
 * One row shape for the three lists below lets `FOLLOW_TABS` treat their endpoints alike.
 */
const UserRows = list({ ...SnsUser, status: number })
export type UserRow = Infer<typeof UserRows>[number]
export interface UserFilter { page_user_id?: Id, user_name?: string }
export const follows = query<Paging & UserFilter>('GET /api/sns/user/follows').returns(UserRows)
export const fans = query<Paging & UserFilter>('GET /api/sns/user/fans').returns(UserRows)
/**
 * Takes no `UserFilter`, so its tab can't be searched.
 */
export const recommendedUsers = query<Paging>('GET /api/sns/user/follow_recommend').returns(UserRows)
