/*
 * Serves posts and their discussions, turning network objects into the rows the app expects.
 * Reading handlers take a `visitor`, who may be absent, and then the marks for likes, favourites
 * and follows come out empty. Writing handlers take a `shopper` and check the input before they
 * touch the network, so a refused request leaves it unchanged. Order comes from the network: posts
 * and top comments newest first, replies oldest first.
 */
import { sumBy } from '#demo/core/sum'
import type { SnsComment, SnsPost } from '@/community/posts/api'
import * as api from '@/community/posts/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import type { Comment, Network, Post } from './network'
import { setMember } from './network'

/**
 * Null, not a status of 0, stands for "not marked", also when nobody is signed in.
 */
const infoOf = (shoppers: Set<Shopper>, viewer?: Shopper) => viewer && shoppers.has(viewer) ? { status: 1 } : null

export const postCard = ({ id, images, title, author, likes }: Post, viewer?: Shopper) =>
  ({ id, images, title, user_name: author.username, user_avatar: author.avatar, like_info: infoOf(likes, viewer), like_num: likes.size } satisfies Sent<typeof SnsPost>)

/**
 * Serves top comments and replies alike; a `parent_id` of 0 marks a top comment.
 */
const commentRow = ({ id, parent, author, to, content, at, location, likes }: Comment, viewer?: Shopper) => ({
  id,
  parent_id: parent?.id ?? 0,
  from_user_id: author.id,
  from_user_name: author.username,
  from_user_avatar: author.avatar,
  to_user_name: to?.username,
  content,
  create_time: clockTime(at),
  location,
  is_like: infoOf(likes, viewer) ? 1 : 0,
  like_num: likes.size,
} satisfies Sent<typeof SnsComment>)

export function servePosts({ on }: Demo, network: Network) {
  // Compares shopper objects, not ids, so `author` has to be the very object that the request
  // supplies.
  function ownPost(id: Id, shopper: Shopper) {
    const post = network.post(id)
    return post.author === shopper ? post : refuse('只能修改或删除自己的帖子')
  }

  on(api.snsCategories, () => network.categories)

  on(api.articles, ({ title, category_id, ...paging }, { visitor }) => {
    // A category id that is missing, 0 or not a number turns the category filter off, since
    // `Number` then gives a falsy value.
    const found = network.posts.filter(post => (!Number(category_id) || sameId(post.category, category_id)) && post.title.includes(title.trim()))
    return { data: paginate(found, paging, 'limit').map(post => postCard(post, visitor)) }
  })

  on(api.articleDetail, ({ id }, { visitor }) => {
    const post = network.post(id)
    return {
      ...postCard(post, visitor),
      user_id: post.author.id,
      content: post.content,
      create_time: clockTime(post.at),
      location: post.location,
      category_id: post.category,
      favorite_info: infoOf(post.favourites, visitor),
      favorites_num: post.favourites.size,
      follow_info: visitor ? { status: network.followStatus(visitor, post.author) } : null,
    }
  })

  on(api.saveArticle, ({ id, category_id, images, title, content, location }, { shopper }) => {
    const category = network.categories.find(one => sameId(one.id, category_id)) ?? refuse('请选择分类')
    if (!images.length || images.length > 9) refuse('请上传1至9张图片')
    if (!title.trim() || !content.trim()) refuse('标题和正文不能为空')
    const fields = { images, title, content, location, category: category.id }
    // Only a missing id creates a post. An edit overwrites the fields in place, so the post keeps
    // its id, time, likes, comments and position in the list.
    if (id === undefined) network.publish({ ...fields, author: shopper })
    else Object.assign(ownPost(id, shopper), fields)
  })

  // `ownPost` returns an element of `posts` or refuses, so `indexOf` cannot give -1 here, which
  // would make `splice` remove the last post.
  on(api.deleteArticle, ({ id }, { shopper }) => void network.posts.splice(network.posts.indexOf(ownPost(id, shopper)), 1))

  on(api.like, ({ target_id, target_type, is_like }, { shopper }) =>
    setMember((target_type === api.LikeTargetType.post ? network.post(target_id) : network.comment(target_id)).likes, shopper, is_like))
  on(api.favourite, ({ article_id, status }, { shopper }) => setMember(network.post(article_id).favourites, shopper, status))

  // Three answers: the visitor's city when no places are asked for, places nearby when a location
  // is given, and otherwise a list of cities.
  on(api.lookUpLocation, ({ location, get_poi }) => {
    if (!get_poi) return { ad_info: { city: '上海市' } }
    return location ? ['静安寺', '静安公园', '愚园路', '南京西路', '常德公寓'] : ['上海', '北京', '杭州', '成都', '广州', '三亚', '厦门']
  })
}

export function serveComments({ on }: Demo, network: Network) {
  on(api.commentList, ({ article_id, reply_num, ...paging }, { visitor }) => {
    const { comments } = network.post(article_id)
    // `count` includes replies: three top comments with 2, 0 and 1 replies make 6. Paging covers
    // top comments only, each with its first `reply_num` replies; `reply_total` lets the app offer
    // the rest through `replyList`.
    return {
      count: sumBy(comments, ({ replies }) => 1 + replies.length),
      data: paginate(comments, paging, 'limit').map(comment => ({
        ...commentRow(comment, visitor),
        reply: comment.replies.slice(0, Number(reply_num)).map(reply => commentRow(reply, visitor)),
        reply_total: comment.replies.length,
      })),
    }
  })

  on(api.replyList, ({ parent_id, ...paging }, { visitor }) =>
    ({ data: paginate(network.comment(parent_id).replies, paging, 'limit').map(reply => commentRow(reply, visitor)) }))

  // The writer is whoever holds the token, whatever the request says.
  on(api.createComment, ({ article_id, parent_id, reply_comment_id, content, location }, { shopper }) => {
    const post = network.post(article_id)
    const answered = reply_comment_id ? network.comment(reply_comment_id) : undefined
    // The answered comment must belong to the thread named by `parent_id`. For a reply that is its
    // top comment, for a top comment the comment itself.
    if (answered && !sameId((answered.parent ?? answered).id, parent_id)) refuse('回复的评论不存在')
    if (!content.trim()) refuse('评论内容不能为空')
    network.addComment(post, { author: shopper, content: content.trim(), location }, answered)
  })
}
