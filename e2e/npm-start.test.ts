import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer } from 'node:net'
import type { AddressInfo } from 'node:net'
import { expect, it, onTestFinished } from 'vitest'

const PORT = await new Promise<string>((resolve) => {
  const probe = createServer().listen(0, () => {
    const { port } = probe.address() as AddressInfo
    probe.close(() => resolve(String(port)))
  })
})

/** Runs `npm start` until it has printed this text. */
async function start(until: string) {
  const shop = spawn('node', ['scripts/start.js'], { env: { PATH: process.env.PATH, PORT } })
  onTestFinished(() => void shop.kill())
  let output = ''
  for (const stream of [shop.stdout, shop.stderr]) stream.on('data', text => output += text)
  await expect.poll(() => output, { timeout: 30_000 }).toContain(until)
  return { output, shop }
}

it('npm start serves the shop, prints the accounts, and reports a port in use', async () => {
  const { output } = await start('SMS codes')
  const [address] = output.match(/http:\S+/)!
  const [, user_password, user_phone] = output.match(/password (\S+) .*\n +(1\d{10})/)!
  const reply = await fetch(`${address}demo/api/v2/UserLogin`, { method: 'POST', body: JSON.stringify({ user_phone, user_password, sur_type: 4 }) })
  expect(await reply.json()).toMatchObject({ code: 200, data: { user_phone } })

  const second = await start(`Port ${PORT} is in use`)
  if (second.shop.exitCode === null) await once(second.shop, 'exit')
  expect(second.shop.exitCode).toBe(1)
})
