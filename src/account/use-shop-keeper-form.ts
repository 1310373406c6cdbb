/*
 * Holds the state and actions of a shop keeper's application form. The latest application is
 * loaded first and copied into `form` and `pictures`, and its status decides whether the form is
 * locked or marked as refused. `send` gathers both parts into one entry, stops at the first
 * missing field and otherwise submits through `useSendOnce`. After a success the application is
 * loaded again and the page is left. The yearly allowance for name changes comes from a separate
 * request.
 */
import { computed, reactive, shallowRef, watch } from 'vue'
import { useSendOnce } from '@/common/composables/use-send-once'
import { firstProblem } from '@/common/utils/first-problem'
import { leaveWithToast } from '@/common/utils/guards'
import { useLoad } from '@/common/composables/use-load'
import { getTime } from '@/common/utils/time'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { userCenter } from '@/shell/shop-api'
import type { ShopKeeperForm } from './api'
import { userKeeperDetail, userKeeperEdit } from './api'

const IN_REVIEW = 0
const REFUSED = 2
const CHANGES_A_YEAR = 3

/**
 * The order of the rows decides which message appears when several fields are empty.
 */
const missing = (entries: ShopKeeperForm) => firstProblem([
  [entries.user_shop_name, '请输入商城名称'],
  [entries.user_shop_logo, '请上传商城logo'],
  [entries.true_name, '请输入姓名'],
  [entries.company_phone, '请输入联系电话'],
  [entries.id_card_front_img, '请上传身份证正面'],
  [entries.id_card_back_img, '请上传身份证背面'],
  [entries.company_name, '请输入公司名称'],
  [entries.areas, '请选择所在地区'],
  [entries.address, '请输入详细地址'],
  [entries.remarks, '请输入备注'],
  [entries.business_license, '请上传营业执照'],
  [entries.place_business, '请上传经营场所'],
])

/** A shop keeper's application: filled from the previous one, and locked while that is in review. */
export function useShopKeeperForm() {
  const page = usePage()
  /** The form shows only after the previous application has loaded, which would overwrite any input. A refusal means there is none. */
  const keeper = useLoad(async () => {
    const reply = await call(userKeeperDetail)
    // A refusal becomes a success with null data, so the form opens empty and unlocked. Other
    // failures pass through unchanged.
    return reply.ok || reply.reason === 'refused' ? { ok: true, data: reply.ok ? reply.data : null, msg: '' } : reply
  }, { reloads: false })
  const status = computed(() => keeper.data?.GetUserKeeper.status)
  const isRefused = computed(() => status.value === REFUSED)
  const isLocked = computed(() => status.value === IN_REVIEW)

  const form = reactive({ user_shop_name: '', true_name: '', company_phone: '', company_name: '', areas: '', address: '', remarks: '' })
  const pictures = reactive<Record<'user_shop_logo' | 'id_card_front_img' | 'id_card_back_img' | 'business_license' | 'place_business', string[]>>({
    user_shop_logo: [],
    id_card_front_img: [],
    id_card_back_img: [],
    business_license: [],
    place_business: [],
  })
  const uploading = reactive<Record<string, boolean>>({})

  // Runs after every load and overwrites the input with the latest application. The shop's current
  // name and logo only fill gaps: an application without a logo gets the current one.
  watch(() => keeper.data, (found) => {
    if (!found) return
    const { user_shop_name, user_shop_logo, GetUserKeeper } = found
    const sent = GetUserKeeper.content_arr
    for (const key of Object.keys(form) as (keyof typeof form)[]) form[key] = sent[key]
    for (const key of Object.keys(pictures) as (keyof typeof pictures)[]) pictures[key] = sent[key] ? [sent[key]] : []
    form.user_shop_name ||= user_shop_name
    if (!pictures.user_shop_logo.length && user_shop_logo) pictures.user_shop_logo = [user_shop_logo]
  })

  /** How often the name has been changed, and when. */
  const changes = shallowRef<{ edit_time: number, edit_avatar_times: number }>()
  // If this fails, `changes` stays undefined, the allowance text stays empty and the form works
  // regardless.
  void call(userCenter).then((reply) => {
    if (reply.ok) changes.value = reply.data.baseInfo
  })
  const changesLeft = computed(() => changes.value && CHANGES_A_YEAR - changes.value.edit_avatar_times)
  const allowance = computed(() => {
    if (!changes.value) return ''
    const { edit_time } = changes.value
    // `getTime` is given seconds, hence the division. Without an earlier change the year counts
    // from today.
    const [year, month, day] = getTime(edit_time || Date.now() / 1000).slice(0, 10).split('-')
    // With an earlier change, month `03` becomes `3` and dots separate the parts; without one, the
    // zero and the dashes stay.
    const until = edit_time ? [Number(year) + 1, Number(month), Number(day)].join('.') : [Number(year) + 1, month, day].join('-')
    return `商城名称一年之内仅能修改三次！${until}前还可修改${changesLeft.value}次`
  })

  const once = useSendOnce<unknown>('shop-keeper', {
    onSuccess(_, msg) {
      // Loading again brings in the new status, which locks the form.
      void keeper.load()
      return leaveWithToast(page, msg || '提交成功', { delay: 200 })
    },
    // Tells from the stored status whether a submission has arrived: in review means yes, another
    // status no, and a failed request leaves it open.
    async check() {
      const reply = await call(userKeeperDetail)
      if (!reply.ok) return 'unknown'
      return reply.data?.GetUserKeeper.status === IN_REVIEW ? { data: undefined } : 'not-done'
    },
  })

  async function send() {
    // The form keeps pictures as lists, but the request takes one URL each. An empty list gives
    // '', which `missing` reports.
    const first = (key: keyof typeof pictures) => pictures[key][0] ?? ''
    const entries: ShopKeeperForm = {
      user_shop_name: form.user_shop_name,
      user_shop_logo: first('user_shop_logo'),
      true_name: form.true_name,
      company_phone: form.company_phone,
      id_card_front_img: first('id_card_front_img'),
      id_card_back_img: first('id_card_back_img'),
      company_name: form.company_name,
      areas: form.areas,
      address: form.address,
      remarks: form.remarks,
      business_license: first('business_license'),
      place_business: first('place_business'),
    }
    const text = missing(entries)
    if (text) return toast(text)
    await once.send(() => call(userKeeperEdit, entries))
  }

  return { keeper, isLocked, isRefused, form, pictures, uploading, changesLeft, allowance, busy: once.busy, send }
}
