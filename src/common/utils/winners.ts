/** A line of `WinnerTicker`. Name and phone are shown as given: mask them first. */
export interface Winner {
  name: string
  phone: string
  prize: string
  /** Not a real winner: the line is marked "示例". */
  isSample?: boolean
}

const PLACEHOLDER_NAMES = ['张三', '李四', '王小五', '赵六', '孙七', '周小八', '吴九', '郑十', '钱某某', '冯某']

/** Up to ten sample winners, one for each prize. They have placeholder names, and no phone number starts with 100. */
export const sampleWinners = (prizes: string[]): Winner[] =>
  prizes.map((prize, i) => ({ name: PLACEHOLDER_NAMES[i], phone: String(10_000_000_001 + i), prize, isSample: true }))
