import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'

/**
 * The compressed script that each page adds to the start and the chunk that all pages share, in KB, heaviest first.
 * Reads the manifest of a build in dist/.
 */
export function pageSizes() {
  /** @type {import('vite').Manifest} */
  const manifest = JSON.parse(readFileSync('dist/.vite/manifest.json', 'utf8'))

  /** @param {string[]} keys */
  function withImports(keys) {
    const found = new Set(keys)
    for (const key of found) manifest[key].imports?.forEach(imported => found.add(imported))
    return found
  }
  const keys = Object.keys(manifest)
  const shared = withImports(keys.filter(key => manifest[key].isEntry || manifest[key].name === 'common'))
  const kilobytes = (/** @type {string} */ key) => gzipSync(readFileSync(`dist/${manifest[key].file}`)).length / 1024

  return keys
    .filter(key => manifest[key].isDynamicEntry && manifest[key].name?.endsWith('Page'))
    .map(key => ({ name: manifest[key].name, size: [...withImports([key])].filter(key => !shared.has(key)).reduce((sum, key) => sum + kilobytes(key), 0) }))
    .sort((a, b) => b.size - a.size)
}
