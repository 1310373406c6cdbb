// npm run screenshots -- [feature …] [--width 320] [--out folder] [--audit]: takes a picture of every example in the production build.
// With --audit, axe-core also checks each for accessibility. That is too slow for `npm test`.
import { spawnSync } from 'node:child_process'
import { parseArgs } from 'node:util'
import { installChromium, installPackages } from './setup.js'

const { values: { width, out, audit }, positionals: features } = parseArgs({
  allowPositionals: true,
  options: { width: { type: 'string', default: '390' }, out: { type: 'string', default: 'shots' }, audit: { type: 'boolean' } },
})

installPackages()
// The examples' e2e test opens each one anyway, and takes the picture before it checks the page.
const files = features.length ? features.map(feature => `features/${feature}/examples.ts`) : ['/examples.ts']
const env = { ...process.env, CHROME: installChromium(), SCREENSHOT_FOLDER: out, SCREENSHOT_WIDTH: width, AUDIT: audit ? '1' : '' }
const { status } = spawnSync('npx', ['--no', '--', 'vitest', 'run', '--project', 'e2e', '--reporter=minimal', ...files], { stdio: 'inherit', shell: process.platform === 'win32', env })
console.log(`The pictures are in ${out}`)
process.exitCode = status ?? 1
