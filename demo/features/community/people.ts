/*
 * Serves profiles, lists of users and the follow button from the shared network. A requested id is
 * first turned into a shopper, then follows, fans and posts are worked out afresh from the sets,
 * so no counter has to be kept in step. The status in a row is that of the visitor towards that
 * user, not of the person whose page is open.
 */
import { sumBy } from '#demo/core/sum'
import * as api from '@/community/posts/api'
import type { Id } from '@/shell/schema'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import type { Network, Post } from './network'
import { setMember } from './network'
import { postCard } from './posts'

/**
 * Picks the posts for a tab of a user's page. Being a `Record` over the relation type, it fails
 * type checking when a relation is added without a test here.
 */
const RELATIONS: Record<api.Relation, (post: Post, user: Shopper) => boolean> = {
  user_pub: (post, user) => post.author === user,
  user_fav: (post, user) => post.favourites.has(user),
  user_like: (post, user) => post.likes.has(user),
}

/** Profiles and follows. `members` are the people whom the shop recommends. */
export function servePeople({ on, shoppers }: Demo, { posts, profileOf, isFollowing, followStatus }: Network, members: Shopper[]) {
  const userOf = (id: Id | undefined) => shoppers.byId(id) ?? refuse('用户不存在', api.NO_SUCH_USER)
  // A set keeps the order of insertion, so reversing a copy puts the latest follow first.
  const followsOf = (user: Shopper) => [...profileOf(user).follows].reverse()
  // Fans are not stored; they are found by asking every shopper, which keeps both directions
  // consistent.
  const fansOf = (user: Shopper) => shoppers.all.filter(other => isFollowing(other, user))
  const summary = (user: Shopper) => ({ id: user.id, avatar: user.avatar, username: user.username, description: profileOf(user).description })
  const rows = (users: Shopper[], paging: { page: number, limit: number }, viewer?: Shopper) =>
    paginate(users, paging, 'limit').map(user => ({ ...summary(user), status: followStatus(viewer, user) }))

  on(api.userPage, ({ page_user_id }, { visitor }) => {
    const user = userOf(page_user_id)
    return {
      ...summary(user),
      follow_status: followStatus(visitor, user),
      follow_count: followsOf(user).length,
      fans_count: fansOf(user).length,
      likes_and_fav_count: sumBy(posts.filter(post => post.author === user), post => post.likes.size + post.favourites.size),
    }
  })

  on(api.userArticles, ({ page_user_id, type, ...paging }, { visitor }) => {
    const user = userOf(page_user_id)
    return { data: paginate(posts.filter(post => RELATIONS[type](post, user)), paging, 'limit').map(post => postCard(post, visitor)) }
  })

  on(api.updateDescription, ({ description }, { shopper }) => {
    // Exactly 40 passes. `length` counts UTF-16 units, so many emoji take two.
    if (description.length > 40) refuse('简介不能超过40个字')
    profileOf(shopper).description = description
    return withMessage('修改成功')
  })

  for (const [endpoint, usersOf] of [[api.follows, followsOf], [api.fans, fansOf]] as const) {
    // The name filter runs before paging. An empty name matches everybody, because each string
    // includes the empty one.
    on(endpoint, ({ page_user_id, user_name = '', ...paging }, { visitor }) =>
      rows(usersOf(userOf(page_user_id)).filter(user => user.username.includes(user_name.trim())), paging, visitor))
  }
  // Relies on `FollowStatus.none` being falsy: whoever the visitor already follows drops out, as
  // does the visitor.
  on(api.recommendedUsers, (paging, { visitor }) => rows(members.filter(user => user !== visitor && !followStatus(visitor, user)), paging, visitor))

  on(api.follow, ({ followed_user_id, status }, { shopper }) => {
    const user = userOf(followed_user_id)
    if (user === shopper) refuse('不能关注自己')
    setMember(profileOf(shopper).follows, user, status)
    return followStatus(shopper, user)
  })
}
