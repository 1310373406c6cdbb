import type { UserInfo } from './shop-api'
import type { RegionNode } from './store'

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
    /** False: the wallet hides its figures. */
    propertyBool: boolean
    /** The link-marketing inviter, until the shopper is bound to them. */
    invited_user_id: string
    addressList: RegionNode[]
  }
}
