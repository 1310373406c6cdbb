import { ref } from 'vue'
import { confirm } from '@/kit/dialog'

/** The tick under the forms by which a session or an account begins. */
export function useAgreement() {
  const agreed = ref(false)
  return {
    agreed,
    /** False if the tick was missing. The question can set it, but sending stays a tap of its own. */
    async isGiven() {
      if (agreed.value) return true
      if (await confirm('请先阅读并同意隐私协议')) agreed.value = true
      return false
    },
  }
}
