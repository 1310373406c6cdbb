/** For sizes that the server sends: 750 to the screen's width. In styles simply write `rpx`. */
export const rpx = (size: number | string) => `calc(${Number(size) || 0} * var(--rpx))`
