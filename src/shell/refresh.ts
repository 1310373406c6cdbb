import { ref } from 'vue'

/** Grows when the home page's layout may be out of date: after a payment, and when the connection is back. The home page watches it. */
export const homeRefreshes = ref(0)
export const refreshHome = () => { homeRefreshes.value++ }
