import type { Demo } from '../index'
import { idRange } from './ids'
import { inSetupOf } from './setup-scope'

export interface Feature<State = unknown> { setup: (shop: Demo) => State }

/**
 * The default export of `demo/features/<name>/index.ts`. `setup` registers the feature's endpoints and seeds its data,
 * once for each shop. What it returns is the feature's state: `shop.use(feature)` in tests, examples and other features.
 */
export const defineFeature = <State>(setup: (shop: Demo) => State): Feature<State> => ({ setup })

/** Makes `shop.use`: it sets a feature up the first time it is asked for, so features may use each other in any order. */
export function createFeatureLoader(features: Record<string, Feature>, shop: () => Demo) {
  const names = new Map(Object.entries(features).map(([name, feature]) => [feature, name]))
  if (new Set([...names.values()].map(idRange)).size < names.size) throw new Error('two features share an id range: rename the new one')
  const states = new Map<Feature, unknown>()
  const started = new Set<Feature>()

  return function use<State>(feature: Feature<State>): State {
    if (!states.has(feature)) {
      const name = names.get(feature)
      if (!name) throw new Error('only the default export of demo/features/<name>/index.ts is a feature')
      if (started.has(feature)) throw new Error(`the setup of "${name}" depends on itself: call shop.use inside the handler that needs it`)
      started.add(feature)
      states.set(feature, inSetupOf(name, () => feature.setup(shop())))
    }
    return states.get(feature) as State
  }
}
