import { readFileSync } from 'node:fs'

export type Platform = 'android' | 'ios'

/** The native side of plugins, by plugin and method name. A method that throws rejects its call. */
export type PluginStubs = Record<string, Record<string, (options: never) => unknown>>

/** The origin of the app's own files inside the web view. */
export const APP_ORIGIN = 'https://localhost'

/**
 * What a phone answers unless a test says otherwise. Add a new plugin here, with the methods that the app calls:
 * as on a phone, one that is missing rejects with "not implemented".
 */
export function defaultPlugins(platform: Platform, preferences: Map<string, string>): PluginStubs {
  const succeed = () => {}
  return {
    App: { getInfo: () => ({ id: 'com.fenghe.shop', name: '丰禾' }), exitApp: succeed },
    CapacitorBarcodeScanner: { scanBarcode: () => ({ ScanResult: '' }) },
    Camera: {
      requestPermissions: () => ({ camera: 'granted' }),
      getPhoto: () => ({ dataUrl: `data:image/png;base64,${photo.toString('base64')}` }),
      pickImages: () => ({ photos: [{ webPath: `${APP_ORIGIN}/_capacitor_file_/photo.png` }] }),
    },
    Clipboard: { write: succeed },
    Geolocation: { getCurrentPosition: () => ({ coords: { latitude: 31.23, longitude: 121.47 } }) },
    InAppBrowser: { openWebView: succeed, close: succeed },
    NativeSettings: { open: succeed },
    Network: { getStatus: () => ({ connected: true, connectionType: 'wifi' }) },
    Preferences: {
      keys: () => ({ keys: [...preferences.keys()] }),
      get: ({ key }: { key: string }) => ({ value: preferences.get(key) ?? null }),
      set: ({ key, value }: { key: string, value: string }) => void preferences.set(key, value),
      remove: ({ key }: { key: string }) => void preferences.delete(key),
    },
    Share: { share: succeed },
    SplashScreen: { hide: succeed },
    ...platform === 'android' && { Media: { createAlbum: succeed, getAlbumsPath: () => ({ path: '/media' }), savePhoto: succeed } },
    ...platform === 'ios' && {
      Album: { save: succeed, checkPermissions: () => ({ album: 'granted' }) },
      Console: { log: succeed },
      SignInWithApple: { authorize: () => ({ response: { user: 'apple-user' } }) },
    },
  }
}

/** The content of every file that a plugin hands to the app. */
export const photo = readFileSync('phone/start.png')

interface HttpOptions {
  url: string
  method: string
  headers: Record<string, string>
  dataType: string
  data: string | { key: string, value: string, type: 'string' | 'base64File', contentType?: string, fileName?: string }[]
}

/** The native HTTP client, which sends to `server`. */
export const httpPlugin = (server: (request: Request) => Promise<Response>) => ({
  async request({ url, method, headers: sent, data }: HttpOptions) {
    const headers = new Headers(sent)
    const form = new FormData()
    if (Array.isArray(data)) {
      // The form gets a boundary of its own.
      headers.delete('content-type')
      for (const { key, value, type, contentType, fileName } of data)
        form.append(key, type === 'string' ? value : new File([Buffer.from(value, 'base64')], fileName!, { type: contentType }))
    }
    const response = await server(new Request(url, { method, headers, body: Array.isArray(data) ? form : data }))
    const isJson = response.headers.get('content-type')?.startsWith('application/json')
    return { url, status: response.status, headers: Object.fromEntries(response.headers), data: await (isJson ? response.json() : response.text()) }
  },
})
