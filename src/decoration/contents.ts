import type { Call } from '@/shell/api'
import { isRecord, sameId } from '@/shell/schema'
import type { ContentItem, LayoutRow } from './api'
import { batches, singles } from './api'
import { withDefaults } from './defaults'

export const hasContent = ({ component_name: name }: LayoutRow) => name in singles || batches.some(({ kinds }) => kinds.includes(name))

interface Options<Block> {
  via: Call
  /** Only what failed before is requested: no empty batch. */
  isRetry?: boolean
  /** Its request gives way to those of the first screen. */
  isFar: (block: Block) => boolean
  onContent: (block: Block, content: unknown, item?: ContentItem) => void
  onFailed: (block: Block) => void
}

/** Requests the contents of blocks: first those that come one by one, then the batches. */
export function requestContents<Block extends LayoutRow>(blocks: Block[], { via, isRetry, isFar, onContent, onFailed }: Options<Block>) {
  const priority = (...asked: Block[]) => asked.length && asked.every(isFar) ? 'low' as const : undefined

  for (const block of blocks) {
    const single = singles[block.component_name]
    if (!single) continue
    const { endpoint, alsoId, under = [] } = single
    void via({ ...endpoint, priority: priority(block) }, { component_id: block.id, id: alsoId && block.id }).then((reply) => {
      // A refusal is how the server says that the block's activity is closed.
      if (!reply.ok && reply.reason === 'offline') return onFailed(block)
      const data = withDefaults(block.component_name, reply.data)
      onContent(block, under.reduce((record, key) => isRecord(record) ? record[key] : undefined, data))
    })
  }

  for (const { endpoint, field, kinds, always } of batches) {
    const asked = blocks.filter(block => kinds.includes(block.component_name))
    if (!asked.length && (isRetry || !always)) continue
    const items = asked.map(({ id, template_view_id, component_name }) => ({ component_id: id, template_view_id, component_name }))
    void via({ ...endpoint, priority: priority(...asked) }, { [field]: items }).then((reply) => {
      if (!reply.ok) return asked.forEach(onFailed)
      for (const block of asked) {
        const item = reply.data.findLast(({ component_id }) => sameId(component_id, block.id))
        const component_data = withDefaults(block.component_name, item?.component_data)
        onContent(block, component_data, item && { ...item, component_data })
      }
    })
  }
}
