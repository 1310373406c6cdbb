/*
 * Maps scenario names to demo pages: a route, in some cases a shopper to act as, the query or
 * storage the page starts from, and a text that it shows. Where a value comes from seeded data,
 * the entry takes a function of the shop, so ids are read from the built community instead of
 * being written here. Posts and videos are picked by position, so the seeding order decides what
 * these entries open.
 */
import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'
import community from './index'

const blogger = (shop: Demo) => shop.use(community).blogger
/**
 * Posts run newest first: 0 is the newest, 1 is the blogger's, and -1 is the oldest. The `!` only
 * quiets the type checker; a position out of range gives undefined.
 */
const post = (shop: Demo, position: number) => shop.use(community).network.posts.at(position)!
/**
 * No viewer is passed to `videoRecord`, so these records have `like_status` 0.
 */
const firstVideos = (shop: Demo) => {
  const { videos, videoRecord } = shop.use(community)
  return videos.slice(0, 10).map(video => videoRecord(video))
}

export default defineExamples({
  'home': { route: '/pages_distribution/microcommunity/microcommunity', as: blogger, shows: '空瓶记' },
  'post': { route: '/pages_distribution/microcommunity/postDetails', query: shop => ({ post_id: post(shop, 0).id }), shows: '查看全部' },
  'own-post': { route: '/pages_distribution/microcommunity/postDetails', as: blogger, query: shop => ({ post_id: post(shop, 1).id }), shows: '编辑' },
  'post-without-pictures': { route: '/pages_distribution/microcommunity/postDetails', query: shop => ({ post_id: post(shop, -1).id }), shows: '送长辈' },
  'publish': { route: '/pages_distribution/microcommunity/publishpost', as: blogger, shows: '杭州' },
  'edit': {
    route: '/pages_distribution/microcommunity/publishpost',
    as: blogger,
    query(shop) {
      // The post has to be the blogger's, because saving an edit refuses anyone but the author.
      const { id, images, title, content, category, location } = post(shop, 1)
      return { id, images: JSON.stringify(images), title, content, category_id: category, location }
    },
    shows: '旅行日记',
  },
  'own-page': { route: '/pages_distribution/microcommunity/my', as: blogger, shows: '一只登机箱' },
  'user-page': { route: '/pages_distribution/microcommunity/my', query: shop => ({ userid: post(shop, 0).author.id }), shows: '空瓶记' },
  'follows': { route: '/pages_distribution/microcommunity/myList', as: blogger, query: { type: 0 }, shows: '互相关注' },
  'fans': { route: '/pages_distribution/microcommunity/myList', as: blogger, query: { type: 1 }, shows: '回粉' },

  'find': { route: '/pages_cart/find/find', as: blogger, shows: '三分钟护肤' },
  'video-search': { route: '/pages_cart/search_video/search_video', storage: { searchLocal: '护肤-咖啡-海岛' }, shows: '咖啡' },
  'single-video': { route: '/pages_cart/video/video', as: blogger, query: shop => ({ id: shop.use(community).videos[0].id, fromcuttint: 1 }), shows: '三分钟护肤' },
  'feed': { route: '/pages_cart/video/video', as: blogger, query: { currentIndex: 2, page: 1 }, storage: shop => ({ video_list_category_0: firstVideos(shop) }), shows: '海岛五天' },
  'wall-feed': { route: '/pages_cart/video/video1_app', as: blogger, query: { currentIndex: 1, page: 1 }, storage: shop => ({ video_list_category_0: firstVideos(shop) }), shows: '微醺配方' },
  'liked-feed': {
    route: '/pages_cart/video/video2',
    as: blogger,
    query: { currentIndex: 0, page: 1 },
    // Positions 1 to 3 are the wine, suitcase and coffee films, so `currentIndex` 0 opens the wine
    // one. The wrapper repeats the shape of the `likedVideos` answer.
    storage: shop => ({ video_list_category_0: firstVideos(shop).slice(1, 4).map((video, i) => ({ id: i + 1, GetShopVideo: video, like_status: 1, goods: video.goods })) }),
    shows: '微醺配方',
  },

  // The rooms come a second later.
  'live': { route: '/pages_cart/live_list/live_list', as: blogger, shows: '看直播' },
})
