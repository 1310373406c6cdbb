// npm run routes [-- feature …]: prints an address for each example of a page.
import { installPackages } from './setup.js'

installPackages()
/**
 * Vite is imported dynamically because a static import would be resolved before installPackages
 * has run, and would fail in a fresh clone.
 */
const { createServer } = await import('vite')
const loader = await createServer({ cacheDir: 'node_modules/.vite-routes', optimizeDeps: { noDiscovery: true }, server: { middlewareMode: true, ws: false }, logLevel: 'error' })
const { default: routes } = /** @type {typeof import('../src/routes')} */ (await loader.ssrLoadModule('/src/routes.ts'))
const { examples } = /** @type {typeof import('../demo/examples')} */ (await loader.ssrLoadModule('/demo/examples.ts'))
const origin = `http://localhost:${loader.config.server.port}`
// The server was needed to compile the two TypeScript modules and to resolve the configured port.
// In middleware mode it does not listen on that port itself.
await loader.close()

const wanted = process.argv.slice(2)
/**
 * The first folder in a page's file path is its feature, so account/x.vue belongs to account.
 * Without arguments no feature is filtered out.
 */
const pages = Object.entries(routes)
  .map(([path, [file]]) => ({ path, file, feature: file.split('/')[0] }))
  .filter(({ feature }) => !wanted.length || wanted.includes(feature))

for (const feature of new Set(pages.map(page => page.feature))) {
  console.log(`\n${feature}`)
  for (const { path, file } of pages.filter(page => page.feature === feature)) {
    const ids = Object.keys(examples).filter(id => examples[id].route === path)
    console.log(`  ${path}  ${file}${ids.length ? '' : '  (no example)'}`)
    for (const id of ids) console.log(`      ${origin}/#/example/${id}`)
  }
}
console.log(`\n${pages.length} pages. The addresses need \`npm start\`; opening one resets the demo shop.`)
