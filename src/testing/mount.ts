import type { Component } from 'vue'
import type { PageSettings } from '@/kit/stack'
import { startStack } from '@/kit/stack'
import { openApp, page } from './open-app'

/** Puts a shared piece on a page of its own, with another page below it. */
export async function openComponent(piece: Component, options?: Parameters<typeof openApp>[1], settings?: PageSettings) {
  const app = await openApp('/pages/index/index', options)
  startStack({ settings: path => ({ tab: path.startsWith('/pages/'), ...settings }), load: async () => piece }, ['/below', '/piece'])
  await page.settle()
  return app
}
