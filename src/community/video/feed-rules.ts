import type { CommentPaging } from './api'

/** What differs between the three routes of the feed. */
export interface FeedRules {
  /** A query can name one video in place of a list. */
  opensSingle: boolean
  /** Where further pages come from. None: it shows just the find page's list. */
  source?: 'category' | 'liked'
  /** Milliseconds between showing the page and playing. */
  startDelay: number
  /** A video that the shopper has paused plays again when the page returns. */
  alwaysResumes: boolean
  showsPlayIcon: boolean
  comments: { onOpen: CommentPaging, afterPosting: CommentPaging, canDelete: boolean }
}

const standard: FeedRules = {
  opensSingle: true,
  source: 'category',
  startDelay: 200,
  alwaysResumes: false,
  showsPlayIcon: true,
  comments: { onOpen: { size: 10 }, afterPosting: { limit: 10, content: '' }, canDelete: true },
}
export const ALL_COMMENTS = { size: 9999 }

export const FEED_RULES: Record<string, FeedRules> = {
  '/pages_cart/video/video': standard,
  '/pages_cart/video/video2': { ...standard, opensSingle: false, source: 'liked', showsPlayIcon: false },
  '/pages_cart/video/video1_app': {
    opensSingle: false,
    startDelay: 500,
    alwaysResumes: true,
    showsPlayIcon: true,
    comments: { onOpen: ALL_COMMENTS, afterPosting: ALL_COMMENTS, canDelete: false },
  },
}
