/*
 * Puts each kind of like and the favourite behind one `send(id, status)`, next to its texts, so a
 * caller can switch any of them without knowing its endpoint or parameter names.
 */
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { favourite, like, LikeTargetType } from './api'

interface Reaction {
  label: string
  signInText: string
  /** The toast for turning it off, and for turning it on. */
  toasts: [off: string, on: string]
  send: (id: Id, status: 0 | 1) => Promise<Reply<unknown>>
}

/**
 * `satisfies` checks each entry but keeps the literal keys, so `REACTIONS` with an unknown key
 * doesn't compile.
 */
export const REACTIONS = {
  post: {
    label: '点赞',
    signInText: '点赞之前需要登录',
    toasts: ['取消点赞', '点赞成功'],
    send: (target_id, is_like) => call(like, { target_id, target_type: LikeTargetType.post, is_like }),
  },
  comment: {
    label: '点赞评论',
    signInText: '评论之前需要登录',
    toasts: ['取消点赞', '点赞成功'],
    send: (target_id, is_like) => call(like, { target_id, target_type: LikeTargetType.comment, is_like }),
  },
  favourite: {
    label: '收藏',
    signInText: '收藏之前需要登录',
    toasts: ['取消成功', '收藏成功'],
    send: (article_id, status) => call(favourite, { article_id, status }),
  },
} satisfies Record<string, Reaction>
