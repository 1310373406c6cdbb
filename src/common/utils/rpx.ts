/** Converts a size from the server to CSS; the screen is 750 wide. In stylesheets, write `rpx` directly. */
export const rpx = (size: number | string) => `calc(${Number(size) || 0} * var(--rpx))`
