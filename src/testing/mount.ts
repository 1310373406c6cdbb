import type { Component } from 'vue'
import type { PageSettings } from '@/kit/stack'
import { startStack } from '@/kit/stack'
import { openApp, page } from './open-app'

/** Mounts a component as a page, with another page below it. */
export async function openComponent(component: Component, options?: Parameters<typeof openApp>[1], settings?: PageSettings) {
  const app = await openApp('/pages/index/index', options)
  startStack({ settings: path => ({ tab: path.startsWith('/pages/'), ...settings }), load: async () => component }, ['/below', '/component'])
  await page.settle()
  return app
}
