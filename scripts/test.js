import { spawn } from 'node:child_process'
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { installChromium, installPackages, stop } from './setup.js'

const features = process.argv.slice(2)
let passed = 0
/** @type {string[]} */
const failures = []

installPackages()
process.env.CHROME = installChromium()

// The e2e tests come last: some of them measure time, which a busy machine would distort.
const [, , pageTests] = await Promise.all([
  check('types', 'vue-tsc'),
  check('lint', 'eslint . --cache --cache-strategy content --cache-location node_modules/.cache/eslint'),
  tests('pages'),
])
const e2eTests = await tests('e2e')

if (!pageTests && !e2eTests && !failures.length) stop(`No test file has "${features.join('" or "')}" in its path.`)
if (failures.length) console.log(`\nFailed:\n  ${failures.join('\n  ')}`)
console.log(`\n${passed} passed, ${failures.length} failed`)
process.exitCode = failures.length ? 1 : 0

/**
 * Runs a tool, and prints its output only if it fails.
 * @param {string} name
 * @param {string} command
 */
async function run(name, command) {
  const startedAt = Date.now()
  const child = spawn('npx', ['--no', ...command.split(' ')], { shell: process.platform === 'win32', env: { ...process.env, FORCE_COLOR: process.stdout.isTTY ? '1' : '0' } })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', text => output += text)
  const succeeded = await new Promise(resolve => child.on('close', code => resolve(code === 0)))
  if (!succeeded) console.log(output.trimEnd())
  console.log(`${succeeded ? 'ok    ' : 'FAILED'} ${name}, ${((Date.now() - startedAt) / 1000).toFixed(1)} s`)
  return succeeded
}

/** @type {(name: string, command: string) => Promise<void>} */
async function check(name, command) {
  if (await run(name, command)) passed++
  else failures.push(name)
}

/**
 * Runs one Vitest project and returns the number of its test files.
 * @param {'pages' | 'e2e'} project
 */
async function tests(project) {
  const report = `node_modules/.cache/${project}.json`
  rmSync(report, { force: true })
  const succeeded = await run(project, ['vitest run --passWithNoTests --reporter=minimal --reporter=json', `--outputFile.json=${report}`, `--project ${project}`, ...features].join(' '))
  const before = failures.length
  const files = existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')).testResults : []
  for (const file of files) {
    for (const { status, fullName } of file.assertionResults) {
      if (status === 'passed') passed++
      else if (status === 'failed') failures.push(`${file.name.slice(process.cwd().length + 1)}: ${fullName}`)
    }
    if (file.status === 'failed' && !file.assertionResults.length) failures.push(file.name)
  }
  if (!succeeded && failures.length === before) failures.push(project)
  return files.length
}
