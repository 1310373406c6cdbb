import { computed } from 'vue'
import { usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { sharerIds } from '@/shell/sharer'
import type { GroupGoodsRow } from './api'

/** The row under the field names that goods rows and cards read. */
export const asGoods = ({ goods_id, goods_name, goods_image, spec_price }: GroupGoodsRow) => ({ goods_id, goods_name, image_url: goods_image, goods_price: spec_price })

export const avatarsOf = ({ group_user }: GroupGoodsRow) => group_user.group_record[0]?.record.map(member => member.avatar) ?? []

/** Keeps the inviter of the link that opened a list, and returns the link to pass on. `key` tells the home page which list it is. */
export function useListInvitation(title: string, key: 'fromGroupIndex' | 'fromGroupList' | 'fromHotGroupList') {
  const { inviter_id } = usePage().query
  if (inviter_id) storage.set('inviter_id', inviter_id)
  return computed(() => ({ title, query: { ...sharerIds('inviter_id'), [key]: 1 } }))
}
