/*
 * Builds the description of a live-room invitation, which a drawing step elsewhere turns into an
 * image. Positions are fractions of the poster's width or height, while text sizes are scaled down
 * from the background's own width.
 */
import type { Poster } from '@/common/poster/poster'
import background from './poster.svg'

export interface Inviter { name: string, logo: string }

const [W, H] = [300, 510]
/** Text sizes are given for the background's own width of 500. */
const SCALE = W / 500
const NAME_LENGTH = 8

/**
 * Counts whole code points, so an emoji is not cut in half. A ten-character name keeps eight and
 * gains "...", while one of exactly eight stays as it is.
 */
const shortName = (name: string) => [...name].length > NAME_LENGTH ? `${[...name].slice(0, NAME_LENGTH).join('')}...` : name

export function livePoster({ name, logo }: Inviter, qrCode: string): Poster {
  const line = { x: 0.255 * W, size: 22 * SCALE, weight: 700, color: '#333333', wrap: { width: 255 * SCALE, lineHeight: 35 * SCALE, lines: 3 } }
  const footnote = { y: 0.92 * H, size: 18 * SCALE, weight: 700, align: 'center' } as const
  return {
    width: W,
    height: H,
    items: [
      { picture: background, x: 0, y: 0, width: W, height: H },
      { picture: logo, optional: true, x: 0.025 * W, y: 0.75 * H, width: 0.2 * W, height: 0.2 * W, radius: 0.1 * W },
      { ...line, text: shortName(name), y: 0.8 * H },
      { ...line, text: '邀请你一起看直播 >', y: 0.837 * H },
      { ...footnote, text: '边 / 看 / 边 / 买 / 更 / 精 /彩', x: 0.25 * W, color: '#999' },
      { picture: qrCode, x: 0.69 * W, y: 0.745 * H, width: 0.26 * W, height: 0.26 * W },
      { ...footnote, text: '长按识别看直播', x: 0.82 * W, color: '#707070' },
    ],
  }
}
