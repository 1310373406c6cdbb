import { existsSync } from 'node:fs'
import { installPackages } from './setup.js'

installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./src/routes.ts', { configFile: false, logLevel: 'error' })
/** @type {[route: string, [file: string]][]} */
const routes = Object.entries(module.default)

/** @type {Record<string, string[]>} */
const missing = {}
for (const [route, [file]] of routes) {
  if (!existsSync(`src/${file}.vue`)) (missing[file.split('/')[0]] ??= []).push(`  ${route}  ${file}`)
}
const left = Object.values(missing).flat().length
for (const [room, pages] of Object.entries(missing)) console.log(`${room}: ${pages.length} not built\n${pages.join('\n')}\n`)
console.log(`${routes.length - left} of ${routes.length} built`)
