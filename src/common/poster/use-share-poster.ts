import { shallowRef } from 'vue'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { useBusy } from '../composables/use-busy'
import type { Poster } from './poster'

/**
 * Requests a share code and lays a poster out around it: `<PosterOverlay v-if="poster" :poster @close="poster = undefined" />`.
 * `failureText` replaces the server's text when there is no code.
 */
export function useSharePoster(failureText?: string, loadingText = '正在生成分享码') {
  const page = usePage()
  const poster = shallowRef<Poster>()
  const { run } = useBusy()

  const showPoster = <Code>(request: () => Promise<Reply<Code>>, layOut: (code: Code) => Poster) => run(async () => {
    const endLoading = loading(loadingText)
    const reply = await request()
    endLoading()
    if (!reply.ok) toast(failureText && reply.reason !== 'session' ? failureText : reply.msg, { ms: 2000 })
    else if (page.isTop()) poster.value = layOut(reply.data)
  })
  return { poster, showPoster }
}
