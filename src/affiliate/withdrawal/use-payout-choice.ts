/*
 * Loads the balance details, the shop's payout methods and the bank registration, and turns them
 * into picker options, a chosen type and a line of text for the form. A pick passes through
 * `choose`, which first makes sure that the account's source has answered, then either sets the
 * type or offers to bind an account. The two account sources are read again on each show of the
 * page, while the configuration is loaded by itself.
 */
import { computed, reactive, ref } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import { onShow, usePage } from '@/kit/page'
import { call } from '@/shell/api'
import { bankRegistration } from '../payout/api'
import { offerBinding } from '../payout/binding'
import { hideCardNumber } from '../payout/masks'
import { userCashDetail, withdrawalConfig, WithdrawalPayType } from './api'

/** The payout methods that the shop offers, and the one chosen. A method whose account is not bound can't be chosen. */
export function usePayoutChoice() {
  const page = usePage()
  // Not loaded at once, because `onShow` also fires when the page opens; otherwise the request
  // would go out twice.
  const detail = useLoad(() => call(userCashDetail), { immediate: false, onRefused: toastRefusal(2000) })
  const config = useLoad(() => call(withdrawalConfig))
  const registration = useLoad(() => call(bankRegistration), { immediate: false })
  // The shopper may return from binding or changing an account.
  onShow(() => Promise.all([detail.load(), registration.load()]))

  // A function, so that each call reads the latest reply. Undefined and an empty number both count
  // as not bound.
  const alipayNumber = () => detail.data?.GetUserInfo?.user_alipay_number
  const METHODS = {
    [WithdrawalPayType.alipay]: {
      label: '支付宝',
      line: () => `支付宝账号：${alipayNumber() ?? ''}`,
      account: { source: detail, isBound: alipayNumber, unbound: '当前账号未绑定提现账户，无法提现' },
    },
    [WithdrawalPayType.wechat]: { label: '微信', line: () => '微信', account: undefined },
    [WithdrawalPayType.bankCard]: {
      label: '银行卡',
      line: () => `银行卡号：${hideCardNumber(registration.data?.account_info.bankCardNo ?? '')}`,
      account: { source: registration, isBound: () => registration.data, unbound: '当前账号未绑定银行卡，无法提现' },
    },
  }

  // Stays undefined until a pick succeeds. The codes start at 1, so a plain truth test in `line`
  // tells a choice from none.
  const type = ref<WithdrawalPayType>()
  const { busy, run } = useBusy()
  const choose = (picked: WithdrawalPayType) => run(async () => {
    const { account } = METHODS[picked]
    // Only an answer of the server tells that nothing is bound; a lost connection doesn't.
    const isAnswered = () => !account || account.source.state === 'ended' || Boolean(account.source.error)
    // If this load is lost too, `isAnswered` stays false and neither branch below runs: no dialog
    // opens, the earlier choice stays, and the next pick tries again.
    if (!isAnswered()) await account?.source.load()
    if (!account || account.isBound()) type.value = picked
    else if (isAnswered()) await offerBinding(page, account.unbound)
  })

  return reactive({
    detail,
    config,
    type,
    busy,
    choose,
    options: computed(() => config.data?.pay_types.map(value => ({ label: METHODS[value].label, value })) ?? []),
    line: computed(() => type.value ? METHODS[type.value].line() : '选择提现方式'),
  })
}
