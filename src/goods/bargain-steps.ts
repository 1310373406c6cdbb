import IconPay from '~icons/tabler/coin-yuan'
import IconGoods from '~icons/tabler/shopping-bag'
import IconFriends from '~icons/tabler/users-plus'

/** How bargaining works, for `Steps`. */
export const bargainSteps = [
  { icon: IconGoods, text: '选择商品' },
  { icon: IconFriends, text: '邀请好友砍价' },
  { icon: IconPay, text: '砍到底价支付' },
]
