import type { PickUpStore } from './pick-up/api'
import type { Id } from '@/shell/schema'
import type { UserAddress } from './address/api'
import type { WxPayParams } from './payment/api'
import type { StartedPayment } from './payment/late-payments'
import type { OrderVouchers } from './payment/order-vouchers'
import type { BoughtLine } from './purchase'
import type { RealCert } from './real-name/api'
import type { BuyGoodsInfo } from './submit/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    // Written by purchase.ts only.
    buyGoodsInfo: BuyGoodsInfo
    collage: 0 | 1
    encryptGoods_assemble_id: Id
    encryptGoods_assemble_group_id: Id
    buyAgainGoods: BuyGoodsInfo
    buyAgainGoodsId: Id
    buyAgainGoodsName: string
    buyAgainGoodsImg: string
    buyGoodsCart: BoughtLine[]

    /** A shared goods and its sharer, credited with the next order of it. */
    share_goods_id: Id
    share_user_id: Id
    storeList: PickUpStore[]
    pickUpInfo: PickUpStore
    /** The shopper has switched off the hint that activity goods can't be returned. */
    noTip: boolean
    /** A payment went on outside the app, and the shopper has not been asked about it yet. */
    isPay: boolean
    /** The order numbers of the last payment outside the app whose outcome is not certain. */
    orderNo: string
    /** The same of those before it. */
    earlierOrderNos: string[]
    /** The numbers of the orders that were last paid. */
    paidOrders: string[]
    /** The orders whose payment has begun, until they are known to be paid or closed. */
    startedPayments: StartedPayment[]
    /** What order submission has used for each of the last orders. */
    orderVouchers: OrderVouchers[]
    /** What was paid in WeChat's sheet in the last day. See `isPaidInWechat`. */
    paidInWechat: { thing: string, at: number }[]
    /** The prepared payments of gift cards, each valid `until` a time in ms. */
    unpaidGiftCards: { id: Id, payment: WxPayParams, until: number }[]
  }
  interface MemoryKeys {
    selectAddress: UserAddress
    /** The points that the last payment has earned. */
    paymentPoints: { order_no: string, integral: number }
    realCert: RealCert
  }
}
