import type { Query } from '@/kit/route'
import { decode, parseQuery } from '@/kit/route'

/**
 * The formats of the `scene` text in QR codes and share links, each as its keys in order.
 * Posters write them; start-up and the home page read them.
 */
const scenes = {
  shop: ['shop_id', 'user_pid'],
  relay: ['relay_id', 's', 'u'],
  puzzle: ['isPuzzies', 's', 'u'],
  invite: ['u', 's', 't'],
  goods: ['g', 's', 'u'],
  vote: ['id', 's', 'u'],
  player: ['s', 'u', 'id'],
  link: ['g', 's', 'u', 'in'],
} as const

export type SceneKind = keyof typeof scenes
interface Sharer { sid: string, pid: string }
interface Scene extends Sharer { kind: SceneKind, values: Query }

/** A guest has no ids: theirs stay empty. */
export function writeScene<Kind extends SceneKind>(kind: Kind, values: Record<(typeof scenes)[Kind][number], string | number | undefined>): string {
  return scenes[kind].map(key => `${key}=${(values as Query)[key] ?? ''}`).join('&')
}

/** Undefined unless the keys match one format. Only the promoter's link, which the server has a part in, may have them in any order. */
export function readScene(text: string | undefined): Scene | undefined {
  if (!text) return undefined
  const plain = text.includes('=') ? text : decode(text)
  const values = parseQuery(plain)
  const keys = plain.split('&').map(part => part.split('=')[0])
  const isLink = keys.length === scenes.link.length && scenes.link.every(key => keys.includes(key))
  const kind = isLink ? 'link' : (Object.keys(scenes) as SceneKind[]).find(name => scenes[name].join() === keys.join())
  return kind && { kind, values, sid: values.s ?? values.shop_id ?? '', pid: values.u ?? values.user_pid ?? '' }
}

/** The sharer that a launch link names. */
export function readSharer(query: Query): Sharer {
  if (query.scene) {
    const scene = readScene(query.scene)
    // The link-marketing page and the vote player's page read their own scenes.
    return scene && scene.kind !== 'link' && scene.kind !== 'player' ? { sid: scene.sid, pid: scene.pid } : { sid: '', pid: '' }
  }
  if (query.u_id) return { pid: query.u_id, sid: query.s_id ?? '' }
  if (query.inviter_id) return { pid: query.inviter_id, sid: query.sid ?? '' }
  return { pid: query.u ?? '', sid: query.s ?? '' }
}

/** Only a positive integer in a link is a user id. */
export const isUserId = (id: string) => /^\d+$/.test(id) && Number(id) > 0

/** The same test for any other id in a link, since anybody may have written it. */
export const linkedId = (text: string | undefined) => text && isUserId(text) ? text : undefined
