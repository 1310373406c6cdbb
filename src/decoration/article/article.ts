/*
 * Loads the article that the page's query names, reports the view, and switches the shopper's two
 * marks on it. A switch sends the opposite of the mark in the loaded record, writes the result
 * into that record and then loads it again.
 */
import { useBusy } from '@/common/composables/use-busy'
import type { Load } from '@/common/composables/use-load'
import { useLoad } from '@/common/composables/use-load'
import { leaveWithToast, requireLogin } from '@/common/utils/guards'
import type { Page } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Article } from './api'
import { articleCollection, articleInfo, articleLikes, articleView } from './api'

/** An article, and the shopper's favourite and like. Every load counts as a view. */
export function useArticle(page: Page) {
  const article: Load<Article> = useLoad(async () => {
    const reply = await call(articleInfo, { component_id: page.query.cid, id: page.query.id })
    // Not awaited, so the article doesn't wait for the view to be recorded. The id comes from the
    // reply, since the query may hold only `cid`.
    if (reply.ok) void call(articleView, { article_id: reply.data.id })
    return reply
  }, { onRefused: () => { if (!article.data) void leaveWithToast(page, '暂无内容', { delay: 500 }) } })

  // Busy until the record is reloaded: the next tap is built from it.
  const { busy, run } = useBusy()
  async function toggle(mark: 'collection' | 'likes') {
    if (!await requireLogin(page, '收藏请先登录')) return
    await run(async () => {
      const record = article.data!
      // Also gives the step of the total below: from 5, setting a mark adds 1 and gives 6, while
      // withdrawing makes `next || -1` equal to -1 and gives 4.
      const next = record[mark] ? 0 : 1
      const article_id = record.id
      const reply = await (mark === 'likes' ? call(articleLikes, { article_id, likes: next }) : call(articleCollection, { article_id, collection: next }))
      if (!reply.ok) return toast(reply.msg)
      toast(next ? { collection: '收藏成功', likes: '点赞成功' }[mark] : '取消成功')
      // The reload may fail.
      article.data = { ...record, [mark]: next, [`${mark}_total`]: record[`${mark}_total`] + (next || -1) }
      await article.load()
    })
  }

  return { article, busy, toggle }
}
