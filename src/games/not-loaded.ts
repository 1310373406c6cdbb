import type { Load } from '@/common/composables/use-load'

/** Why a game can't be played yet. Until its event has arrived, nothing is known about the shopper's chances. */
export const notLoadedText = ({ state, error }: Load<unknown>) => state === 'failed' ? error || '活动加载失败，请重新加载' : '活动加载中，请稍候'
