import type { Answer } from './answer'
import { unavailable } from './answer'

export interface HostPayment { appId: string, nonceStr: string, package: string, paySign: string, signType: string, timeStamp: string }

export type PaymentSheet = 'wechat' | 'alipay' | 'unionPay'

/**
 * Services of a mini-program host. The app on a phone has none, and the steps that need them are left out there;
 * an edition inside such a host fills them in here.
 */
export const host = {
  /** Which mini-program the shop runs in; uploads tell it. */
  appId: () => '',
  /** A code by which the shop's server knows the visitor. */
  loginCode: async (): Promise<Answer<string>> => unavailable,
  /** Check this before the server prepares a payment: preparing one uses up coupons and points. */
  canPay: (_sheet: PaymentSheet) => false,
  /** The host's own payment sheet, for what the shop's server has prepared. */
  requestPayment: async (_payment: HostPayment): Promise<Answer> => unavailable,
  /** What WeChat Channels wants to know of an order before it is paid. */
  channelsTrace: async (): Promise<Answer<string>> => unavailable,
  /** The payment sheets of hosts that belong to a payment service, for the trade that the shop's server has opened there. */
  payByAlipay: async (_tradeNo: string): Promise<Answer> => unavailable,
  payByUnionPay: async (_tn: string): Promise<Answer> => unavailable,
  /** Whether the visitor still has to agree to the privacy terms. */
  needsConsent: async (): Promise<Answer<boolean>> => unavailable,
  openPrivacyContract: async (): Promise<Answer> => unavailable,
  exit: async (): Promise<Answer> => unavailable,
  /** Called with the function that tells the host what the visitor decided. */
  onConsentAsked: (_listen: (resolve: (answer: { event: 'agree' | 'disagree', buttonId?: string }) => void) => unknown) => {},
}
