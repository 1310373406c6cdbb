/*
 * Keeps a list of identity records per shopper, newest first, with one marked as default. Adding
 * and editing validate the form first, and lookups by id search only that shopper's own list,
 * refusing an id that isn't in it.
 */
import type { RealCert, RealCertForm } from '@/checkout/real-name/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'

/**
 * Checks the shape only: a day isn't matched to its month, so 0231 passes. A lower-case x at the
 * end is accepted.
 */
const ID_CARD = /^[1-9]\d{5}(?:18|19|20|3\d)\d{2}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dX]$/i

/** Shoppers' identity records for customs. */
export function createRealNames() {
  const of = perShopper<RealCert[]>(() => [])
  const next = idSequence(80)
  type Owner = Parameters<typeof of>[0]

  const get = (shopper: Owner, id: Id | undefined) => of(shopper).find(cert => sameId(cert.id, id)) ?? refuse('实名信息不存在')

  function check({ true_name, user_phone, id_card }: RealCertForm) {
    if (!true_name?.trim()) refuse('请输入真实姓名')
    if (!user_phone) refuse('请输入手机号码')
    if (!ID_CARD.test(id_card)) refuse('请输入正确的身份证号')
  }
  function makeDefault(shopper: Owner, id: Id | undefined) {
    const chosen = get(shopper, id)
    // Rewrites the flag on the whole list, so the previous default is cleared in the same pass.
    for (const cert of of(shopper)) cert.default = cert === chosen ? 1 : 0
  }

  return {
    of,
    get,
    makeDefault,
    add(shopper: Owner, form: RealCertForm) {
      check(form)
      if (of(shopper).some(cert => cert.id_card.toUpperCase() === form.id_card.toUpperCase())) refuse('该身份证已添加')
      const { true_name, user_phone, id_card, id_card_front_img = '', id_card_back_img = '' } = form
      const cert: RealCert = { id: next(), true_name, user_phone, id_card, id_card_front_img, id_card_back_img, default: 0 }
      of(shopper).unshift(cert)
      // Runs after the unshift because makeDefault looks the id up in the list. A shopper's first
      // record becomes the default even if the form doesn't ask for it.
      if (Number(form.default) || of(shopper).length === 1) makeDefault(shopper, cert.id)
      return cert
    },
    edit(shopper: Owner, form: RealCert) {
      check(form)
      const { true_name, user_phone, id_card, id_card_front_img, id_card_back_img } = form
      // Changes the stored record in place; its id and default flag stay as they were.
      return Object.assign(get(shopper, form.id), { true_name, user_phone, id_card, id_card_front_img, id_card_back_img })
    },
    // get refuses an unknown id before the splice, which would otherwise receive -1 and remove the
    // last record.
    remove(shopper: Owner, id: Id | undefined) { of(shopper).splice(of(shopper).indexOf(get(shopper, id)), 1) },
  }
}
