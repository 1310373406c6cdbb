import { isPhone } from '../platform'

/** In a browser with the demo shop the app plays the part of outside services, so that every road can be walked. */
export const hasStandIns = () => !isPhone() && !import.meta.env.VITE_API_HOST
