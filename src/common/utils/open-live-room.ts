import { host } from '@/kit/services/host'
import { toast } from '@/kit/toast'
import { config } from '@/shell/config'
import type { Id } from '@/shell/schema'

/** Opens a room in WeChat's live player, or says that there is none. */
export async function openLiveRoom(roomid: Id) {
  const opened = await host.openPlugin(`plugin-private://${config.livePluginId}/pages/live-player-plugin?room_id=${encodeURIComponent(roomid)}`)
  if (!opened.ok && opened.reason !== 'cancelled') toast('当前环境暂不支持观看直播')
}
