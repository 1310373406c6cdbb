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

/** Runs `npm start` until it has said this. */
async function start(until: string) {
  const shop = spawn('node', ['scripts/start.js'], { env: { PATH: process.env.PATH, PORT } })
  onTestFinished(() => void shop.kill())
  let said = ''
  for (const stream of [shop.stdout, shop.stderr]) stream.on('data', text => said += text)
  await expect.poll(() => said, { timeout: 30_000 }).toContain(until)
  return { said, shop }
}

it('npm start opens a shop, says who can sign in there, and knows when its port is taken', async () => {
  const { said } = await start('SMS codes')
  const [address] = said.match(/http:\S+/)!
  const [, user_password, user_phone] = said.match(/password (\S+) .*\n +(1\d{10})/)!
  const reply = await fetch(`${address}demo/api/v2/UserLogin`, { method: 'POST', body: JSON.stringify({ user_phone, user_password, sur_type: 4 }) })
  expect(await reply.json()).toMatchObject({ code: 200, data: { user_phone } })

  const second = await start(`Port ${PORT} is in use`)
  if (second.shop.exitCode === null) await once(second.shop, 'exit')
  expect(second.shop.exitCode).toBe(1)
})
