import type { ChosenGoods } from './chain/api'
import type { KttEventGoods, KttGroup } from './republish/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** Who shared the link to a group-buy list. */
    inviter_id: string
    /** The rules of the leader recruitment, as HTML. */
    regimentalContent: string
    /** A new chain's goods, from the form to the picker. */
    nowRegimentalGoods: ChosenGoods[]
    /** The same, from the picker back to the form. */
    regimentalGoods: ChosenGoods[]
    /** The goods to republish. */
    kttGoodsInfo: KttEventGoods
    /** The republished group whose orders are open. */
    joinGroupData: KttGroup
  }
}
