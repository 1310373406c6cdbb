import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, required, text } from '@/shell/schema'

/** In a red-envelope group only some members get the goods; the others get a refund and a red envelope. */
export const GroupKind = { ordinary: 1, redEnvelope: 2 } as const
export type GroupKind = typeof GroupKind[keyof typeof GroupKind]

export const GroupGoodsRow = {
  goods_id: required(id),
  goods_name: encodedName,
  goods_image: text,
  /** The group price. */
  spec_price: amount,
  goods_spec_price: amount,
  group_num: number,
  prize_num: number,
  subsidy: amount,
  /** `count` groups have been formed; `record_rate` percent of a running one's seats are taken. */
  group_user: { count: number, group_record: list({ record: list({ avatar: text }), record_rate: number }) },
}
export type GroupGoodsRow = Infer<typeof GroupGoodsRow>

export const groupList = query<{ type: GroupKind, page: number, limit: number, group_num?: number }>('GET /api/v2/groupList').returns({ list: list(GroupGoodsRow) })

const Team = {
  goodsInfo: { goods_id: id, goods_name: encodedName, image_url: text, spec_price: amount, original_spec_price: amount },
  groupInfo: {
    group_activity_id: id,
    /** Not 0: the user of the request is a member, with `order_id`. */
    grouping: number,
    order_id: id,
    surplus_number: number,
    end_time: number,
  },
  /** `limit` 1: only users who are "new", not "old", may join. */
  qualifications: { limit: number, user_attribute: text },
  /** The leader comes first. */
  user_info: list({ avatar: text }),
}
export type Team = Infer<typeof Team>

export const groupInfo = query<{ id: Id, user_id: Id }>('POST api/v2/groupInfo').returns(Team)
