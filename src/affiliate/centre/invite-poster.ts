/*
 * Turns the merchant's settings, the picture of a share code and the shopper's avatar and name
 * into a poster description, without fetching or drawing anything. Every possible part gets its
 * fixed place first, and then the parts chosen by the config follow the background.
 */
import type { Poster, PosterItem } from '@/common/poster/poster'
import type { UserInfo } from '@/shell/shop-api'
import type { InvitePosterConfig } from './api'
import { PosterPart } from './api'
import defaultBackground from './invite-background.svg'

const [WIDTH, HEIGHT] = [300, 435]

/** The merchant's invitation poster around a shopper's share code. */
export function invitePoster(config: InvitePosterConfig, qrcode: string, { avatar = '', username = '' }: Partial<UserInfo>): Poster {
  // The index belongs to the text, not to its rank among the visible ones: a hidden name still
  // occupies colour 0. A missing or empty colour becomes black.
  const centred = (colorIndex: number) => ({ x: WIDTH / 2, align: 'center' as const, color: config.contents_color[colorIndex] || '#000' })
  const parts: [part: number, item: PosterItem][] = [
    [PosterPart.avatar, { picture: avatar, x: 120.5, y: 40.5, width: 60, height: 60, radius: 30, optional: true }],
    [PosterPart.name, { ...centred(0), text: username, y: 118.5, size: 14, fit: WIDTH - 40 }],
    [PosterPart.words, { ...centred(1), text: config.invite_word, y: 153.5, size: 17, weight: 500, wrap: { width: 175, lineHeight: 24, lines: 2 } }],
    [PosterPart.shareCode, { picture: qrcode, x: 99.5, y: 231.5, width: 102.5, height: 102.5 }],
    [PosterPart.inviteCode, { ...centred(2), text: `邀请码: ${config.invite_code}`, y: 357.5, size: 14 }],
  ]
  // The merchant's background needs both the flag and a picture. Codes that match no part are
  // ignored.
  return {
    width: WIDTH,
    height: HEIGHT,
    items: [
      { picture: (config.bg_type && config.bg) || defaultBackground, x: 0, y: 0, width: WIDTH, height: HEIGHT },
      ...parts.filter(([part]) => config.show_contents.includes(part)).map(([, item]) => item),
    ],
  }
}
