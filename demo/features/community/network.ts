/*
 * Keeps the posts, comments and follows of the community in memory, and offers the lookups and
 * changes that the request handlers are built on. A top comment lives in its post and a reply in
 * its top comment, while a flat list also holds both kinds so that either can be found by id. The
 * lookups rely on `refuse` not returning, since callers use the result as a found item.
 */
import { FollowStatus } from '@/community/posts/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { perShopper } from '#demo/core/per-shopper'
import { refuse } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import { TOPICS } from './stories'

export interface Post {
  id: number
  author: Shopper
  title: string
  content: string
  images: string[]
  category: number
  location: string
  at: number
  likes: Set<Shopper>
  favourites: Set<Shopper>
  /** Top comments, the newest first. */
  comments: Comment[]
}

export interface Comment {
  id: number
  author: Shopper
  content: string
  location: string
  at: number
  likes: Set<Shopper>
  /** In a reply: its top comment, and the person answered. */
  parent?: Comment
  /**
   * Set for an answer to a top comment as well, not only for an answer to a reply.
   */
  to?: Shopper
  /** The oldest first. */
  replies: Comment[]
}

/** Posts, comments and who follows whom. */
export function createNetwork() {
  /** The newest first. */
  const posts: Post[] = []
  const comments: Comment[] = []
  const profileOf = perShopper(() => ({ description: '', follows: new Set<Shopper>() }))
  // Posts and comments draw from the same sequence.
  const nextId = idSequence(500)
  const isFollowing = (who: Shopper, whom: Shopper) => profileOf(who).follows.has(whom)

  return {
    posts,
    categories: TOPICS.map((name, i) => ({ id: i + 1, name })),
    profileOf,
    isFollowing,
    // Seen from the viewer: someone who follows the viewer without being followed back still gives
    // `none`.
    followStatus: (viewer: Shopper | undefined, user: Shopper) =>
      !viewer || !isFollowing(viewer, user) ? FollowStatus.none : isFollowing(user, viewer) ? FollowStatus.mutual : FollowStatus.followed,
    post: (id: Id) => posts.find(post => sameId(post.id, id)) ?? refuse('帖子不存在或已删除'),
    comment: (id: Id) => comments.find(comment => sameId(comment.id, id)) ?? refuse('评论不存在或已删除'),

    publish(fields: Pick<Post, 'author' | 'title' | 'content' | 'images' | 'category' | 'location'>, at = now()) {
      const post: Post = { ...fields, id: nextId(), at, likes: new Set(), favourites: new Set(), comments: [] }
      // Adding at the front keeps the order only if older posts are published first, whatever `at`
      // says.
      posts.unshift(post)
      return post
    },
    /** An answer to a reply joins the replies of the same top comment. */
    addComment(post: Post, fields: Pick<Comment, 'author' | 'content' | 'location'>, answered?: Comment, at = now()) {
      // Threads stay one level deep. If B replied to A and C answers B, then C's `parent` is A and
      // its `to` is B's author.
      const parent = answered?.parent ?? answered
      const comment: Comment = { ...fields, id: nextId(), at, likes: new Set(), parent, to: answered?.author, replies: [] }
      comments.push(comment)
      if (parent) parent.replies.push(comment)
      else post.comments.unshift(comment)
      return comment
    },
  }
}
export type Network = ReturnType<typeof createNetwork>

/**
 * Truthiness decides: 0, null and undefined remove, but a text such as '0' adds. Repeating a call
 * changes nothing.
 */
export function setMember(set: Set<Shopper>, shopper: Shopper, isMember: unknown) {
  if (isMember) set.add(shopper)
  else set.delete(shopper)
}
