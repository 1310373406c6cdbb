/*
 * Throws random choices at `useBenefits` while its requests are answered in random order, and
 * checks that no stale amount survives. Requests wait in `pending` until the loop lets one
 * through, so a superseded run can get its reply after a newer one. `chosen` mirrors the choices,
 * and the expected amounts are calculated from it alone. The fake server counts in yuan, the
 * preview and the benefits in cents, hence the factors of 100.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, shallowRef } from 'vue'
import { startStack } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { applyCoupon, applyEnvelope, firstOrderReduction, fullReduction, pointsSetOff, usableCoupons, usableEnvelopes } from './api'
import type { Benefits } from './benefits'
import { useBenefits } from './benefits'
import type { OrderPreview } from './preview'

// In yuan. Every amount depends on all of its inputs, so that a stale one shows.
const server = {
  coupon: (id: number, total: number) => id + total / 100,
  envelope: (id: number, total: number) => id * 4 + total / 50,
  full: (total: number, vouchers: number) => total / 25 + vouchers,
  first: (lines: number) => lines * 3,
  points: (rest: number) => rest - 1,
}
const OFFERED = [{ id: 1 }, { id: 2 }, { id: 3 }]

const previewOf = (lines: number) => ({
  total: lines * 10_000,
  freight: 0,
  goods: Array.from({ length: lines }, (_, i) => ({ goods_id: i + 1, price: 10_000, num: 1 })),
}) as OrderPreview

it('ends with the amounts of the last choices, whatever the order of choices and replies', async () => {
  const { shop } = await openApp('/pages/netError/netError', { as: 'lin' })
  shop.override(usableCoupons, () => ({ can_use: OFFERED }))
  shop.override(usableEnvelopes, () => ({ can_use: OFFERED }))
  shop.override(applyCoupon, ({ id, goods_money }) => ({ coupon_money: server.coupon(Number(id), Number(goods_money)) }))
  shop.override(applyEnvelope, ({ id, goods_money }) => ({ envelope_money: server.envelope(Number(id), Number(goods_money)) }))
  shop.override(fullReduction, ({ amount, coupon_money }) => ({ preferential_amount: server.full(Number(amount), Number(coupon_money)) }))
  shop.override(firstOrderReduction, ({ goods_ids }) => ({ first_order_reduction: server.first(goods_ids.length) }))
  shop.override(pointsSetOff, ({ amount }) => ({ set_off_amount: server.points(Number(amount)) }))

  // Kept from before the stub, which would otherwise call itself.
  const { fetch } = globalThis
  const pending: (() => void)[] = []
  // Holds back the request itself, not only its reply: the overrides calculate once it is
  // released.
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => new Promise<void>(resolve => pending.push(resolve)).then(() => fetch(url, init)))

  // The fixed seed repeats the same random numbers in each run. The products stay below 2^53, so
  // they are exact.
  let seed = 20_261_226
  const random = (below: number) => (seed = seed * 48_271 % 2_147_483_647) % below

  for (let round = 0; round < 60; round++) {
    const preview = shallowRef(previewOf(9))
    let benefits!: Benefits
    const Host = defineComponent(() => {
      benefits = useBenefits(() => preview.value)
      return () => ''
    })
    startStack({ settings: () => ({}), load: async () => Host }, [`/round-${round}`])
    await page.settle()

    // Without a pick, the first run takes the head of each offered list, id 1, so the mirror
    // starts there.
    const chosen = { coupon: 1, envelope: 1, lines: 9 }
    const choices = {
      coupon: () => benefits.radioChange({ id: chosen.coupon = 1 + random(3) }),
      envelope: () => benefits.radioEnvelopeChange({ id: chosen.envelope = 1 + random(3) }),
      noCoupon() {
        chosen.coupon = 0
        return benefits.noUse()
      },
      removeLine() {
        preview.value = previewOf(--chosen.lines)
        return benefits.recalculate()
      },
    }
    const log: string[] = []
    void benefits.recalculate()
    // Goes on until the choices are used up and no request waits. While requests wait, a choice
    // cuts in one time in four.
    for (let left = 1 + random(4); left || pending.length;) {
      if (left && (!pending.length || !random(4))) {
        const [name, choose] = Object.entries(choices)[random(4)]
        // Not awaited: its promise needs replies that only this loop releases.
        void choose()
        log.push(name)
        left--
      }
      else {
        pending.splice(random(pending.length), 1)[0]()
        log.push('reply')
      }
      await page.settle()
      // Whenever the order could be sent, not only at the end.
      if (!benefits.isReady && (left || pending.length)) continue
      // With 9 lines, coupon 1 and envelope 1 the total is 900: coupon 10, envelope 22, full 900 /
      // 25 + 32 = 68, first 27, so points are 773 - 1 = 772.
      const total = chosen.lines * 100
      const coupon = chosen.coupon && server.coupon(chosen.coupon, total)
      const envelope = server.envelope(chosen.envelope, total)
      const [full, first] = [server.full(total, coupon + envelope), server.first(chosen.lines)]
      expect(benefits, log.join()).toMatchObject({
        isReady: true,
        coupon: { id: chosen.coupon, money: coupon * 100 },
        envelope: { id: chosen.envelope, money: envelope * 100 },
        full: full * 100,
        first: first * 100,
        points: { money: server.points(total - coupon - envelope - full - first) * 100 },
      })
    }
  }
})
