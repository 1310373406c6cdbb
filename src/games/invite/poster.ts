/*
 * Lays out the share picture: artwork over the full area, with title, campaign time and QR code at
 * fixed places.
 */
import type { Poster } from '@/common/poster/poster'
import type { InviteCampaign } from './api'
import backImg from './art/poster.svg?no-inline'

const color = '#FFF3DA'

/**
 * The QR code spans 110.5 to 188.5 across and 325.5 to 403.5 down, which has to match the artwork.
 */
export const invitePoster = ({ title, time_message }: InviteCampaign, qrcode: string): Poster => ({
  width: 300,
  height: 435,
  items: [
    { picture: backImg, x: 0, y: 0, width: 300, height: 435, radius: 16 },
    { text: title, x: 157, y: 58.5, size: 40, weight: 600, color, align: 'center', fit: 256 },
    { text: time_message, x: 153, y: 95.5, size: 14, color, align: 'center', fit: 270 },
    { picture: qrcode, x: 110.5, y: 325.5, width: 78, height: 78 },
  ],
})
