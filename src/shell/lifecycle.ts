import { appNavigation } from '@/kit/navigation'
import type { Route } from '@/kit/route'
import { host } from '@/kit/services/host'
import { isOnline } from '@/kit/services/network'
import { call } from './api'
import { loadShell } from './loads'
import { readScene, readSharer } from './scene'
import { keepSharer } from './sharer'
import { createCpsTourist, createTourist } from './shop-api'
import { store } from './store'

/** Scene numbers by which WeChat Channels opens a shop. */
const CHANNELS = [1175, 1176, 1177, 1184, 1191, 1193, 1195, 1201]

interface ShowOptions extends Route { scene?: number }

/** Runs once, before the first `onAppShow`. */
export async function onLaunch() {
  if (!await isOnline()) appNavigation.navigateTo('/pages/netError/netError')
}

let isFirst = true

/** Runs each time the app comes to the foreground. The requests are independent and may finish in any order. */
export function onAppShow({ path, query, scene }: ShowOptions) {
  if (scene && CHANNELS.includes(scene)) store.isChannels = true
  // The home page shows the bar itself, once its layout has loaded.
  if (path !== '/pages/index/index') store.showTabbar = true

  const sharer = readSharer(query)
  if (query.tx_cps_id) void register(code => call(createCpsTourist, { tx_cps_id: query.tx_cps_id!, code }))
  if (keepSharer(sharer)) void register(code => call(createTourist, { user_id: sharer.pid, code }))

  loadShell(sharer.pid)

  if (isFirst) void askConsent(query)
  isFirst = false
}

async function register(send: (code: string) => Promise<unknown>) {
  const code = await host.loginCode()
  if (code.ok) await send(code.value)
}

async function askConsent(query: Route['query']) {
  const needed = await host.needsConsent()
  if (needed.ok && needed.value) appNavigation.reLaunch('/pages/privacyPage/privacyPage', consentQuery(query))
}

/** The launch query as the privacy page passes it to the home page: a scene is expanded into plain keys. */
export function consentQuery(query: Route['query']): Route['query'] {
  if (!query.scene) return query
  const scene = readScene(query.scene)
  if (!scene) return {}
  const { kind, values, pid: u_id, sid: s_id } = scene
  switch (kind) {
    case 'shop':
    case 'player': return {}
    case 'relay': return { id: values.relay_id, u_id, s_id, isShare: '1' }
    case 'puzzle': return { isPuzzies: '1', u_id, s_id, isShare: '1' }
    case 'invite': return { u: values.u, s: values.s, t: values.t }
    case 'link': return { u: values.u, s: values.s, in: values.in }
    case 'goods': return { goods_id: values.g, u_id, s_id }
    case 'vote': return { goods_id: values.id, u_id, s_id }
  }
}
