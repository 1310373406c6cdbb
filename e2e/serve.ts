import { execFileSync } from 'node:child_process'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/setup.js'

declare module 'vitest' {
  export interface ProvidedContext { browser: string }
}

/** Once for all roads: the production build, and one browser. */
export default async function serve({ provide }: TestProject) {
  execFileSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit', shell: process.platform === 'win32', env: { ...process.env, NODE_ENV: 'production', VITE_API_HOST: '' } })
  const browser = await chromium.launchServer({
    executablePath: findChromium(),
    // Without these Chromium looks for its maker's servers while the roads are walked.
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run', '--disable-quic'],
  })
  provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
