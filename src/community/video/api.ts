import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'

/** Videos are cached and then parsed again, so the name is decoded only where it is shown. */
const VideoGoods = { goods_id: required(id), goods_img: text, goods_name: text, GetGoodsSpecPrice: { selling_price: amount } }
export type VideoGoods = Infer<typeof VideoGoods>

export const ShopVideo = {
  id: required(id),
  video_title: text,
  video_image: text,
  aly_video_url: text,
  like_num: number,
  /** 1 liked, 0 not. Any other value can't be changed. */
  like_status: number,
  comment_num: number,
  goods: list(VideoGoods),
}
export type ShopVideo = Infer<typeof ShopVideo>

/** `id` is the like's own. `like_status` and `goods` count here, not in the video. */
export const VideoLikeRow = { id, GetShopVideo: required(ShopVideo), like_status: number, goods: list(VideoGoods) }
export type VideoLikeRow = Infer<typeof VideoLikeRow>

export const PAGE_SIZE = 10

export const videoCategories = query('GET /api/VideoCategoryList').returns(list({ id: required(id), v_category_name: text }))
/** Of one category ("" or 0: of all), or those with a word in their title. */
export const videoList = query<{ limit: number, page?: number, video_category_id?: Id, video_title?: string }>('GET api/CateGoryVideoList', { ignoreCode: true, shared: true })
  .returns({ count: number, data: list(ShopVideo) })
export const likedVideos = query<{ page: number, limit: number }>('GET api/UserLikeVideo', { ignoreCode: true }).returns({ count: number, list: list(VideoLikeRow) })
export const videoDetail = query<{ id: Id }>('GET /api/VideoDetail').returns(optional(ShopVideo))

/** `is_status` 1 likes, 2 withdraws the like. */
export const likeVideo = mutation<{ state: 1, id: Id, is_status: 1 | 2 }>('GET api/ShopVideoLike', { affects: 'sender' })

/** `state` 1: the viewer may delete it. */
const VideoComment = { id: required(id), avatar: text, username: text, create_time: text, content: text, state: flag }
export type VideoComment = Infer<typeof VideoComment>

/** The server takes the page size under either name. */
export interface CommentPaging { size?: number, limit?: number, content?: '' }
export const videoComments = query<{ shop_video_id: Id, page: 1 } & CommentPaging>('GET api/VideoCommentList').returns({ list: list(VideoComment), count: number })
export const createVideoComment = mutation<{ shop_video_id: Id, content: string, user_pid?: Id }>('POST /api/VideoCommentCreate', { affects: 'sender' })
export const deleteVideoComment = mutation<{ id: Id }>('GET api/DelVideoComment', { affects: 'sender' })
