import type { Call } from '@/shell/api'
import { call } from '@/shell/api'
import type { PageKind } from '@/shell/shop-api'
import { buriedPoint } from '@/shell/shop-api'

/** Reports a page visit and ignores the reply. Micro pages pass their own client. */
export function sendBuriedPoint(type: PageKind, via: Call = call) {
  void via(buriedPoint, { type, platform: 3 })
}
