/*
 * Makes a fixed set of 40 live rooms from the films and serves them by status, with a share code
 * for the list page. The rooms are built once, when the feature is set up, so their start times do
 * not move afterwards. The same array feeds the requests, the decoration block and the caller.
 */
import { liveRooms, LiveRoomStatus, liveShareCode } from '@/community/live/api'
import { clockTime, DAY, HOUR, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import type { Demo } from '#demo/index'
import { qrCode } from '#demo/media/pictures'
import { scene } from '#demo/media/scenes'
import { FILMS } from './films'
import { nth } from './seeds'

/** One for each film, whose scene is the room's cover. */
const SHOWS = ['大牌美妆专场', '酒庄主理人来了', '出行装备开箱', '咖啡师的早间课', '新手妈妈课堂', '户外好物节', '口红试色大会', '晚安香氛电台', '地中海厨房', '旅行摄影小课堂', '敏感肌答疑夜', '威士忌品鉴会', '通勤包袋上新', '宝宝好物清单', '节日酒单推荐', '沙龙香水之旅', '腕表鉴赏夜', '下午茶时光', '新西兰产地溯源', '走进保税仓']
const HOSTS = ['岚桥小鹿', '买手阿柚', '主播知夏', '店长老白']
/**
 * Status, number of rooms, and direction in time: live rooms start this hour, upcoming ones 1 to 8
 * days ahead, replays 1 to 25 days back.
 */
const COUNTS = [[LiveRoomStatus.live, 7, 0], [LiveRoomStatus.upcoming, 8, 1], [LiveRoomStatus.replay, 25, -1]] as const

export function serveLiveRooms({ on, decoration, seeds }: Demo) {
  const thisHour = now() - now() % HOUR
  const rooms = COUNTS
    .flatMap(([status, count, direction]) => Array.from({ length: count }, (_, i) => ({ status, start: thisHour + direction * (i + 1) * DAY })))
    .map((room, n) => {
      const film = nth(FILMS, n)
      // Undefined for a film without goods, so rooms 20 and 40, both on `parcel`, stay empty.
      const [first] = film.goods.map(key => seeds.goods[key])
      // One upcoming room has no goods yet.
      const goods = first && n !== 9 ? [first, ...Object.values(seeds.goods).filter(one => one !== first && one.category.parent?.parent === first.category.parent?.parent)].slice(0, 12) : []
      return { ...room, roomid: n + 1, name: nth(SHOWS, n), host: nth(HOSTS, n), cover: scene(film, [750, 600]), goods }
    })

  on(liveRooms, ({ status, page, limit }) => {
    const found = rooms.filter(room => room.status === Number(status))
    // Without a page and a limit no rows are sent, yet `dataCount` still tells the total. An empty
    // list goes out as null.
    const list = (page && limit ? paginate(found, { page, limit }, 'limit') : []).map(({ roomid, name, host, cover, start, goods }) => ({
      roomid,
      room_name: name,
      anchor_name: host,
      share_img: cover,
      start_time: clockTime(start).slice(5, 16),
      goods: goods.slice(0, 2).map(one => ({ cover_img: one.pictures[0] })),
      goods_count: goods.length,
    }))
    return { dataCount: found.length, list: list.length ? list : null }
  })

  // The app names the page by its path in the mini-program.
  on(liveShareCode, (_, { baseUrl }) => ({ img: qrCode(`${new URL(baseUrl).origin}/#/pages_cart/live_list/live_list`) }))

  // Positions 0, 7, 8 and 15 give one live room, two upcoming and one replay, so changed counts in
  // `COUNTS` need new positions here.
  decoration.liveRooms = () => rooms.filter((_, n) => [0, 7, 8, 15].includes(n))
    .map(({ roomid, name, status, cover, goods, start }) => ({ roomid, name, live_status: status, live_image: cover, goods: goods.map(({ id }) => ({ id })), start_time: start }))

  return rooms
}
