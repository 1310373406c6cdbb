import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { demoShop } from './demo/vite.ts'
import editions from './editions.json' with { type: 'json' }
import { checkPackages } from './scripts/browser-support/build-plugins.js'
import { MINIMUM } from './scripts/browser-support/data.js'

const path = (folder: string) => fileURLToPath(new URL(folder, import.meta.url))

const vant = path('./node_modules/vant/es')
const vantStyles = readdirSync(vant).filter(name => existsSync(`${vant}/${name}/style/index.mjs`)).map(name => `vant/es/${name}/style/index`)

/** Fills in the %PLACEHOLDERS% of index.html. */
function htmlValues(): Plugin {
  let appName = ''
  return {
    name: 'html-values',
    configResolved: ({ env }) => { appName = editions[env.VITE_EDITION as keyof typeof editions].appName },
    transformIndexHtml: {
      order: 'pre',
      handler: html => html.replace('%APP_NAME%', appName).replace('%MINIMUM_WEB_VIEW%', `${MINIMUM.androidWebView}`).replace('%MINIMUM_IOS%', `${MINIMUM.ios}`),
    },
  }
}

/** These run as test files in both projects: `example-tests.ts` declares their tests. */
const EXAMPLES = 'demo/features/*/examples.ts'

export default defineConfig({
  plugins: [
    vue(),
    icons({ compiler: 'vue3', scale: 1 }),
    // <van-…> in a template brings the control and its style; everything else is imported by name.
    components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    htmlValues(),
    demoShop(),
    checkPackages,
  ],
  resolve: { alias: { '@': path('./src'), '#demo': path('./demo') } },
  // Known from the start: a package that is found later reloads the page under the shopper's finger.
  optimizeDeps: { entries: ['index.html', 'src/**/*Page.vue'], include: ['vant/es', ...vantStyles] },
  server: { port: Number(process.env.PORT ?? 5173), strictPort: true, host: true },
  preview: { port: Number(process.env.PORT ?? 4173), strictPort: true },
  build: {
    target: [`chrome${MINIMUM.androidWebView}`, `ios${MINIMUM.ios}`],
    reportCompressedSize: false,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      output: {
        codeSplitting: {
          // A phone's line pays more for each file than for its size: one for what the start needs, one for what many pages share.
          groups: [{ name: 'start', tags: ['$initial'], priority: 1 }, { name: 'common', minShareCount: 8 }],
        },
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: { name: 'pages', include: ['src/**/*.test.ts', 'demo/**/*.test.ts', EXAMPLES, 'scripts/**/*.test.ts'], environment: 'happy-dom', testTimeout: 60_000, hookTimeout: 60_000, setupFiles: ['./src/testing/setup.ts', './src/testing/example-tests.ts'], css: false, server: { deps: { inline: ['vant'] } } },
      },
      {
        extends: true,
        test: { name: 'e2e', include: ['e2e/**/*.test.ts', EXAMPLES], setupFiles: ['./e2e/example-tests.ts'], globalSetup: ['./e2e/global-setup.ts'], testTimeout: 60_000, hookTimeout: 60_000 },
      },
    ],
  },
})
