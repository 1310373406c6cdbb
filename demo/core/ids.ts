import { featureInSetup } from './setup-scope'

/** Where a feature's range of ids starts. It is a hash of the name, so it doesn't move when other features are added. */
export function idRange(feature: string): number {
  if (!feature) return 0
  const hash = [...feature].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 8999, 0)
  return (1000 + hash) * 100_000
}

/**
 * Hands out ids for one kind of record, starting after `start`. Records that a feature seeds are numbered in that
 * feature's own range: their ids don't depend on what other features seed.
 */
export function idSequence(start: number) {
  const last = new Map<string, number>()
  return () => {
    const feature = featureInSetup()
    const id = (last.get(feature) ?? idRange(feature) + start) + 1
    last.set(feature, id)
    return id
  }
}
