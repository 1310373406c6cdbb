/*
 * Makes the link and the poster that lead to a vote's event or to one of its players.
 * `shareContent` writes the target into a query, `makePoster` into the scene of a code that is
 * then placed on the picture.
 */
import { shareCode } from '@/common/poster/api'
import { useSharePoster } from '@/common/poster/use-share-poster'
import { requireLogin } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { call } from '@/shell/api'
import { writeScene } from '@/shell/scene'
import { sharerIds } from '@/shell/sharer'
import type { Id } from '@/shell/schema'
import type { ShareContent } from '@/shell/share'

const PAGES = { vote: 'pages_microPage/voteActive/voteInfo', player: 'pages_microPage/voteActive/playerInfo' }

/** What a link or poster leads to: an event or one of its players. */
export interface ShareTarget { kind: keyof typeof PAGES, id: Id }

/**
 * The query holds the same values as the scene below, so a change to one belongs in the other too.
 */
export const shareContent = (title: string, { kind, id }: ShareTarget): ShareContent => ({ title, path: `/${PAGES[kind]}`, query: { id, ...sharerIds('u') } })

export function useVotePoster() {
  const page = usePage()
  const { poster, showPoster } = useSharePoster()

  async function makePoster({ kind, id }: ShareTarget, bg: string) {
    if (!await requireLogin(page, '分享之前需要登录')) return
    // The layout is a callback because it needs the fetched code. The code's square ends at 179.5
    // and 424.5, inside the 280 by 450 of the poster. An empty `bg` leaves it as the only item.
    await showPoster(() => call(shareCode, { is_get_new: 1, page: PAGES[kind], scene: writeScene(kind, { id, ...sharerIds('u') }) }), qrcode => ({
      width: 280,
      height: 450,
      items: [
        ...bg ? [{ picture: bg, x: 0, y: 0, width: 280, height: 450 }] : [],
        { picture: qrcode, x: 100, y: 345, width: 79.5, height: 79.5 },
      ],
    }))
  }
  return { poster, makePoster }
}
