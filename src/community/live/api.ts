import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { id, list, number, optional, required, text } from '@/shell/schema'

export const LiveRoomStatus = { live: 101, upcoming: 102, replay: 103 } as const
export type LiveRoomStatus = typeof LiveRoomStatus[keyof typeof LiveRoomStatus]

export const LiveRoom = { roomid: required(id), room_name: text, anchor_name: text, share_img: text, start_time: text, goods: list({ cover_img: text }), goods_count: number }
export type LiveRoom = Infer<typeof LiveRoom>

/** With `status` alone it is a request for the count. */
export const liveRooms = query<{ status: LiveRoomStatus, anchor_name?: string, page?: number, limit?: number }>('GET api/Live/index', { shared: true })
  .returns({ list: list(LiveRoom), dataCount: optional(number) })

/** `img` is the URL of a QR code. */
export const liveShareCode = query<{ page: string }>('GET api/Live/share').returns({ img: required(text) })
