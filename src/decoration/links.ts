import type { InjectionKey } from 'vue'
import { inject } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import type { Page } from '@/kit/page'
import { usePage } from '@/kit/page'
import type { PagePath, QueryInput } from '@/kit/route'
import { resolveRoute } from '@/kit/route'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { anything, id, list, mapped, number, optional, parse, text } from '@/shell/schema'
import type { Id, Infer } from '@/shell/schema'
import type { UserCenter } from '@/shell/shop-api'
import { store } from '@/shell/store'
import { cubeGoods, getRedEnvelopes, graphGoods, imageTextGoods } from './api'

/** The link fields of a block's item. Each kind of block uses different ones. */
const DecorationLink = {
  type: number,
  url_type: number,
  link_type: number,
  url: text,
  link_url: text,
  button_url: text,
  /** 1 a group of goods, 2 chosen ones. */
  goods_type: optional(number),
  goods_type_id: optional(id),
  /** One id or several. */
  goods_data: mapped(anything, ids => parse(list(id), [ids].flat())),
  goods_id: optional(id),
  id: optional(id),
  component_id: optional(id),
  assembly_id: optional(id),
  activity_id: optional(id),
}
type DecorationLink = Infer<typeof DecorationLink>

/** Landing lists exist in two sets: those opened from a micro page keep using the micro-page client. */
export type LandingSet = '/pages_cart' | '/pages_microPage'
export const landingSet: InjectionKey<LandingSet> = Symbol('landing set')

type Kind = 'linkPage' | 'linkMicroOrWeb' | 'linkWeb' | 'linkGoods' | 'linkGoodsLanding' | 'linkBannerDetail' | 'linkIconArea' | 'linkRedEnvelope'

interface Row {
  code: 'type' | 'url_type' | 'link_type'
  target: 'url' | 'link_url' | 'button_url'
  /** Opens the address book in manage mode. */
  gated?: true
  /** The action for each code. An unknown code does nothing. */
  kinds: Partial<Record<number, Kind>>
}

/** How each block numbers its kinds of link. */
const rows = {
  SwiperStyle: { code: 'type', target: 'link_url', gated: true, kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkBannerDetail', 4: 'linkMicroOrWeb', 5: 'linkGoods' } },
  Classtwo: { code: 'url_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkIconArea', 4: 'linkMicroOrWeb' } },
  Everyday: { code: 'url_type', target: 'url', kinds: { 0: 'linkPage', 1: 'linkPage', 2: 'linkGoodsLanding', 3: 'linkMicroOrWeb' } },
  img_hotspot_mobile: { code: 'link_type', target: 'url', gated: true, kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoodsLanding', 4: 'linkMicroOrWeb' } },
  activeRubiksCube: { code: 'link_type', target: 'url', gated: true, kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoodsLanding', 4: 'linkMicroOrWeb' } },
  float_btn: { code: 'link_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoodsLanding', 4: 'linkMicroOrWeb' } },
  pop_ad: { code: 'url_type', target: 'url', gated: true, kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoods', 4: 'linkMicroOrWeb', 5: 'linkRedEnvelope' } },
  monoGraph: { code: 'link_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoodsLanding', 4: 'linkMicroOrWeb' } },
  imgtxt_com: { code: 'link_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoodsLanding', 4: 'linkMicroOrWeb' } },
  notice: { code: 'type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 4: 'linkMicroOrWeb' } },
  V3Title: { code: 'type', target: 'button_url', kinds: { 0: 'linkPage', 1: 'linkPage', 3: 'linkWeb' } },
  picture_ad: { code: 'url_type', target: 'url', gated: true, kinds: { 1: 'linkPage', 2: 'linkPage', 3: 'linkGoods', 4: 'linkWeb' } },
  /** Every entry of the tool menu is a page; it has no code. */
  toolServices: { code: 'type', target: 'url', gated: true, kinds: { 0: 'linkPage' } },
  /** The category page opens the goods of its advert itself. */
  classify: { code: 'link_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 4: 'linkMicroOrWeb' } },
} satisfies Record<string, Row>
export type LinkedBlock = keyof typeof rows

interface LinkContext {
  /** The banner's height, reused by its detail page. */
  image_high?: Id
  /** The record that a cell of the rubik's cube belongs to. */
  contentId?: Id
}

/** A block's tap handler. */
export function useDecorationLink(block: LinkedBlock) {
  const page = usePage()
  const set = inject(landingSet, '/pages_cart')
  return (item: object, context?: LinkContext) => openDecorationLink(page, item, block, set, context)
}

/** Follows an item's link. True if a page was opened, so that a popup knows when to close. */
export async function openDecorationLink(page: Page, item: object, block: LinkedBlock, set: LandingSet, context: LinkContext = {}): Promise<boolean> {
  const row: Row = rows[block]
  const link = parse(DecorationLink, item)
  const target = link[row.target]
  switch (row.kinds[link[row.code]]) {
    case 'linkPage': return linkPage(page, target, { gated: row.gated })
    case 'linkMicroOrWeb': return linkMicroOrWeb(page, target)
    case 'linkWeb': return linkWeb(page, target)
    case 'linkGoods': return linkGoods(page, block === 'SwiperStyle' ? link.goods_data.join() : link.goods_id)
    case 'linkGoodsLanding': return landings[block]?.(page, link, set, context) ?? false
    case 'linkBannerDetail': return page.navigateTo(`${set}/swiperInfo/swiperInfo`, { id: link.id, img_high: context.image_high, component_id: link.component_id })
    case 'linkIconArea': return page.navigateTo('/pages_cart/adamas_area/adamas_area', { assembly_id: link.assembly_id, iconid: link.id, fromicon: 'true' })
    case 'linkRedEnvelope': return linkRedEnvelope(link.activity_id)
    default: return false
  }
}

const ADDRESSES = '/pages_user/address/address_list'

/** Restricted pages. The server checks again; this only avoids opening a page that would refuse. */
export function isClosed(path: string, userCenter: UserCenter) {
  const { shopDistributionStatus, is_distributor } = store.userInfo
  return (path === '/pages_user/shopSet/shopSet' && (shopDistributionStatus === 0 || is_distributor === 0))
    || (path === '/pages_user/write_off/write_off' && userCenter.self_delivery_person !== 1)
}

export function linkPage(page: Page, target: string, { gated = false, title, userCenter = store.userCenter }: { gated?: boolean, title?: string, userCenter?: UserCenter } = {}): boolean {
  if (!target) return false
  if (gated && target === ADDRESSES) {
    page.navigateTo(ADDRESSES, { addressManagename: 1, title })
    return false
  }
  if (isClosed(resolveRoute(target).path, userCenter)) {
    toast('暂未开启')
    return false
  }
  return page.followLink(target, { title })
}

const MICRO_PAGE = 'micropage://xxx_micropage_url?template_view_id='

function linkMicroOrWeb(page: Page, target: string): boolean {
  return target.includes(MICRO_PAGE)
    ? page.navigateTo('/pages_microPage/microPage/microPage', { id: Number(target.replaceAll(MICRO_PAGE, '')) })
    : linkWeb(page, target)
}

const linkWeb = (page: Page, url: string): boolean => page.navigateTo('/pages_cart/externalLinks/externalLinks', { url })

export const linkGoods = (page: Page, goods_id?: Id): boolean => Boolean(goods_id) && page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id })

async function linkRedEnvelope(envelope_id: Id | undefined) {
  const reply = await call(getRedEnvelopes, { envelope_id })
  toast(reply.msg)
  // Without an answer the advert stays, for another try.
  return reply.ok || reply.reason !== 'offline'
}

type GoodsOf = typeof cubeGoods

// A second tap during the count request would open the page twice.
const { run } = useBusy()

/** A list with a single goods is skipped: the goods opens directly. */
async function countFirst(page: Page, endpoint: GoodsOf, list: PagePath, query: QueryInput): Promise<boolean> {
  const reply = await run(() => call(endpoint, { ...query, page: 1, size: 10 }))
  if (!reply?.ok) return false
  return reply.data.length === 1 ? linkGoods(page, reply.data[0].goods_id) : page.navigateTo(list, query)
}

const isGroup = (link: DecorationLink) => link.goods_type === 1
const isChosen = (link: DecorationLink) => link.goods_type === 2

/** The goods list that each block opens. */
const landings: Partial<Record<LinkedBlock, (page: Page, link: DecorationLink, set: LandingSet, context: LinkContext) => boolean | Promise<boolean>>> = {
  Everyday(page, link, set) {
    const list = `${set}/product_List/product_List` as const
    if (!isChosen(link)) return page.navigateTo(list, { goods_type: link.goods_type, goods_data: link.goods_type_id })
    const ids = link.goods_data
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

function groupOrChosen(page: Page, link: DecorationLink, list: PagePath, goods: GoodsOf) {
  if (isGroup(link)) return page.navigateTo(list, { goods_type: 1, activity_group_id: link.goods_type_id })
  return isChosen(link) && countFirst(page, goods, list, { goods_type: 2, id: link.id })
}
