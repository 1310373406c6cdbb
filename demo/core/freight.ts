import type { Line } from './activities'
import type { Goods } from './goods'
import type { Region } from './regions'
import { allocate } from './allocate'
import { sum } from './sum'

/** Orders below this amount pay the small-order surcharge. */
const FREE_FROM = 9_900
const SMALL_ORDER = 800
const REMOTE = new Set(['新疆维吾尔自治区', '西藏自治区', '内蒙古自治区', '青海省', '宁夏回族自治区', '甘肃省', '海南省'])
const ABROAD = new Set(['台湾省', '香港特别行政区', '澳门特别行政区'])

const isFromAbroad = ({ trade }: Goods) => trade === '海外直邮' || trade === '香港直邮'

/** No delivery to Taiwan, Hong Kong and Macao. No direct mail or heavy goods to Xinjiang and Tibet. */
export function delivers(goods: Goods, region: Region): boolean {
  const province = region[0].name
  if (ABROAD.has(province)) return false
  return !(['新疆维吾尔自治区', '西藏自治区'].includes(province) && (isFromAbroad(goods) || goods.weight > 1200))
}

/**
 * The freight in cents, and each line's share of it. Direct mail and remote provinces are charged by weight.
 * Small orders pay a surcharge on top.
 */
export function freightFor(lines: Line[], money: number, region: Region | undefined) {
  const parts = lines.map(({ goods, num }) => {
    if (goods.postFree) return 0
    const kilos = Math.ceil(goods.weight * num / 1000)
    const remote = region && REMOTE.has(region[0].name) ? 600 + 400 * kilos : 0
    return remote + (isFromAbroad(goods) ? 1200 + 800 * kilos : 0)
  })
  const isSmall = money < FREE_FROM && lines.some(({ goods }) => !goods.postFree)
  const extra = isSmall ? allocate(SMALL_ORDER, lines.map(({ goods }) => goods.postFree ? 0 : 1)) : parts.map(() => 0)
  const shares = parts.map((part, i) => part + extra[i])
  return { total: sum(shares), shares, small: isSmall ? { from: FREE_FROM, adds: SMALL_ORDER } : undefined }
}
