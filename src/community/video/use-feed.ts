import { computed, ref, watch } from 'vue'
import { useRequest } from '@/common/composables/use-request'
import { useTimers } from '@/common/composables/use-timers'
import { mapReply } from '@/common/utils/map-reply'
import type { Query } from '@/kit/route'
import { storage } from '@/kit/storage'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { sameId, sentLength } from '@/shell/schema'
import { likedVideos, PAGE_SIZE, videoDetail, videoList } from './api'
import type { FeedRules } from './feed-rules'
import type { VideoItem } from './video-cache'
import { cacheKey, isLikeRow, readCache, videoOf } from './video-cache'

const PAGING_DELAY = 500

interface Found { page: number, rows: VideoItem[] }
const toFound = <Data>(reply: Reply<Data>, page: number, rowsOf: (data: Data) => VideoItem[]): Reply<Found> => mapReply(reply, data => ({ page, rows: rowsOf(data) }))

/**
 * A feed's videos: the one that the query names, or the find page's list and the pages after it.
 * Not a `usePagedList`: it carries on another page's list from any point, counts withdrawn likes that may be given again,
 * and asks for more at each pull past the end.
 */
export function useFeed(query: Query, rules: FeedRules) {
  // A shared link names a video but no place in a list.
  const isSingle = rules.opensSingle && (query.fromcuttint === '1' || (query.id !== undefined && query.currentIndex === undefined))
  const key = cacheKey(query.categoryId)
  const cached = isSingle ? [] : readCache(key).filter(item => rules.source !== 'liked' || isLikeRow(item))
  const isLiked = rules.source === 'liked' || cached.some(isLikeRow)
  const canPage = !isSingle && Boolean(rules.source)

  const items = ref([...cached])
  const index = ref(Math.max(0, Math.min(Number.parseInt(query.currentIndex ?? '') || 0, cached.length - 1)))
  let pagesLoaded = cached.length && (Math.max(0, Number.parseInt(query.page ?? '')) || Math.ceil(cached.length / PAGE_SIZE))
  /** The list ends with a part of a page. */
  let isComplete = cached.length % PAGE_SIZE > 0

  const { state, error, send } = useRequest()
  const timers = useTimers()

  const isNew = (item: VideoItem) => !items.value.some(old => sameId(videoOf(old).id, videoOf(item).id))

  // A withdrawn like leaves the server's list, and the videos after it move up into pages that were loaded already.
  const withdrawn = computed(() => isLiked ? items.value.filter(item => !item.like_status).length : 0)
  const nextPage = () => 1 + (withdrawn.value ? Math.min(pagesLoaded, Math.floor((items.value.length - withdrawn.value) / PAGE_SIZE)) : pagesLoaded)

  async function request(page = nextPage()): Promise<Reply<Found>> {
    if (isSingle) return toFound(await call(videoDetail, { id: query.id ?? '' }), page, video => video ? [video] : [])
    const paging = { page, limit: PAGE_SIZE }
    const reply = isLiked
      ? toFound(await call(likedVideos, paging), page, data => data.list)
      : toFound(await call(videoList, { ...paging, video_category_id: query.categoryId || 0 }), page, data => data.data)
    const isKnown = reply.ok && page <= pagesLoaded && sentLength(reply.data.rows) >= PAGE_SIZE && !reply.data.rows.some(isNew)
    return isKnown ? request(page + 1) : reply
  }

  const load = (delay = 0) => send(delay ? () => new Promise<void>(resolve => timers.after(delay, resolve)).then(() => request()) : () => request(), ({ page, rows }) => {
    items.value.push(...rows.filter(isNew))
    if (sentLength(rows)) {
      pagesLoaded = Math.max(pagesLoaded, page)
      isComplete = sentLength(rows) < PAGE_SIZE
    }
    state.value = 'ended'
  })
  // A pending page may have been cut before or after the withdrawal.
  watch(withdrawn, () => { if (canPage && state.value === 'loading') void load() })

  if (isSingle ? query.id : canPage && !cached.length) void load()
  else state.value = 'idle'

  function loadMore() {
    if (canPage && state.value !== 'loading') void load(PAGING_DELAY)
  }

  function moveTo(position: number) {
    index.value = position
    if (position === items.value.length - 1 && !isComplete) loadMore()
  }

  return {
    items,
    index: computed({ get: () => index.value, set: moveTo }),
    /** `idle` until something is requested. */
    state,
    error,
    load,
    loadMore,
    /** Call it after changing an item, for the find page to show. */
    save() { if (cached.length) storage.set(key, items.value) },
  }
}
