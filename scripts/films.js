// npm run films -- [name …]: renders the demo shop's short videos from their scenes. Needs ffmpeg; the results are committed.
import { spawnSync } from 'node:child_process'
import { chromium } from 'playwright-core'
import { createServer } from 'vite'
import { findChromium } from './setup.js'

/**
 * 4 seconds at 20 frames a second make 80 frames for each film.
 */
const SECONDS = 4
const FRAME_RATE = 20

/**
 * Vite compiles the demo's TypeScript on import. What was loaded stays usable after the loader
 * closes.
 */
const loader = await createServer({ cacheDir: 'node_modules/.vite-films', server: { middlewareMode: true, hmr: false, ws: false }, appType: 'custom', logLevel: 'error' })
const { FILMS, BRAND_FILMS, FILM_SIZE } = await loader.ssrLoadModule('/demo/features/community/films.ts')
const { scene } = await loader.ssrLoadModule('/demo/media/scenes.ts')
const { draw } = await loader.ssrLoadModule('/demo/media/pictures.ts')
await loader.close()

const browser = await chromium.launch({ executablePath: findChromium() })
const tab = await browser.newPage()
const names = process.argv.slice(2)

for (const film of [...FILMS, ...BRAND_FILMS].filter(({ name }) => !names.length || names.includes(name))) {
  // Only the query of the scene's URL is kept, because draw takes the parameters directly.
  const query = scene(film, FILM_SIZE).split('?')[1]
  const frames = []
  for (let frame = 0; frame < SECONDS * FRAME_RATE; frame++) {
    // The time is the share of the film that has passed: frame 40 gives 40 / 4 / 20 = 0.5, and the
    // last frame, 79, gives 0.9875, so 1 is never drawn.
    const svg = draw('scene', new URLSearchParams(`${query}&time=${frame / SECONDS / FRAME_RATE}`))
    frames.push(Buffer.from(await tab.evaluate(toPng, svg), 'base64'))
  }
  // ffmpeg reads the PNGs back to back from its standard input. Splitting at spaces means that no
  // option in these strings may contain one.
  const { status, error } = spawnSync('ffmpeg', [
    ...`-v error -y -f image2pipe -framerate ${FRAME_RATE} -i - -c:v libx264 -preset veryslow -tune animation -crf 31`.split(' '),
    ...'-vf scale=out_color_matrix=bt709 -colorspace bt709 -color_primaries bt709 -color_trc iec61966-2-1 -pix_fmt yuv420p -movflags +faststart'.split(' '),
    `demo/media/videos/${film.name}.mp4`,
  ], { input: Buffer.concat(frames), stdio: ['pipe', 'inherit', 'inherit'] })
  // If ffmpeg can't be started, status is null and error says why. If it fails while running,
  // there is only an exit code.
  if (status !== 0) throw error ?? new Error(`ffmpeg failed on ${film.name}`)
  console.log(film.name)
}
await browser.close()

/**
 * Runs in the browser.
 * @param {string} svg
 */
async function toPng(svg) {
  const image = Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(svg)}` })
  // Drawn before it is decoded, the picture would leave the canvas empty.
  await image.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
  canvas.getContext('2d')?.drawImage(image, 0, 0)
  // Drops the "data:image/png;base64," prefix.
  return canvas.toDataURL().split(',')[1]
}
