import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import components from 'unplugin-vue-components/vite'
import type { Plugin, Rolldown } from 'vite'
import { loadEnv } from 'vite'
import { defineConfig } from 'vitest/config'
import { demoShop } from './demo/vite.ts'
import editions from './editions.json' with { type: 'json' }
import { checkPackages } from './scripts/browser-support/build-plugins.js'
import { MINIMUM } from './scripts/browser-support/data.js'
import { licenseNotices } from './scripts/licenses/build-plugin.js'
import { findWrongSetting, pathOf } from './scripts/settings.js'
import { stop } from './scripts/setup.js'
import { compileEntryEagerly, inlineHeadStart } from './scripts/start-up-plugins.js'

const path = (folder: string) => fileURLToPath(new URL(folder, import.meta.url))

const vant = path('./node_modules/vant/es')
const isTest = process.env.NODE_ENV === 'test'
const vantControls = readdirSync(vant).filter(name => existsSync(`${vant}/${name}/style/index.mjs`))
const vantFiles = (control: string) => [`vant/es/${control}/index.mjs`, `vant/es/${control}/style/index.mjs`]

/** <van-…> in a template imports that control and its style. Vant's index file would cost every page test seconds. */
function resolveVant(component: string) {
  const control = component.replace(/\B[A-Z]/g, '-$&').toLowerCase().replace(/^van-/, '')
  if (!component.startsWith('Van') || !vantControls.includes(control)) return
  const [from, style] = vantFiles(control)
  return { from, sideEffects: isTest ? [] : style }
}

/** Only the pages that use these load them, however many those are. */
const HEAVY_PACKAGES = /node_modules\/(?:@?vant|dompurify|qr)\//
const FEATURE_CODE = /\/src\/(?!kit\/|shell\/|common\/)[^/]+\//

/** Whether a module, with all that it imports, may go into the chunk that every page loads. */
function isLight(id: string, chunking: Rolldown.ChunkingContext) {
  const modules = new Set([id])
  for (const module of modules) {
    if (HEAVY_PACKAGES.test(module) || FEATURE_CODE.test(module.replace(process.cwd(), ''))) return false
    for (const imported of chunking.getModuleInfo(module)?.importedIds ?? []) modules.add(imported)
  }
  return true
}

/** Start, tests and every build pass here, so a wrong setting never becomes a dead shop. */
const checkSettings: Plugin = {
  name: 'check-settings',
  configResolved({ env }) {
    const problem = findWrongSetting(env)
    if (problem) stop(problem)
  },
  closeBundle() {
    const { config, logger } = this.environment
    if (config.command === 'build' && !config.env.VITE_API_HOST) logger.info('\nThis build needs the demo shop. For a real one, set VITE_API_HOST to its server.')
  },
}

/** The shop's web address may have a path. A phone build passes a `base` of its own. */
const servedPath: Plugin = {
  name: 'served-path',
  config: ({ base }, { command, isPreview, mode }) => ({ base: base ?? (command === 'build' || isPreview ? pathOf(loadEnv(mode, path('.')).VITE_WEB_URL) : '/') }),
}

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
    checkSettings,
    servedPath,
    vue(),
    icons({ compiler: 'vue3', scale: 1 }),
    components({ dirs: [], dts: false, resolvers: [resolveVant] }),
    htmlValues(),
    inlineHeadStart(),
    compileEntryEagerly,
    demoShop(),
    checkPackages,
    licenseNotices,
  ],
  resolve: { alias: { '@': path('./src'), '#demo': path('./demo') } },
  // Listed up front: the dev server reloads the page whenever it discovers a package later.
  optimizeDeps: { entries: ['index.html', 'src/**/*Page.vue'], include: vantControls.flatMap(vantFiles) },
  server: { port: Number(process.env.PORT ?? 5173), strictPort: true, host: true },
  preview: { port: Number(process.env.PORT ?? 4173), strictPort: true },
  build: {
    target: [`chrome${MINIMUM.androidWebView}`, `ios${MINIMUM.ios}`],
    reportCompressedSize: false,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      output: {
        codeSplitting: {
          // On a mobile network a request costs more than its bytes: one chunk for the start, one for what many pages share.
          groups: [
            { name: 'start', tags: ['$initial'], priority: 1 },
            { name: (id, chunking) => isLight(id, chunking) ? 'common' : null, minShareCount: 8 },
          ],
        },
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: { name: 'pages', include: ['src/**/*.test.ts', 'demo/**/*.test.ts', EXAMPLES, 'scripts/**/*.test.ts'], environment: 'happy-dom', testTimeout: 60_000, hookTimeout: 60_000, setupFiles: ['./src/testing/setup.ts', './src/testing/example-tests.ts'], css: false, pool: 'threads' },
      },
      {
        extends: true,
        // Each step has a limit of its own. Together they take minutes on a busy machine.
        test: { name: 'e2e', include: ['e2e/**/*.test.ts', EXAMPLES], setupFiles: ['./e2e/example-tests.ts'], globalSetup: ['./e2e/global-setup.ts'], testTimeout: 300_000, hookTimeout: 60_000 },
      },
    ],
  },
})
