import type { Demo } from './index'
import type { Example } from './scenario'
import { addressOf, applyScenario } from './scenario'

const files = import.meta.glob<Record<string, Example>>('./features/*/examples.ts', { eager: true, import: 'default' })

/** Every example, by "feature/name". */
export const examples: Record<string, Example> = Object.fromEntries(Object.entries(files)
  .flatMap(([file, named]) => Object.entries(named).map(([name, example]) => [`${file.split('/')[2]}/${name}`, example])))

/** A script that runs before the app and leaves the browser as a reload of the example's page would. That opens `internal` routes too. */
export function launchScript(id: string, shop: Demo): string {
  const example = examples[id]
  if (!example) return `console.error(${JSON.stringify(`There is no example "${id}": npm run routes lists them.`)})`
  const storage = applyScenario(shop, example)
  const address = addressOf(example, shop)
  return `localStorage.clear()
for (const [key, value] of Object.entries(${JSON.stringify(storage)})) localStorage.setItem(key, JSON.stringify(value))
history.replaceState(${JSON.stringify({ pages: [address] })}, '', ${JSON.stringify(`/#${address}`)})`
}
