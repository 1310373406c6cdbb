import { watch } from 'vue'
import { loading } from '@/kit/toast'

/** Shows the blocking spinner while the condition holds, and never longer than the component lives. */
export function useLoadingIndicator(text: string, isLoading: () => boolean) {
  watch(isLoading, (isOn, _, onCleanup) => { if (isOn) onCleanup(loading(text)) }, { immediate: true })
}
