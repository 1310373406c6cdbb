import type { ServiceResult } from './result'
import { unavailable } from './result'

interface HostPayment { appId: string, nonceStr: string, package: string, paySign: string, signType: string, timeStamp: string }

export type PaymentSheet = 'wechat' | 'alipay' | 'unionPay'

/**
 * Services of a mini-program host. The phone app has none and skips the steps that need them;
 * an edition that runs inside such a host implements them here.
 */
export const host = {
  /** The mini-program's id, which uploads send along. */
  appId: () => '',
  /** A one-time code that identifies the visitor to the server. */
  loginCode: async (): Promise<ServiceResult<string>> => unavailable,
  /** Check this before the server prepares a payment: preparing one uses up coupons and points. */
  canPay: (_sheet: PaymentSheet) => false,
  /** Opens WeChat's payment sheet for a payment that the server has prepared. */
  requestPayment: async (_payment: HostPayment): Promise<ServiceResult> => unavailable,
  /** The trace id that WeChat Channels requires for an order. */
  channelsTrace: async (): Promise<ServiceResult<string>> => unavailable,
  /** Open Alipay's or UnionPay's payment sheet for a trade that the server has created. */
  payByAlipay: async (_tradeNo: string): Promise<ServiceResult> => unavailable,
  payByUnionPay: async (_tn: string): Promise<ServiceResult> => unavailable,
  /** Opens a "plugin-private://" route, such as a live room. */
  openPlugin: async (_route: string): Promise<ServiceResult> => unavailable,
  /** Has the live player remind the visitor when this room starts. */
  subscribeToLiveRoom: async (_roomId: number | string): Promise<ServiceResult> => unavailable,
  /** Asks the visitor for their WeChat name and avatar. */
  userProfile: async (): Promise<ServiceResult<{ nickName: string, avatarUrl: string }>> => unavailable,
  openChannelsProfile: async (_account: { finderUserName: string }): Promise<ServiceResult> => unavailable,
  /** Whether the visitor still has to agree to the privacy terms. */
  needsConsent: async (): Promise<ServiceResult<boolean>> => unavailable,
  openPrivacyContract: async (): Promise<ServiceResult> => unavailable,
  exit: async (): Promise<ServiceResult> => unavailable,
  /** The listener gets a function that reports the visitor's decision to the host. */
  onConsentAsked: (_listen: (resolve: (answer: { event: 'agree' | 'disagree', buttonId?: string }) => void) => unknown) => {},
}
