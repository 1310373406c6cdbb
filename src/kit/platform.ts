import { Capacitor } from '@capacitor/core'

/** 'web' stands for a browser. Pages do not ask this: the phone's services do. */
export const platform = () => Capacitor.getPlatform() as 'android' | 'ios' | 'web'
export const isPhone = () => Capacitor.isNativePlatform()
