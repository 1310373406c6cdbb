/*
 * Declares the requests of three goods lists: trials, which have a separate event request, and the
 * watermark and wholesale campaigns, whose single reply holds both campaign and goods.
 */
import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'
import { EventTimes } from '../api'

interface Paging { page: number, size: number }
const Goods = { goods_id: required(id), goods_name: encodedName, image_url: text, spec_sku: text }

/** What a trial's allowance counts. */
export const LimitType = { perEvent: 1, perGoods: 2 } as const

/**
 * `limit_type` holds a `LimitType` value; `remainingTimesOfEvent` is the allowance for the event
 * as a whole.
 */
export const trialEvent = query('GET /api/pay_postage_for_trial/event').returns(optional({
  name: text,
  img: text,
  limit_type: number,
  remainingTimesOfEvent: number,
  only_for_distributor: flag,
  ...EventTimes,
}))

/**
 * Here the allowance belongs to the single goods, so one row can be used up while the next is
 * still available.
 */
const TrialGoods = { ...Goods, goods_sku: text, sale_price: list({ spec_price: amount }), userRemainingTimesOfGoods: number }
export type TrialGoods = Infer<typeof TrialGoods>
export const trialGoods = query<Paging>('GET /api/pay_postage_for_trial/goods').returns({ data: list(TrialGoods) })

/** No record: no campaign runs. `img` and `number`, the quantity from which the price applies, come with wholesale goods only. */
const CampaignGoods = optional({ title: text, img: text, data: list({ ...Goods, spec_price: amount, number: text }) })
/**
 * `useCampaignGoods` types its parameter after this endpoint, so the wholesale one has to keep the
 * same paging and reply shape.
 */
export const watermarkGoods = query<Paging>('GET /api/v3/watermarkGoods', { shared: true }).returns(CampaignGoods)
export const wholesaleGoods = query<Paging>('GET /api/v3/shop_procurement_goods', { shared: true }).returns(CampaignGoods)
