/*
 * Pairs the name of each favourites layout with the icon shown for it.
 */
import IconGrid from '~icons/tabler/layout-grid'
import IconList from '~icons/tabler/layout-list'
import IconSidebar from '~icons/tabler/layout-sidebar'

export const LAYOUT_ICONS = { list: IconList, cate: IconSidebar, grid: IconGrid }
