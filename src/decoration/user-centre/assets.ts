import type { PagePath } from '@/kit/route'
import type { UserCenter } from '@/shell/shop-api'
import type { Figure } from './api'

const WALLET = '/pages_distribution/distribution/distributionNew'

/** What each figure of the assets block shows and opens, by its key. */
const FIGURES: Partial<Record<string, { read?: (record: UserCenter) => string | number, to: PagePath }>> = {
  user_integral: { read: ({ baseInfo }) => Math.trunc(baseInfo.user_integral), to: '/pages_cart/pointShop/pointShop' },
  coupon: { read: ({ coupon }) => coupon, to: '/pages_user/my_env/coupon' },
  group_envelope: { read: ({ baseInfo }) => baseInfo.group_envelope || '0', to: '/pages_user/my_env/subsideEnv' },
  user_money: { read: ({ baseInfo }) => baseInfo.user_money || '0.00', to: WALLET },
  my_wallet: { to: WALLET },
}

/** Until the record has arrived, and for an unknown key, a figure shows the number that the layout gave it. */
export const figureOf = ({ key, name, number }: Figure, record: UserCenter | undefined) =>
  ({ key, title: name, value: String((record && FIGURES[key]?.read?.(record)) ?? number), to: FIGURES[key]?.to })
