import type { LayoutChoice } from './api'

interface CategoryLayout {
  /** Goods cards go under tabs; everything else beside a menu. */
  content: 'goodsRows' | 'goodsCards' | 'cells' | 'sections'
  columns: number
  /** Categories have pictures, not only names. */
  pictures?: true
}

/** By `layout_category` and `layout_type`. */
const LAYOUTS: Partial<Record<string, CategoryLayout>> = {
  '1,1': { content: 'goodsRows', columns: 1 },
  '2,1': { content: 'cells', columns: 3, pictures: true },
  '2,2': { content: 'cells', columns: 3 },
  '3,1': { content: 'sections', columns: 1, pictures: true },
  '3,2': { content: 'sections', columns: 1 },
}
const TABS: CategoryLayout = { content: 'goodsCards', columns: 2 }

export const layoutOf = ({ layout_category, layout_type }: LayoutChoice = { layout_category: 3, layout_type: 1 }) => LAYOUTS[`${layout_category},${layout_type}`] ?? TABS
