import type { InjectionKey } from 'vue'
import { inject } from 'vue'
import type { Page } from '@/kit/page'
import { usePage } from '@/kit/page'
import { anything, asList, id, list, mapped, number, optional, parse, text } from '@/shell/schema'
import type { Id, Infer } from '@/shell/schema'
import { landings } from './goods-list-links'
import { linkGoods, linkMicroOrWeb, linkPage, linkRedEnvelope, linkWeb } from './link-targets'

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
  goods_data: mapped(anything, ids => parse(list(id), [asList(ids)].flat())),
  goods_id: optional(id),
  id: optional(id),
  component_id: optional(id),
  assembly_id: optional(id),
  activity_id: optional(id),
}
export type DecorationLink = Infer<typeof DecorationLink>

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
  /** The category page opens the goods of its advert itself. */
  classify: { code: 'link_type', target: 'url', kinds: { 1: 'linkPage', 2: 'linkPage', 4: 'linkMicroOrWeb' } },
} satisfies Record<string, Row>
export type LinkedBlock = keyof typeof rows

export interface LinkContext {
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
