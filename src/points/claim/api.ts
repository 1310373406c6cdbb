import { UserAddress } from '@/checkout/address/api'
import { TradeType } from '@/goods/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, number, optional, required, text } from '@/shell/schema'

const PointsClaimInfo = {
  /** The exchange record. */
  id: required(id),
  goods_id: required(id),
  goods_name: encodedName,
  goods_images: text,
  goods_sku: text,
  /** Empty while the shopper still has to choose. */
  spec_sku: text,
  spec_sku_name: text,
  /** Of that specification. It may be empty without one. */
  spec_total_price: amount,
  freight: amount,
  trade_type_id: TradeType,
  /** The default address. */
  user_address: optional(UserAddress),
}
export const claimInfo = query<{ id: Id, buy_num: 1 }>('POST api/v2/showPointsExchangeGoods').returns(PointsClaimInfo)

/** One piece to a region, which is named by its ids. */
interface Parcel { province: Id, city: Id, district: Id, goods_id: Id, spec_sku: string, buy_num: 1 }

export const goodsFreight = query<Parcel>('POST /api/v2/goodsFreight').returns({ freightMoney: required(amount) })

interface PointsClaimForm extends Parcel {
  id: Id
  address: string
  address_id: Id
  user_id: Id
  username: string
  phone: string
  id_card?: string
  id_card_back_img?: string
  id_card_front_img?: string
  goods_sku: string
  collage: 0
  remark: string
}

/** `order_status` 0: there is nothing to pay. */
const ClaimedOrder = { order_status: optional(number), order_id: id }
export type ClaimedOrder = Infer<typeof ClaimedOrder>
export const claimGoods = mutation<PointsClaimForm>('POST /api/v2/buyGoodsOtherScene').returns(ClaimedOrder)
