import { readFileSync } from 'node:fs'
import type { Route } from 'playwright-core'
import { createDemo } from '#demo/index'
import type { Scenario } from '#demo/scenario'
import { applyScenario } from '#demo/scenario'
import capacitorConfig from '../capacitor.config'
import { PHONE_BUILD } from './builds'
import { removeNewerBuiltIns } from './old-web-view'
import type { Platform, PluginStubs } from './phone-plugins'
import { APP_ORIGIN, defaultPlugins, httpPlugin, photo } from './phone-plugins'
import { openTab } from './tab'

type Demo = ReturnType<typeof createDemo>

interface Options {
  /** Signs one of the demo's shoppers in before the start. */
  as?: Scenario['as']
  /** The link that launches the app. */
  link?: (shop: Demo) => string
  /** Adds to the default stubs, or replaces single methods of them. */
  plugins?: PluginStubs
}

interface BridgeCall { callbackId: string, pluginId: string, methodName: string, options: Record<string, unknown> }

const BRIDGES = {
  android: 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  ios: 'node_modules/@capacitor/ios/Capacitor/Capacitor/assets/native-bridge.js',
}

/**
 * Launches the phone build under Capacitor's own bridge script, with only the built-ins of the oldest supported web view.
 * The native side is stubbed, and a demo shop is its server.
 */
export async function openPhone(platform: Platform, { as, link, plugins: overrides = {} }: Options = {}) {
  const shop = createDemo()
  const stored = applyScenario(shop, { as })
  const preferences = new Map(Object.entries(stored).map(([key, value]) => [key, JSON.stringify(value)]))

  const requests: Request[] = []
  function sendNatively(request: Request) {
    requests.push(request.clone())
    return shop.request(request)
  }

  const plugins: PluginStubs = { ...defaultPlugins(platform, preferences), CapacitorHttp: httpPlugin(sendNatively) }
  for (const [name, methods] of Object.entries(overrides)) plugins[name] = { ...plugins[name], ...methods }

  const page = await openTab(APP_ORIGIN)
  const { tab } = page
  const calls: BridgeCall[] = []
  let listeners: BridgeCall[] = []

  const answer = (call: BridgeCall, result: object) => tab.evaluate(`Capacitor.fromNative(${JSON.stringify({ ...call, ...result })})`).catch(() => { /* the app was closed meanwhile */ })

  /** Fires a plugin's event, such as `emit('App', 'backButton')`. */
  async function emit(plugin: string, event: string, data: object = {}) {
    for (const listener of listeners.filter(({ pluginId, options }) => pluginId === plugin && options.eventName === event))
      await answer(listener, { success: true, save: true, data })
  }

  async function receive(call: BridgeCall) {
    const { pluginId, methodName, options } = call
    calls.push(call)
    if (methodName === 'addListener') {
      listeners.push(call)
      // The system keeps the launch link until somebody listens.
      if (link && options.eventName === 'appUrlOpen') await emit('App', 'appUrlOpen', { url: link(shop) })
    }
    else if (methodName === 'removeListener') {
      listeners = listeners.filter(({ callbackId }) => callbackId !== options.callbackId)
    }
    else {
      try { await answer(call, { success: true, data: await plugins[pluginId][methodName](options as never) }) }
      catch (error) { await answer(call, { success: false, error: { ...error as object, message: (error as Error).message } }) }
    }
  }

  await tab.exposeFunction('toNative', receive)
  await tab.addInitScript(removeNewerBuiltIns(platform) + nativeSetup(platform, plugins) + readFileSync(BRIDGES[platform], 'utf8'))
  await tab.route('**', async (route) => {
    const request = route.request()
    const { origin, pathname, searchParams } = new URL(request.url())
    // Like a server without CORS headers: the web view gets pictures from it, but no API replies.
    if (origin !== APP_ORIGIN) return ['fetch', 'xhr'].includes(request.resourceType()) ? route.abort() : fulfill(route, await shop.request(new Request(request.url())))
    // The bridge sends GET requests through this address.
    if (pathname === '/_capacitor_http_interceptor_') return fulfill(route, await sendNatively(new Request(searchParams.get('u')!, { headers: request.headers() })))
    // The demo shop writes the addresses of its pictures without an origin.
    if (pathname.startsWith('/demo/')) return fulfill(route, await shop.request(new Request(request.url()), '/demo'))
    if (pathname.startsWith('/_capacitor_file_/')) return route.fulfill({ body: photo })
    return route.fulfill({ path: PHONE_BUILD.outDir + (pathname === '/' ? '/index.html' : pathname) })
  })
  await page.open('')

  const phone = {
    /** What went out through the native HTTP client. */
    requests,
    /** The options of every call so far to a plugin's method. */
    calls: (plugin: string, method: string) => calls.filter(call => call.pluginId === plugin && call.methodName === method).map(call => call.options),
    emit,
    /** The shopper switches to another app and comes back. */
    async leaveAndReturn() {
      await emit('App', 'appStateChange', { isActive: false })
      await emit('App', 'pause')
      await emit('App', 'appStateChange', { isActive: true })
      await emit('App', 'resume')
    },
    /** Kills the app and launches it from its icon. The system has emptied the web view's storage meanwhile. */
    async restart() {
      await tab.evaluate(() => localStorage.clear())
      listeners = []
      link = undefined
      await page.open('')
    },
  }
  return { page, shop, phone }
}

async function fulfill(route: Route, response: Response) {
  await route.fulfill({ status: response.status, headers: Object.fromEntries(response.headers), body: Buffer.from(await response.arrayBuffer()) })
}

/** What the native app puts into the web view before the bridge script. */
function nativeSetup(platform: Platform, plugins: PluginStubs) {
  const hasNativeHttp = Boolean(capacitorConfig.plugins?.CapacitorHttp?.enabled)
  const PluginHeaders = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [{ name: 'addListener' }, { name: 'removeListener' }, ...Object.keys(methods).map(name => ({ name, rtype: 'promise' }))],
  }))
  const channel = {
    android: `
      window.androidBridge = { postMessage: message => toNative(JSON.parse(message)) };
      window.CapacitorHttpAndroidInterface = { isEnabled: () => ${hasNativeHttp} };`,
    ios: `
      window.webkit = { messageHandlers: { bridge: { postMessage: message => toNative(message) } } };
      window.CapacitorNativeConfig = { httpEnabled: ${hasNativeHttp} };`,
  }
  return `
    window.WEBVIEW_SERVER_URL = '${APP_ORIGIN}';
    window.Capacitor = ${JSON.stringify({ Plugins: {}, PluginHeaders })};
    ${channel[platform]}`
}
