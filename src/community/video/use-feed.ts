import { computed, ref } from 'vue'
import { useRequest } from '@/common/composables/use-request'
import { useTimers } from '@/common/composables/use-timers'
import type { Query } from '@/kit/route'
import { storage } from '@/kit/storage'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import { likedVideos, PAGE_SIZE, videoDetail, videoList } from './api'
import type { FeedRules } from './feed-rules'
import type { VideoItem } from './video-cache'
import { cacheKey, isLikeRow, readCache, videoOf } from './video-cache'

const PAGING_DELAY = 500

const withItems = <Data>(reply: Reply<Data>, itemsOf: (data: Data) => VideoItem[]): Reply<VideoItem[]> => reply.ok ? { ...reply, data: itemsOf(reply.data) } : reply

/** A feed's videos: the one that the query names, or the find page's list and the pages after it. */
export function useFeed(query: Query, rules: FeedRules) {
  // A shared link names a video but no place in a list.
  const isSingle = rules.opensSingle && (query.fromcuttint === '1' || (query.id !== undefined && query.currentIndex === undefined))
  const key = cacheKey(query.categoryId)
  const cached = isSingle ? [] : readCache(key).filter(item => rules.source !== 'liked' || isLikeRow(item))
  const isLiked = rules.source === 'liked' || cached.some(isLikeRow)
  const canPage = !isSingle && Boolean(rules.source)

  const items = ref([...cached])
  const index = ref(Math.max(0, Math.min(Number.parseInt(query.currentIndex ?? '') || 0, cached.length - 1)))
  let pagesLoaded = cached.length && (Number.parseInt(query.page ?? '') || Math.ceil(cached.length / PAGE_SIZE))

  const { state, error, send } = useRequest()
  const timers = useTimers()

  async function request() {
    if (isSingle) return withItems(await call(videoDetail, { id: query.id ?? '' }), video => video ? [video] : [])
    const paging = { page: pagesLoaded + 1, limit: PAGE_SIZE }
    return isLiked
      ? withItems(await call(likedVideos, paging), data => data.list)
      : withItems(await call(videoList, { ...paging, video_category_id: query.categoryId || 0 }), data => data.data)
  }

  const load = (delay = 0) => send(delay ? () => new Promise<void>(resolve => timers.after(delay, resolve)).then(request) : request, (found) => {
    items.value.push(...found.filter(item => !items.value.some(old => sameId(videoOf(old).id, videoOf(item).id))))
    if (found.length) pagesLoaded++
    state.value = 'ended'
  })
  if (isSingle && query.id) void load()
  else state.value = 'ended'

  function loadMore() {
    if (canPage && state.value !== 'loading') void load(PAGING_DELAY)
  }

  function moveTo(position: number) {
    index.value = position
    // A list that ends with a part of a page is complete.
    if (position === items.value.length - 1 && items.value.length % PAGE_SIZE === 0) loadMore()
  }

  return {
    items,
    index: computed({ get: () => index.value, set: moveTo }),
    state,
    error,
    /** An empty feed can fetch its first page itself. */
    canPage,
    load,
    loadMore,
    /** Call it after changing an item, for the find page to show. */
    save() { if (cached.length) storage.set(key, items.value) },
  }
}
