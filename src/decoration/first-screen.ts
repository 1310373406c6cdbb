import type { Ref } from 'vue'
import { computed, ref, watch } from 'vue'
import { useTimers } from '@/common/composables/use-timers'
import { afterPaint } from '@/common/utils/after-paint'
import { blockKinds, blockViews } from './blocks'
import type { DecorationComponent } from './layout'
import { isLoadingFirstGoods } from './tab-goods'

/** In rpx: a tall phone's screen. */
const SCREEN = 1600
/** How long a slow reply may hold up the first screen. Goods have placeholders of their own. */
const CONTENT_WAIT = 1500
const GOODS_WAIT = 400

/**
 * The blocks at the top of a column. They render in one go, which avoids layout shifts and a second layout pass.
 * Whatever lies below waits until they are painted.
 */
export function useFirstScreen(column: Readonly<Ref<DecorationComponent[]>>) {
  const blocks = computed(() => {
    let top = 0
    return column.value.filter(({ component_name }) => {
      const isInView = top < SCREEN
      top += blockKinds[component_name]?.height ?? 0
      return isInView
    })
  })

  const { after } = useTimers()
  const waitsForContent = ref(true)
  const waitsForGoods = ref(true)
  watch(() => column.value.length > 0, () => {
    after(CONTENT_WAIT, () => { waitsForContent.value = false })
    after(GOODS_WAIT, () => { waitsForGoods.value = false })
  }, { once: true })

  function isSettled({ state, component_name, component_data }: DecorationComponent) {
    if (state !== 'loaded') return state === 'failed'
    return blockViews.has(component_name) && !(waitsForGoods.value && isLoadingFirstGoods(component_data))
  }
  const canDraw = () => !waitsForContent.value || (blocks.value.length > 0 && blocks.value.every(isSettled))

  // Both stay true: a reload must not blank the page.
  const isReady = ref(false)
  const isPainted = ref(false)
  const painted = new Promise<void>((resolve) => {
    watch(canDraw, async () => {
      isReady.value = true
      await afterPaint()
      isPainted.value = true
      resolve()
    }, { once: true })
  })

  return { blocks, isReady, isPainted, painted }
}
