import type { CheckResult } from '@/common/composables/use-send-once'
import type { Reply } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId, sentLength } from '@/shell/schema'

interface OwnComment { id: Id, content: string }

/** Enough to find a comment whose reply was lost. */
export interface SentComment {
  content: string
  /** The shopper's comments with the same text that were there before. */
  earlier: Id[]
}

export const describeComment = (content: string, own: readonly OwnComment[]): SentComment =>
  ({ content, earlier: own.filter(comment => comment.content === content).map(({ id }) => id) })

const MAX_PAGES = 10

/** Looks for it page by page. `isOwn` tells the shopper's comments from others. */
export async function findComment<Row extends OwnComment>({ content, earlier }: SentComment, readPage: (page: number) => Promise<Reply<Row[]>>, limit: number, isOwn: (row: Row) => boolean): Promise<CheckResult<undefined>> {
  for (let page = 1; page <= MAX_PAGES; page++) {
    const reply = await readPage(page)
    if (!reply.ok) return 'unknown'
    if (reply.data.some(row => isOwn(row) && row.content === content && !earlier.some(id => sameId(id, row.id)))) return { data: undefined }
    if (sentLength(reply.data) < limit) return 'not-done'
  }
  return 'unknown'
}
