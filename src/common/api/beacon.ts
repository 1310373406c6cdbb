import type { Call } from '@/shell/api'
import { call } from '@/shell/api'
import type { PageKind } from '@/shell/shop-api'
import { buriedPoint } from '@/shell/shop-api'

/** Reports one visit. Nobody waits for the answer; micro pages pass their own client. */
export function sendBuriedPoint(type: PageKind, via: Call = call) {
  void via(buriedPoint, { type, platform: 3 })
}
