import type { CheckResult } from '@/common/composables/use-send-once'
import type { Reply } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId, sentLength } from '@/shell/schema'

interface OwnComment { id: Id, content: string }

/** Enough to find a comment whose reply was lost. It stays on the phone for a while, so it doesn't hold the text itself. */
export interface SentComment {
  hash: number
  /** The shopper's comments with the same text that were there before. */
  earlier: Id[]
}

/** Without the spaces at both ends, which the server may cut off. */
const hashOf = (text: string) => [...text.trim()].reduce((hash, character) => Math.imul(hash, 31) + character.codePointAt(0)! | 0, 0)

export function describeComment(content: string, own: readonly OwnComment[]): SentComment {
  const hash = hashOf(content)
  return { hash, earlier: own.filter(comment => hashOf(comment.content) === hash).map(({ id }) => id) }
}

const MAX_PAGES = 10

/** Looks for it page by page. `isOwn` tells the shopper's comments from others. */
export async function findComment<Row extends OwnComment>({ hash, earlier }: SentComment, readPage: (page: number) => Promise<Reply<Row[]>>, limit: number, isOwn: (row: Row) => boolean): Promise<CheckResult<undefined>> {
  for (let page = 1; page <= MAX_PAGES; page++) {
    const reply = await readPage(page)
    if (!reply.ok) return 'unknown'
    if (reply.data.some(row => isOwn(row) && hashOf(row.content) === hash && !earlier.some(id => sameId(id, row.id)))) return { data: undefined }
    if (sentLength(reply.data) < limit) return 'not-done'
  }
  return 'unknown'
}
