import type { Call, Reply } from '@/shell/api'
import { isEndedBySignIn } from '@/shell/api'
import { isRecord, sameId } from '@/shell/schema'
import type { ContentItem, LayoutRow } from './api'
import { batchEndpoints, singleEndpoint } from './api'
import { batchRequests, singleRequests } from './content-requests'
import { withDefaults } from './with-defaults'

interface Options<Block> {
  via: Call
  /** Only what failed before is requested: no empty batch. */
  isRetry?: boolean
  /** Its request gives way to those of the first screen. */
  isFar: (block: Block) => boolean
  /** Resolves when the first screen is there. A far block with a request of its own waits for that. */
  painted: Promise<void>
  onSent: (blocks: Block[]) => void
  onContent: (block: Block, content: unknown, item?: ContentItem) => void
  /** The server will not send its content: it stays as it is. */
  onRefused: (block: Block) => void
  onFailed: (block: Block) => void
}

async function ask<Data>(request: () => Promise<Reply<Data>>) {
  const reply = await request()
  return isEndedBySignIn(reply) ? request() : reply
}

/** Requests the contents of blocks: first those that come one by one, then the batches. */
export function requestContents<Block extends LayoutRow>(blocks: Block[], { via, isRetry, isFar, painted, onSent, onContent, onRefused, onFailed }: Options<Block>) {
  const priority = (...requested: Block[]) => requested.length && requested.every(isFar) ? 'low' as const : undefined

  for (const { block, route, params, under = [] } of singleRequests(blocks)) {
    const send = () => {
      onSent([block])
      return ask(() => via({ ...singleEndpoint(route), priority: priority(block) }, params))
    }
    void (isFar(block) ? painted.then(send) : send()).then((reply) => {
      // A refusal is how the server says that the block's activity is closed.
      if (!reply.ok && reply.reason === 'offline') return onFailed(block)
      const data = withDefaults(block.component_name, reply.data)
      onContent(block, under.reduce((record, key) => isRecord(record) ? record[key] : undefined, data))
    })
  }

  for (const { name, requested, params } of batchRequests(blocks)) {
    if (isRetry && !requested.length) continue
    onSent(requested)
    void ask(() => via({ ...batchEndpoints[name], priority: priority(...requested) }, params)).then((reply) => {
      if (!reply.ok) return requested.forEach(reply.reason === 'refused' ? onRefused : onFailed)
      for (const block of requested) {
        const item = reply.data.findLast(({ component_id }) => sameId(component_id, block.id))
        const component_data = withDefaults(block.component_name, item?.component_data)
        onContent(block, component_data, item && { ...item, component_data })
      }
    })
  }
}
