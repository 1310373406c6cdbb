import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)

/**
 * Exits with a message for the user, without a stack trace.
 * @type {(text: string) => never}
 */
export const stop = (text) => {
  console.error(`\n${text}\n`)
  process.exit(1)
}

/**
 * Runs a program and returns whether it succeeded. On Windows npm is a script, which needs a shell.
 * @param {string} command
 * @param {string[]} args
 */
const run = (command, args) => spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'], shell: process.platform === 'win32', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }).status === 0

/** Every command calls this first: it installs the packages after a fresh clone or a change of package-lock.json. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) stop(`Node ${process.versions.node} is too old: this app needs 20.19 or later.`)
  if (hasPackages()) return
  console.log('Installing packages …')
  if (!run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'])) stop('npm could not install the packages: the lines above say why.')
}

/** Compares the lock file with npm's record of what is installed. Optional packages may be for other platforms. */
function hasPackages() {
  /** @type {(file: string) => Record<string, { version: string, optional?: boolean }>} */
  const read = file => JSON.parse(readFileSync(file, 'utf8')).packages
  try {
    const installed = read('node_modules/.package-lock.json')
    return Object.entries(read('package-lock.json')).every(([path, { version, optional }]) => !path || optional || (installed[path]?.version === version && existsSync(path)))
  }
  catch { return false }
}

/** The browser for e2e tests and measurements: CHROME, an installed one, or Playwright's own. */
export function findChromium() {
  const { CHROME } = process.env
  if (CHROME) return existsSync(CHROME) ? CHROME : stop(`CHROME is "${CHROME}". It has to be the path of a Chromium browser.`)
  const folders = (process.env.PATH ?? '').split(delimiter)
  // The headless shell comes first: the full browser builds a window's whole user interface for every test.
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const places = [
    ...names.flatMap(name => folders.map(folder => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    join(process.env.PROGRAMFILES ?? '', 'Google/Chrome/Application/chrome.exe'),
    createRequire(import.meta.url)('playwright-core').chromium.executablePath(),
  ]
  return places.find(place => existsSync(place))
}

export function installChromium() {
  const found = findChromium()
  if (found) return found
  console.log('Installing Chromium …')
  const isDebian = existsSync('/etc/debian_version') && process.getuid?.() === 0
  if (isDebian) run('apt-get', ['update', '-qq']) && run('apt-get', ['install', '-qq', '-y', '--no-install-recommends', 'chromium-headless-shell'])
  else run('npx', ['playwright-core', 'install', 'chromium'])
  return findChromium() ?? stop('No Chromium for the browser tests: install one, or name it in CHROME.')
}
