/*
 * Looks up a route path's page file and imports its component lazily.
 */
import type { Component } from 'vue'
import routes from './routes'

const files = import.meta.glob<{ default: Component }>('./*/**/*Page.vue')

export async function loadFile(path: string): Promise<Component> {
  return (await files[`./${routes[path][0]}.vue`]()).default
}
