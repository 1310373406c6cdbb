/*
 * Declares the requests of the bargain feature and the shape of their replies, from which the
 * exported row types are inferred, so a field is described in one place. Both detail queries
 * answer with the same HaggleProgress, which lets one page serve the owner and a visitor who
 * opened a shared link. Both mutations answer with a CutResult, because starting a bargain already
 * makes the first cut.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, optional, personName, required, text } from '@/shell/schema'

export const HaggleStatus = { running: 1, succeeded: 2, failed: 3 } as const
/**
 * With anyPrice the shopper may order while the bargain is still running; with bottomPrice
 * ordering is offered only after it has succeeded.
 */
export const HaggleBuyType = { anyPrice: 1, bottomPrice: 2 } as const
/**
 * State of the event, not of one shopper's bargain. HaggleProgress has a status for each, and 2
 * and 3 mean different things in them, so compare each with its own constant.
 */
export const HaggleEventStatus = { open: 2, ended: 3 } as const

const BargainGoods = { goods_name: encodedName, image_url: text, goods_price: amount, minimum_price: amount }

export const haggleGoodsList = query<{ page: number, limit: number }>('GET /api/v3/haggleGoodsList', { shared: true }).returns(list({ ...BargainGoods, goods_id: required(id) }))

/**
 * A bargain is matched to its row here by spec_sku.
 */
const BargainVariant = { ...BargainGoods, spec_sku: text, spec_sku_name: text, goods_sku: text }

const Bargain = {
  id: required(id),
  status: number,
  spec_sku: text,
  end_time: number,
  /** 0 until it is ordered. */
  order_id: id,
  goods_price: amount,
  now_goods_price: amount,
  minimum_price: amount,
}
export type Bargain = Infer<typeof Bargain>

const Cut = { username: personName, avatar: text, haggle_time: number, haggle_money: amount }
export type Cut = Infer<typeof Cut>

export const HaggleProgress = {
  haggle: { status: number, buy_type: number },
  haggleActivity: optional(Bargain),
  haggleGoodsInfo: list(BargainVariant),
  /** The last one is the owner's. */
  haggleRecord: list(Cut),
  /** The visitor's own cut of a shared bargain. */
  userHaggleRecord: optional({ haggle_time: number, haggle_money: amount }),
}
export type HaggleProgress = Infer<typeof HaggleProgress>

export const showHaggleGoods = query<{ haggle_id: Id, goods_id: Id }>('POST /api/v3/showHaggleGoods').returns(HaggleProgress)
export const shareHaggleGoods = query<{ haggle_activity_id: Id }>('GET /api/v3/shareHaggleGoods').returns(HaggleProgress)

const CutResult = { haggle_money: required(amount), not_yet_money: amount }
export type CutResult = Infer<typeof CutResult>

export const sponsorHaggle = mutation<{ goods_id: Id, spec_sku: string }>('POST /api/v3/sponsorHaggle').returns(CutResult)
export const helpHaggle = mutation<{ haggle_activity_id: Id }>('GET /api/v3/helpHaggle').returns(CutResult)

const BargainRecord = {
  haggle_id: id,
  goods_id: required(id),
  goods_sku: text,
  spec_sku: text,
  goods_name: encodedName,
  image_url: text,
  goods_price: amount,
  now_goods_price: amount,
  start_time: number,
  status: number,
  buy_type: number,
  order_id: id,
}
export type BargainRecord = Infer<typeof BargainRecord>

/** `status` is a `HaggleStatus` as text, "" for all. */
export const haggleRecordList = query<{ page: number, limit: number, status: string }>('POST /api/v3/haggleRecordList').returns(list(BargainRecord))
