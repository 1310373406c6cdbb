import { computed, reactive, ref } from 'vue'
import type { Load } from '@/common/composables/use-load'
import { usePagedList } from '@/common/composables/use-paged-list'
import { latestOnly } from '@/common/utils/latest-only'
import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { callWithTimeout } from '@/common/utils/timeout'
import { confirm } from '@/kit/dialog'
import type { Page } from '@/kit/page'
import { clearToast, toast } from '@/kit/toast'
import type { Id } from '@/shell/schema'
import { applyCoupon, redeemCoupon, usableCoupons } from './submit/api'

/** The goods that a coupon is for; the amount is in yuan. */
type GoodsOfOrder = () => { goods_money: Amount, goods_ids: Id[] }

/** What `CouponSheet` shows and calls. */
export interface CouponChoice {
  coupons: ReturnType<typeof useCouponList>
  coupon: { id: Id }
  strictCode?: boolean
  radioChange: (coupon: { id: Id }) => unknown
  noUse: () => unknown
  /** Redeems a code; true when the shopper has the coupon now. */
  getCoupon: (code: string) => Promise<boolean>
}

/** The shopper's usable and unusable coupons in one list. It starts on `refresh` or `restart`. */
export function useCouponList(goods: GoodsOfOrder, firstPageOnly = false) {
  return usePagedList(usableCoupons, {
    limit: 10,
    immediate: false,
    via: callWithTimeout,
    params: goods,
    rows: ({ can_use, cant_use }) => [...can_use.map(coupon => ({ ...coupon, usable: true })), ...cant_use.map(coupon => ({ ...coupon, usable: false }))],
    isLast: ({ can_use, cant_use }) => firstPageOnly || (can_use.length < 10 && cant_use.length < 10),
  })
}

/** Why a list has no voucher to choose. A refused list counts as empty. `isStopped`: a list that has not begun won't begin by itself. */
export function whyNoVoucher({ state, error }: Pick<Load<unknown>, 'state' | 'error'>, isStopped = false) {
  if (state === 'idle' || state === 'ended' || error) return '无可用'
  return state === 'loading' && !isStopped ? '加载中' : '加载失败'
}

/** Where the server keeps failing, the shopper may go on without the discounts, but knows it. */
export async function acceptsFullPrice(page: Page): Promise<boolean> {
  if (!page.isTop()) return false
  // The lost connection's toast would cover the question.
  clearToast()
  return confirm({ text: '优惠金额仍无法获取，继续下单将不享受这些优惠', confirmText: '继续下单' })
}

/** Validates a coupon code and toasts the error. `strict` refuses the underscore too. */
export function checkCode(code: string, strict = false): boolean {
  const problem = !code ? '请输入兑换码' : (strict ? /[\W_]/ : /\W/).test(code) ? '兑换码仅可包含字母和数字' : ''
  toast(problem)
  return !problem
}

export async function redeemCode(write_off_code: string, strict = false): Promise<boolean> {
  if (!checkCode(write_off_code, strict)) return false
  const reply = await callWithTimeout(redeemCoupon, { write_off_code })
  toast(reply.msg)
  return reply.ok
}

interface ChoiceOptions {
  onApplied?: (msg: string) => void
  onRefused?: () => void
  /** See `checkCode`. */
  strictCode?: boolean
  firstPageOnly?: boolean
}

/** For a form that applies no coupon by itself: one counts only once the shopper has selected it. */
export function useCouponChoice(goods: GoodsOfOrder, { onApplied, onRefused, strictCode, firstPageOnly }: ChoiceOptions = {}) {
  const NONE = { id: '' as Id, money: 0 }
  const coupons = useCouponList(goods, firstPageOnly)
  const coupon = ref(NONE)
  const isApplying = ref(false)
  const hasFailed = ref(false)
  const startRequest = latestOnly()

  async function radioChange({ id }: { id: Id }) {
    const isLatest = startRequest()
    coupon.value = { id, money: 0 }
    isApplying.value = true
    hasFailed.value = false
    const reply = await callWithTimeout(applyCoupon, { id, ...goods() })
    if (!isLatest()) return
    isApplying.value = false
    hasFailed.value = !reply.ok && reply.reason === 'offline'
    if (!hasFailed.value) coupon.value = reply.ok ? { id, money: cents(reply.data.coupon_money) } : NONE
    if (reply.ok) return onApplied?.(reply.msg)
    toast(reply.msg)
    onRefused?.()
  }

  return reactive({
    coupons,
    /** `money` is the discount in cents. */
    coupon,
    /** The discount is not known yet: don't send the order. */
    isApplying,
    /** No answer came, so the discount is unknown until the coupon is applied again. */
    hasFailed,
    /** What the form shows in place of a discount. Empty while there is one, or a coupon to choose. */
    problem: computed(() => {
      if (hasFailed.value) return '加载失败'
      return coupon.value.money || coupons.rows.some(({ usable }) => usable) ? '' : whyNoVoucher(coupons)
    }),
    strictCode,
    radioChange,
    noUse() {
      startRequest()
      coupon.value = NONE
      isApplying.value = false
      hasFailed.value = false
    },
    async getCoupon(code: string) {
      const isRedeemed = await redeemCode(code, strictCode)
      if (isRedeemed) void coupons.restart()
      return isRedeemed
    },
    /** Call it once the goods are known and whenever they change: it lists the coupons and applies the chosen one again. */
    reload() {
      void coupons.restart()
      if (coupon.value.id) void radioChange(coupon.value)
    },
  })
}
