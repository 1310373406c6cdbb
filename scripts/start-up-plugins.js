import { build } from 'vite'

/**
 * Builds src/head-start.ts on its own and inlines it into the head of index.html, ahead of the style sheet, which would hold it up.
 * @returns {import('vite').Plugin} the Vite plugin
 */
export function inlineHeadStart() {
  /** @type {import('vite').ResolvedConfig} */
  let config
  return {
    name: 'inline-head-start',
    apply: 'build',
    configResolved(resolved) { config = resolved },
    async transformIndexHtml(html) {
      const result = await build({
        configFile: false,
        logLevel: 'warn',
        mode: config.mode,
        base: config.base,
        publicDir: false,
        resolve: { alias: config.resolve.alias },
        build: { write: false, target: config.build.target, rolldownOptions: { input: 'src/head-start.ts', output: { format: 'iife' } } },
      })
      const [{ code }] = /** @type {import('vite').Rolldown.RolldownOutput} */ (result).output
      return html.replace('</title>', () => `</title>\n    <script>${code.replaceAll('</script', '<\\/script')}</script>`)
    },
  }
}

/**
 * With this comment on its first line, V8 compiles the whole entry chunk on another thread while it downloads,
 * instead of function by function on the main thread. Other engines ignore it.
 * @type {import('vite').Plugin}
 */
export const compileEntryEagerly = {
  name: 'compile-entry-eagerly',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
}
