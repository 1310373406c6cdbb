import { useLoad } from '@/common/composables/use-load'
import type { Reply } from '@/shell/api'

/** A refused help list counts as empty; only a lost connection offers a retry. */
export const useHelpList = <Row>(request: () => Promise<Reply<Row[]>>) => useLoad(async (): Promise<Reply<Row[]>> => {
  const reply = await request()
  return !reply.ok && reply.reason === 'refused' ? { ok: true, data: [], msg: '' } : reply
}, { reloads: false })
