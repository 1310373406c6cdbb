import { cssUrl } from '@/common/utils/css-url'
import type { Background } from './api'

/** What the types "default" and "icon" mean differs between the area's home page and the pages behind it. */
const LOOKS = {
  home: { bar: '#f4f9fc', page: 'linear-gradient(#f4f9fc, #9ed8dc)', imageSize: 'cover' },
  inner: { bar: '#e6e6e6', page: '#e6e6e6', imageSize: 'auto' },
}

export function screenColors(background: Background | undefined, where: keyof typeof LOOKS) {
  const { bar, page, imageSize } = LOOKS[where]
  switch (background?.type) {
    case 'color': return { background: background.color, barColor: background.color }
    case 'icon': return { background: `${cssUrl(background.icon)} top / ${imageSize}`, barColor: '' }
    case 'default': return { background: page, barColor: bar }
    default: return {}
  }
}
