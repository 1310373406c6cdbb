/*
 * Installs the packages, starts Vite's dev server and prints where the shop is open, followed by
 * its API host or, without one, the demo accounts.
 */
import { installPackages, stop } from './setup.js'

installPackages()
const { createServer } = await import('vite')
const server = await createServer({ clearScreen: false, logLevel: 'warn' })
const { port } = server.config.server

try { await server.listen() }
catch (error) {
  await server.close()
  // If port 3000 is taken, the hint is PORT=3001. Any other error is shown as it is.
  stop(/already in use/.test(String(error)) ? `Port ${port} is in use. Choose another one: PORT=${port + 1} npm start` : String(error))
}

const { local, network } = server.resolvedUrls ?? { local: [], network: [] }
console.log(`\n  The shop is open:  ${local[0]}`)
if (network[0]) console.log(`  On a phone nearby: ${network[0]}`)
if (server.config.env.VITE_API_HOST) {
  console.log(`  Its server:        ${server.config.env.VITE_API_HOST}\n`)
}
else {
  const { describeAccounts } = await server.ssrLoadModule('/demo/accounts.ts')
  console.log(`\n${describeAccounts()}\n\n  This is the demo shop. The SMS codes that it sends appear here.\n`)
}
