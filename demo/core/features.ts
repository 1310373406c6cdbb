import type { Shop } from './shop'

export const defineFeature = <State>(setup: (shop: Shop) => State) => setup
