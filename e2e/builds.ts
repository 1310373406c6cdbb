import { spawn } from 'node:child_process'
import { once } from 'node:events'

interface Build { outDir: string, env: Record<string, string> }

/** Talks to the demo shop on its own origin. */
export const WEB_BUILD = { outDir: 'dist', env: { VITE_API_HOST: '', VITE_WEB_URL: '' } }

/** With the settings of a real phone build: a server on another origin, and no demo code. */
export const PHONE_BUILD = {
  outDir: 'node_modules/.cache/phone-build',
  env: { VITE_API_HOST: 'https://api.example.com', VITE_WEB_URL: 'https://shop.example.com' },
}

export async function build({ outDir, env }: Build) {
  const vite = spawn('npx', ['vite', 'build', '--logLevel', 'warn', '--outDir', outDir], { stdio: 'inherit', shell: process.platform === 'win32', env: { ...process.env, NODE_ENV: 'production', ...env } })
  const [code] = await once(vite, 'close')
  if (code) throw new Error(`The build into ${outDir} failed.`)
}
