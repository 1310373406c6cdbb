import type { Endpoint } from '@/shell/endpoint'
import type { UserFilter, UserRow } from './api'
import { fans, follows, recommendedUsers } from './api'

export interface FollowTab {
  label: string
  endpoint: Endpoint<UserRow[], UserFilter & { page: number, limit: number }>
  /** It lists one user's relations, and can be searched. */
  isFiltered: boolean
  followText?: string
  /** A row leaves the list when it is followed, or when it is unfollowed. */
  leavesOn?: 'follow' | 'unfollow'
}

export const FOLLOW_TABS: FollowTab[] = [
  { label: '关注', endpoint: follows, isFiltered: true, leavesOn: 'unfollow' },
  { label: '粉丝', endpoint: fans, isFiltered: true, followText: '回粉' },
  { label: '推荐', endpoint: recommendedUsers, isFiltered: false, leavesOn: 'follow' },
]
