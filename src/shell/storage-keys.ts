import type { UserInfo } from './shop-api'

declare module '@/kit/storage' {
  interface StorageKeys {
    userInfo: UserInfo
    token: string
    homeAuthKey: string
    appid: string
    informationText: string
    /** The shop and the user who shared the link that brought the shopper here. */
    sid: string
    pid: string
    // Removed at sign-out. The feature that writes one moves it to its own keys, with its type.
    propertyBool: unknown
    invited_user_id: unknown
    addressList: unknown
  }
}
