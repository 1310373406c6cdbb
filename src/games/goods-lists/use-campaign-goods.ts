/*
 * Pages through the goods of a campaign, ten at a time, and watches for a load that ends without a
 * record.
 */
import { watch } from 'vue'
import { usePagedList } from '@/common/composables/use-paged-list'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import type { watermarkGoods } from './api'

/** A campaign's goods. The page goes back when no campaign runs. */
export function useCampaignGoods(endpoint: typeof watermarkGoods) {
  const page = usePage()
  const goods = usePagedList(endpoint, { size: 10, rows: campaign => campaign?.data ?? [] })
  // The state has to be checked too: without it, data that hasn't arrived yet would pass for a
  // closed campaign.
  watch(() => goods.state === 'ended' && !goods.data, (isClosed) => { if (isClosed) void leaveWithToast(page, '暂无进行中的活动') })
  return goods
}
