/*
 * Builds the community of the demo shop: it creates the people, fills one network with their posts
 * and follows, and registers the request handlers that read and change it. The handlers for posts,
 * comments and people share that one network object, so a change made through one shows in the
 * others. Videos share only the people, and live rooms use neither.
 */
import { defineFeature } from '#demo/core/features'
import { addAccount, addCrowd, avatar } from '#demo/seeds/people'
import { serveLiveRooms } from './live'
import { createNetwork } from './network'
import { servePeople } from './people'
import { serveComments, servePosts } from './posts'
import { seedCommunity } from './seeds'
import { serveVideos } from './videos'

/** Posts, short videos and live rooms. */
export default defineFeature((shop) => {
  const blogger = addAccount(shop, 'a blogger with posts, fans and liked videos', { username: '夏天的风', user_phone: '13519001900', avatar: avatar('woman-curly-hair', 190) })
  const crowd = addCrowd(shop, 23)
  crowd[10].avatar = ''

  const network = createNetwork()
  seedCommunity(network, blogger, crowd)
  servePosts(shop, network)
  serveComments(shop, network)
  servePeople(shop, network, [blogger, ...crowd])

  shop.decoration.addLinks(
    'home',
    { title: '种草社区', url: '/pages_distribution/microcommunity/microcommunity', icon: 'seedling', hue: 120 },
    { title: '短视频', url: '/pages_cart/find/find', icon: 'clapper-board', hue: 260 },
    { title: '直播间', url: '/pages_cart/live_list/live_list', icon: 'studio-microphone', hue: 345 },
  )
  shop.decoration.addLinks(
    'tools',
    { title: '我的帖子', url: '/pages_distribution/microcommunity/my', icon: 'memo', hue: 40 },
    { title: '喜欢的视频', url: '/pages_cart/video/video2', icon: 'sparkling-heart', hue: 340 },
  )

  // This is what `shop.use(community)` hands to the examples; `videos` and `videoRecord` arrive
  // through the spread.
  return { blogger, crowd, network, ...serveVideos(shop, blogger, crowd), rooms: serveLiveRooms(shop) }
})
