/*
 * Fills an empty network with posts, likes, comments and follows, using arithmetic on positions
 * instead of chance, so each start gives the same people and counts. Posts are published from the
 * oldest to the newest because the network puts each new one in front. Profiles come last and
 * depend only on the people.
 */
import { HOUR, MINUTE, now } from '#demo/core/clock'
import type { Shopper } from '#demo/core/shoppers'
import { picture } from '#demo/media/pictures'
import { scene } from '#demo/media/scenes'
import type { Network } from './network'
import { ANSWERS, CITIES, INTRODUCTIONS, REMARKS, STORIES, TOPICS } from './stories'

/**
 * Wraps around: with 23 people, 25 gives the one at position 2. An empty list gives undefined.
 */
export const nth = <Item>(items: readonly Item[], n: number) => items[n % items.length]
/** `count` different people; each `n` gives others. */
export const some = (people: Shopper[], count: number, n: number) => Array.from({ length: count }, (_, i) => nth(people, n * 5 + i))

/** Fills the community. The newest post has the longest discussion. */
export function seedCommunity(network: Network, blogger: Shopper, crowd: Shopper[]) {
  for (const [n, [topic, title, content, location, setting, hue, label, ...things]] of [...STORIES.entries()].reverse()) {
    // The newest post takes two close-ups, the next three, then two, then one, as far as it has
    // things.
    const closeUps = things.slice(0, 1 + n * 2 % 3 + Number(!n)).map(thing => picture(thing, { hue, label, w: 750, h: 750, scale: 0.66 }))
    const images = things.length ? [scene({ setting, hue, label, things }), ...closeUps] : []
    // The blogger's rule comes first, so post 13 is the blogger's although 13 is also a multiple
    // of 13.
    const author = n % 6 === 1 ? blogger : nth(crowd, n % 13 === 0 ? 0 : n)
    const post = network.publish({ author, title, content, location, images, category: TOPICS.indexOf(topic) + 1 }, now() - (n * 17 + 9) * HOUR)
    // Post 0 gets 19 of the 23 people plus the blogger; post 1 gets 3 without the blogger.
    post.likes = new Set([...some(crowd, (n * 7 + 19) % crowd.length, n), ...n % 2 ? [] : [blogger]])
    post.favourites = new Set([...some(crowd, (n * 3 + 8) % 11, n), ...n % 5 === 2 ? [blogger] : []])

    const count = n ? (n * 3 + 2) % 7 : REMARKS.length
    for (let i = 0; i < count; i++) {
      const at = post.at + (i + 1) * 20 * MINUTE
      let last = network.addComment(post, { author: nth(crowd, n + i + 1), content: nth(REMARKS, n + i), location: nth(CITIES, n + i) }, undefined, at)
      // Has to happen before the loop below, which moves `last` on to the answers.
      last.likes = new Set(some(crowd, (n + i * 3) % 8, i))
      // Counted from the newest comment back: up to 1, 7, 0 and 3 answers, and none for older
      // ones. Each answers the one before, yet all join the same top comment.
      for (const [k, content] of ANSWERS.slice(0, [1, 7, 0, 3][count - 1 - i] ?? 0).entries())
        last = network.addComment(post, { author: k % 3 ? nth(crowd, n + k + 14) : author, content, location: nth(CITIES, k) }, last, at + k * MINUTE)
    }
  }

  const { profileOf } = network
  profileOf(blogger).description = '旅行、好物和一点点生活灵感'
  profileOf(blogger).follows = new Set(crowd.slice(1, 13))
  for (const [n, member] of crowd.entries()) {
    profileOf(member).description = nth(INTRODUCTIONS, n + 1)
    // The blogger follows members 1 to 12, but every third member does not follow back, which
    // leaves both mutual and one-way follows.
    profileOf(member).follows = new Set([...some(crowd, 4 + n % 9, n).filter(other => other !== member), ...n % 3 ? [blogger] : []])
  }
}
