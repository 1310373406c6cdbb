import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import antfu from '@antfu/eslint-config'
import { designTokens } from './scripts/lint/design-tokens.js'
import { browserSupport } from './scripts/lint/browser-support.js'
import { layers } from './scripts/lint/layers.js'

/** A folder of src/ imports only from those listed before it, so there are no cycles. Any feature's api.ts is open to all features. */
const LAYERS = {
  shared: ['kit', 'shell', 'common'],
  features: ['checkout', 'goods', 'decoration', 'cart', 'catalogue', 'orders', 'benefits', 'points', 'promotions', 'games', 'showcases', 'affiliate', 'community', 'account', 'system'],
}

const VANT = { name: 'vant', allowTypeImports: true, message: 'Write <van-…> in the template: its style comes along.' }
const UNGUARDED_NAVIGATION = {
  regex: 'kit/(stack|navigation)$',
  importNames: ['navigateTo', 'navigateBack', 'redirectTo', 'reLaunch', 'switchTab', 'appNavigation'],
  message: 'Navigate through usePage(), so that only the page on top does.',
}

/** ESLint's cache knows nothing of our own rules and the files that they read. As a setting, this makes a change there empty it. */
const localRulesHash = ['scripts/lint', 'scripts/browser-support', 'src/styles']
  .map(folder => join(import.meta.dirname, folder))
  .flatMap(folder => readdirSync(folder).map(file => readFileSync(join(folder, file))))
  .reduce((hash, content) => hash.update(content), createHash('sha1'))
  .digest('hex')

const SERVER_ID = 'MemberExpression[property.name=/^(?!.*type_id$)(.+_)?id$/]'
const STRICT_COMPARISON = 'BinaryExpression[operator=/^[!=]==$/][right.type!="Literal"]:not([right.type="Identifier"][right.name="undefined"])'
const STRICT_ID_COMPARISON = {
  // The second covers `a?.id` and `a.id!`.
  selector: `${STRICT_COMPARISON} > ${SERVER_ID}, ${STRICT_COMPARISON} > :matches(ChainExpression, TSNonNullExpression) > ${SERVER_ID}`,
  message: 'An id may be a number or a text: compare it with sameId().',
}
const BARE_INTERVAL = { selector: 'CallExpression[callee.name="setInterval"], MemberExpression[property.name="setInterval"]', message: 'It would outlive its page: use usePageInterval() or useTimers().' }
const BARE_STORAGE = { selector: 'Identifier[name="localStorage"]', message: 'Use kit/storage: its keys are typed, and end with the session.' }
const TELEPORT = { selector: 'VElement[name="teleport"]', message: 'Popups stay in their page, which may be covered or closed: use Modal or Sheet.' }

export default antfu({
  type: 'app',
  vue: true,
  typescript: true,
  jsonc: false,
  yaml: false,
  markdown: false,
  ignores: ['android', 'ios', 'dist'],
}, {
  rules: {
    'antfu/if-newline': 'off',
    'antfu/top-level-function': 'off',
    'no-alert': 'error',
    'no-console': ['error', { allow: ['warn', 'error'] }],
    'no-restricted-imports': ['error', { paths: [VANT] }],
    'ts/no-explicit-any': 'error',
    // Allows a constant and a type of the same name.
    'ts/no-redeclare': 'off',
    'ts/no-use-before-define': ['error', { functions: false, classes: false, variables: false }],
    'antfu/no-top-level-await': 'off',
    'node/prefer-global/buffer': 'off',
    'node/prefer-global/process': 'off',
    'vue/custom-event-name-casing': 'off',
    'vue/no-v-html': 'error',
    'vue/no-mutating-props': ['error', { shallowOnly: true }],
    // Blocks of decorated pages keep the names that the server gives their contents.
    'vue/prop-name-casing': 'off',
    'vue/attribute-hyphenation': ['error', 'always', { ignore: ['user_Center'] }],
    'style/max-statements-per-line': 'off',
    'perfectionist/sort-imports': 'off',
  },
}, {
  files: ['scripts/**', 'demo/**'],
  rules: { 'no-console': 'off' },
}, {
  files: ['src/**'],
  ignores: ['**/*.test.ts', 'src/testing/**'],
  settings: { localRulesHash },
  plugins: { app: { rules: { 'browser-support': browserSupport, 'design-tokens': designTokens, layers } } },
  rules: {
    'app/design-tokens': 'error',
    'app/browser-support': 'error',
    'app/layers': ['error', LAYERS],
    // A chunk that awaits another one which imports it back never runs.
    'antfu/no-top-level-await': 'error',
  },
}, {
  files: ['src/*/**'],
  // Start-up and the end of a session navigate from anywhere.
  ignores: ['**/*.test.ts', 'src/testing/**', 'src/shell/{api,lifecycle,session,user-tab}.ts', 'src/common/api/session.ts'],
  rules: { 'no-restricted-imports': ['error', { paths: [VANT], patterns: [UNGUARDED_NAVIGATION] }] },
}, {
  files: ['src/*/**'],
  ignores: ['**/*.test.ts', 'src/testing/**', 'src/kit/storage.ts', '**/use-timers.ts'],
  rules: { 'no-restricted-syntax': ['error', STRICT_ID_COMPARISON, BARE_INTERVAL, BARE_STORAGE] },
}, {
  files: ['src/*/**/*.vue'],
  rules: { 'vue/no-restricted-syntax': ['error', STRICT_ID_COMPARISON, TELEPORT] },
}).onResolved((configs) => {
  // Warnings get ignored, so every one is an error.
  for (const { rules = {} } of configs) {
    for (const [name, rule] of Object.entries(rules)) {
      const [level, ...options] = [rule].flat()
      if (level === 'warn' || level === 1) rules[name] = ['error', ...options]
    }
  }
})
