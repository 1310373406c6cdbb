/*
 * Collects the pictures of the promoter's poster and describes their layout. The requests run in
 * sequence because the code's scene needs the text of the share link, and the first refusal is
 * returned unchanged.
 */
import { goodsPoster } from '@/common/poster/api'
import type { Poster } from '@/common/poster/poster'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { sharerIds } from '@/shell/sharer'
import { linkActivity, shareLink } from './api'
import backImg from './art/background.svg'
import goodsBackImg from './art/frame.svg'
import headerImg from './art/header.svg'

interface PosterPictures { qrcode: string, goodsImg?: string }

export async function requestPosterPictures(): Promise<Reply<PosterPictures>> {
  const link = await call(shareLink)
  if (!link.ok) return link
  const { s, u } = sharerIds('u')
  // The inviter's pair comes ready-made from the server: with "in=678" the scene ends in
  // `&in=678`.
  const code = await call(goodsPoster, { page: 'pages_microPage/linkMarketing/generalizationPage', scene: `g=1&s=${s}&u=${u}&${link.data}` })
  if (!code.ok) return code
  const activity = await call(linkActivity)
  // The activity's reply is reused with its data replaced. An empty goods list leaves `goodsImg`
  // undefined, and the layout then skips that picture.
  return activity.ok ? { ...activity, data: { qrcode: code.data.img, goodsImg: activity.data.data[0]?.image_url } } : activity
}

export const promoterPoster = ({ qrcode, goodsImg }: PosterPictures): Poster => ({
  width: 300,
  height: 435,
  items: [
    { picture: backImg, x: 0, y: 0, width: 300, height: 435 },
    { picture: headerImg, x: 30, y: 30, width: 250, height: 75 },
    { picture: goodsBackImg, x: 60, y: 120, width: 186, height: 220 },
    ...goodsImg ? [{ picture: goodsImg, x: 78, y: 170, width: 150, height: 150 }] : [],
    { picture: qrcode, x: 110.5, y: 345.5, width: 78, height: 78 },
  ],
})
