import type { Demo } from '#demo/index'

/** The parameters of the requests that the shop received for a path, in order. */
export const requestsTo = (shop: Demo, path: string) => shop.received.filter(request => request.path.endsWith(path)).map(({ params }) => params)
