import editions from '../editions.json'
import { requestHomeEarly } from './decoration/head-start'

// Built on its own and inlined into index.html: in a browser the home page's requests run while the app's script downloads.
// On a phone that script is at hand and the session is not, so main.ts sends them.

function stored(key: string) {
  try { return JSON.parse(localStorage.getItem(key) ?? '') }
  catch { return undefined }
}

if (!('Capacitor' in window)) requestHomeEarly(editions[import.meta.env.VITE_EDITION as keyof typeof editions].packageName, stored)
