/*
 * Serves the short videos with their likes and comments, made from the films and the brand videos
 * of the showcases. The `videos` array is the shared state: handlers find a video in it, change
 * its likes or comments, and `record` turns it into a row for one viewer. Ids for the seeded films
 * and for comments come from one sequence, while brand videos keep the ids they have elsewhere.
 */
import { yuan } from '@/common/utils/money'
import * as api from '@/community/video/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, HOUR, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { cheapest } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import showcases from '#demo/features/showcases'
import type { Demo } from '#demo/index'
import { scene } from '#demo/media/scenes'
import { video as videoUrl } from '#demo/media/videos'
import type { Film } from './films'
import { BRAND_FILMS, FILM_SIZE, FILMS, VIDEO_CATEGORIES } from './films'
import { setMember } from './network'
import { nth, some } from './seeds'
import { REMARKS } from './stories'

interface Comment { id: number, author: Shopper, content: string, at: number }
interface Video { id: number, title: string, film: Film, goods: Goods[], likes: Set<Shopper>, comments: Comment[] }

/**
 * Likes depend on the viewer, so rows are made per request. The price is that of the cheapest
 * variant, or of the first one when `cheapest` finds none.
 */
const record = ({ id, title, film, goods, likes, comments }: Video, viewer?: Shopper) => ({
  id,
  video_title: title,
  video_image: scene(film, FILM_SIZE),
  aly_video_url: videoUrl(film.name),
  like_num: likes.size,
  like_status: viewer && likes.has(viewer) ? 1 : 0,
  comment_num: comments.length,
  goods: goods.map(one => ({ goods_id: one.id, goods_img: one.pictures[0], goods_name: one.name, GetGoodsSpecPrice: { selling_price: yuan((cheapest(one) ?? one.variants[0]).price) } })),
} satisfies Sent<typeof api.ShopVideo>)

function seedVideos({ seeds, use }: Demo, blogger: Shopper, crowd: Shopper[], nextId: () => number): Video[] {
  // Films come first, then the brand videos, paired with their films by position. Likes start at
  // 21 people for the first video and 6 plus the blogger for the second. Comments number 12, 0 and
  // 5 for the first three; the second comment of a video is the blogger's, and they are dated 1,
  // 6, 11 hours back, so the newest stands first.
  return [
    ...FILMS.map(film => ({ id: nextId(), title: film.title, film, goods: film.goods.map(key => seeds.goods[key]) })),
    ...use(showcases).brandVideos.map(({ id, title, goods }, i) => ({ id, title, film: nth(BRAND_FILMS, i), goods: [goods] })),
  ].map((video, n) => ({
    ...video,
    likes: new Set([...some(crowd, (n * 9 + 21) % 24, n), ...n % 2 ? [blogger] : [], ...n === 2 ? [blogger] : []]),
    comments: Array.from({ length: (n * 5 + 12) % 17 % 13 }, (_, i) => ({ id: nextId(), author: i === 1 ? blogger : nth(crowd, n + i), content: nth(REMARKS, n + i), at: now() - (i * 5 + 1) * HOUR })),
  }))
}

export function serveVideos(shop: Demo, blogger: Shopper, crowd: Shopper[]) {
  const { on } = shop
  const nextId = idSequence(700)
  const videos = seedVideos(shop, blogger, crowd, nextId)
  const videoOf = (id: Id) => videos.find(video => sameId(video.id, id)) ?? refuse('视频不存在或已下架')

  on(api.videoCategories, () => VIDEO_CATEGORIES.map((v_category_name, i) => ({ id: i + 1, v_category_name })))
  on(api.videoDetail, ({ id }, { visitor }) => record(videoOf(id), visitor))

  on(api.videoList, ({ video_category_id, video_title = '', page = 1, limit }, { visitor }) => {
    // Ids are positions plus one: 3 gives the category at position 2. Id 1, or none, gives false
    // and lets all videos through, while an id past the end gives undefined, which matches no
    // film.
    const category = Number(video_category_id) > 1 && VIDEO_CATEGORIES[Number(video_category_id) - 1]
    const found = videos.filter(({ film, title }) => (category === false || film.category === category) && title.includes(video_title.trim()))
    return { count: found.length, data: paginate(found, { page, limit }, 'limit').map(video => record(video, visitor)) }
  })

  on(api.likedVideos, (paging, { shopper }) => {
    const liked = videos.filter(video => video.likes.has(shopper))
    const list = paginate(liked, paging, 'limit').map((video) => {
      // The liked list wants the like mark and the goods beside the video, not inside it.
      const { like_status, goods, ...GetShopVideo } = record(video, shopper)
      // This id is the place among all videos, so it stays the same when other likes come or go.
      // The video's own id is inside `GetShopVideo`.
      return { id: videos.indexOf(video) + 1, GetShopVideo, like_status, goods }
    })
    return { count: liked.length, list }
  })

  // Compared with 1 first, because `setMember` would take the text '0' as a yes.
  on(api.likeVideo, ({ id, is_status }, { shopper }) => setMember(videoOf(id).likes, shopper, Number(is_status) === 1))

  // The page size may arrive as `size` or as `limit`; `size` wins when both are sent.
  on(api.videoComments, ({ shop_video_id, page, limit = 0, size = limit }, { visitor }) => {
    const { comments } = videoOf(shop_video_id)
    const shown = paginate(comments, { page, size }, 'size')
    return {
      count: comments.length,
      list: shown.map(({ id, author, content, at }) => ({ id, avatar: author.avatar, username: author.username, create_time: clockTime(at), content, state: Number(author === visitor) })),
    }
  })

  on(api.createVideoComment, ({ shop_video_id, content }, { shopper }) => {
    if (!content.trim()) refuse('评论不能为空')
    // Added at the front to keep the newest first, as the seeded comments are.
    videoOf(shop_video_id).comments.unshift({ id: nextId(), author: shopper, content, at: now() })
    return withMessage('评论成功')
  })

  on(api.deleteVideoComment, ({ id }, { shopper }) => {
    const isIt = (comment: Comment) => sameId(comment.id, id)
    // The request names only the comment, so its video is searched for.
    const video = videos.find(({ comments }) => comments.some(isIt)) ?? refuse('评论不存在或已删除')
    if (video.comments.find(isIt)!.author !== shopper) refuse('只能删除自己的评论')
    // Puts a new array in place, so code that kept the old `comments` would not see the removal.
    video.comments = video.comments.filter(comment => !isIt(comment))
  })

  return { videos, videoRecord: record }
}
