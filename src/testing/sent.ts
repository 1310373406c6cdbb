import type { Shop } from '#demo/core/shop'

/** The parameters of each request that reached this path, in order. */
export const sentTo = (shop: Shop, path: string) => shop.received.filter(request => request.path === path).map(({ params }) => params)
