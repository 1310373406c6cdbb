import { isPhone } from '../platform'

/** In a browser with the demo shop, external services are simulated, so that every flow can be completed. */
export const simulatesServices = () => !isPhone() && !import.meta.env.VITE_API_HOST
