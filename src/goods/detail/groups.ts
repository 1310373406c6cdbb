/*
 * Works out, for each running group of a goods, whether it is the shopper's, full or open to them.
 */
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { GoodsDetail, OpenGroup } from '../api'

export interface GroupToJoin extends OpenGroup { isMine: boolean, isFull: boolean, isOpen: boolean, text: string }

/** The groups that run for a goods, and whether this shopper may still join them. */
export function groupsOf({ join_group }: GoodsDetail, userId: Id | undefined): GroupToJoin[] {
  const { grouping, limit, user_attribute } = join_group.qualifications
  // Holds for all groups of the goods at once. A limit of 1 shuts out only shoppers marked "old".
  const isClosed = grouping !== 0 || (limit === 1 && user_attribute === 'old')
  return join_group.userInfo.group_record.map((group) => {
    const isMine = group.record.some(member => sameId(member.user_id, userId))
    // With a `group_num` of 3, the third member fills the group.
    const isFull = group.record.length >= group.group_num
    return { ...group, isMine, isFull, isOpen: !isMine && !isFull && !isClosed, text: isFull ? '已完成' : isClosed ? '已参团' : '去参团' }
  })
}
