import { storage } from '@/kit/storage'
import type { Id } from '@/shell/schema'
import { anything, isRecord, list, optional, parse, sameId } from '@/shell/schema'
import { ShopVideo, VideoLikeRow } from './api'

/** An entry of the find page's list. It stays in the form in which the server sent it. */
export type VideoItem = ShopVideo | VideoLikeRow

export const isLikeRow = (item: VideoItem): item is VideoLikeRow => 'GetShopVideo' in item

export const videoOf = (item: VideoItem): ShopVideo => isLikeRow(item) ? { ...item.GetShopVideo, like_status: item.like_status, goods: item.goods } : item

/** The record that holds the item's `like_num` and `comment_num`. */
export const countsOf = (item: VideoItem) => isLikeRow(item) ? item.GetShopVideo : item

/** `now` is the same entry of the same kind of list, but it was liked or commented on. */
export function hasChanged(before: VideoItem, now: VideoItem) {
  const [a, b] = [videoOf(before), videoOf(now)]
  return isLikeRow(before) === isLikeRow(now) && sameId(a.id, b.id) && (a.like_status !== b.like_status || a.comment_num !== b.comment_num)
}

export const cacheKey = (categoryId: Id | undefined) => `video_list_category_${categoryId || 0}` as const
export type CacheKey = ReturnType<typeof cacheKey>

export const readCache = (key: CacheKey): VideoItem[] => parse(list(anything), storage.get(key))
  .flatMap((item): VideoItem | [] => (isRecord(item) && 'GetShopVideo' in item ? parse(optional(VideoLikeRow), item) : parse(optional(ShopVideo), item)) ?? [])
