import { ref } from 'vue'
import { confirm } from '@/kit/dialog'

/** The agreement checkbox of the sign-in and registration forms. */
export function useAgreement() {
  const agreed = ref(false)
  return {
    agreed,
    /** False if it was unchecked. The dialog can check it, but the shopper has to submit again. */
    async isGiven() {
      if (agreed.value) return true
      if (await confirm('请先阅读并同意隐私协议')) agreed.value = true
      return false
    },
  }
}
