import { readFileSync } from 'node:fs'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/setup.js'
import { build, PHONE_BUILD, WEB_BUILD } from './builds'

declare module 'vitest' {
  export interface ProvidedContext { browser: string }
}

/** Runs once for all e2e tests: builds the app and launches one browser. */
export default async function serve({ provide, vitest }: TestProject) {
  await build(WEB_BUILD)
  if (vitest.state.getPaths().some(file => readFileSync(file, 'utf8').includes('open-phone'))) await build(PHONE_BUILD)
  const browser = await chromium.launchServer({
    executablePath: findChromium(),
    // These stop Chromium's background requests.
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run', '--disable-quic'],
  })
  provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
