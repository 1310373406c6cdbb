/*
 * Decides where a tap on a goods block leads: to a list, or straight to a single goods. landings
 * picks a function by the block's name, which reads the link; where the link does not tell how
 * many goods there are, countFirst asks the server before it navigates. With nothing to open, the
 * result is false.
 */
import { latestOnly } from '@/common/utils/latest-only'
import { callWithTimeout } from '@/common/utils/timeout'
import type { Page } from '@/kit/page'
import type { PagePath, QueryInput } from '@/kit/route'
import { cubeGoods, graphGoods, imageTextGoods } from './api'
import { linkGoods } from './link-targets'
import type { DecorationLink, LandingSet, LinkContext, LinkedBlock } from './links'

type GoodsOf = typeof cubeGoods

/**
 * One counter for all blocks, so a tap on one also replaces a waiting tap on another.
 */
const startCount = latestOnly()

/** A list with a single goods is skipped: the goods opens directly. A newer tap replaces one that still waits. */
async function countFirst(page: Page, endpoint: GoodsOf, list: PagePath, query: QueryInput): Promise<boolean> {
  // Taken before the request, so that a tap during the wait makes this one outdated.
  const isLatest = startCount()
  const reply = await callWithTimeout(endpoint, { ...query, page: 1, size: 10 })
  if (!reply.ok || !isLatest()) return false
  // An empty reply goes to the list too. The list gets the query without the paging that was added
  // for counting.
  return reply.data.length === 1 ? linkGoods(page, reply.data[0].goods_id) : page.navigateTo(list, query)
}

const isGroup = (link: DecorationLink) => link.goods_type === 1
const isChosen = (link: DecorationLink) => link.goods_type === 2

/** The goods list that each block opens. */
export const landings: Partial<Record<LinkedBlock, (page: Page, link: DecorationLink, set: LandingSet, context: LinkContext) => boolean | Promise<boolean>>> = {
  Everyday(page, link, set) {
    const list = `${set}/product_List/product_List` as const
    if (!isChosen(link)) return page.navigateTo(list, { goods_type: link.goods_type, goods_data: link.goods_type_id })
    const ids = link.goods_data
    // Ids 5 and 6 go to the list as '5,6', a lone 5 opens directly, and no ids give false.
    return ids.length > 1 ? page.navigateTo(list, { goods_type: 2, goods_data: ids.join() }) : ids.length === 1 && linkGoods(page, ids[0])
  },
  img_hotspot_mobile: (page, link) => page.navigateTo('/pages_cart/product_List/hotspot_list', { activity_group_id: link.goods_data.join() }),
  activeRubiksCube: (page, link, _, { contentId }) =>
    countFirst(page, cubeGoods, '/pages_cart/product_List/actuve_list', { goods_type: 1, id: contentId, activity_group_id: link.goods_type_id }),
  float_btn(page, link) {
    const list = '/pages_cart/product_List/floatBtnList'
    if (isGroup(link)) return page.navigateTo(list, { goods_type: 1, activity_group_id: link.goods_type_id })
    if (!isChosen(link) || !link.goods_type_id) return false
    return String(link.goods_type_id).includes(',') ? page.navigateTo(list, { goods_type: 2, id: link.goods_type_id }) : linkGoods(page, link.goods_type_id)
  },
  monoGraph: (page, link, set) => groupOrChosen(page, link, `${set}/product_List/Monograph_List`, graphGoods),
  imgtxt_com: (page, link, set) => groupOrChosen(page, link, `${set}/product_List/imgtxt_list`, imageTextGoods),
}

/**
 * A group goes to its list uncounted. A link that is neither group nor chosen gives false.
 */
function groupOrChosen(page: Page, link: DecorationLink, list: PagePath, goods: GoodsOf) {
  if (isGroup(link)) return page.navigateTo(list, { goods_type: 1, activity_group_id: link.goods_type_id })
  return isChosen(link) && countFirst(page, goods, list, { goods_type: 2, id: link.id })
}
