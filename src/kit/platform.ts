import { Capacitor } from '@capacitor/core'

/** 'web' means a browser. Only the services check this, never a page. */
export const platform = () => Capacitor.getPlatform() as 'android' | 'ios' | 'web'
export const isPhone = () => Capacitor.isNativePlatform()
