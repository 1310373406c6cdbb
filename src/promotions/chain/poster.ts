/*
 * Describes the poster of a chain as data: a full-size background with the start time, name,
 * description and QR code placed over it.
 */
import type { Poster } from '@/common/poster/poster'
import { formatDate } from '@/common/utils/time'
import type { RelayGroupEvent } from './api'
import background from './poster.svg?url'

const PINK = '#EC0B81'
const [width, height] = [281.25, 500.25]

/**
 * Positions fit the background. The name may take two lines of 15, which is 30 of the 38 units
 * before the title starts. The QR code's radius of 33.75 is half its width of 67.5, which makes it
 * a circle.
 */
export const chainPoster = ({ name, title, start_at }: RelayGroupEvent, qrCode: string): Poster => ({
  width,
  height,
  button: { fill: PINK },
  items: [
    { picture: background, x: 0, y: 0, width, height },
    { text: `开始时间: ${formatDate(start_at, 'M月D日 H:m')}`, x: 79, y: 170, size: 11.25, weight: 500, color: '#FFFFFF' },
    { text: name, x: 128, y: 383, size: 12, weight: 600, color: PINK, wrap: { width: 127.5, lineHeight: 15, lines: 2 } },
    { text: title, x: 128, y: 421, size: 9, weight: 300, color: PINK, wrap: { width: 127.5, lineHeight: 15, lines: 4 } },
    { picture: qrCode, x: 32, y: 387, width: 67.5, height: 67.5, radius: 33.75 },
  ],
})
