import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const PACKAGE_FOLDER = /^.*\/node_modules\/(?:@[^/]+\/)?[^/]+/

/** Not Vite's root: a test builds from a folder of its own. */
const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/** @param {string} file */
const read = file => readFileSync(file, 'utf8')
/** @param {string} folder */
const readPackage = folder => JSON.parse(read(`${folder}/package.json`))

/** What ships without being a module of the bundle: the phones' native code, and the icons, which are compiled into components. */
function otherPackages() {
  const folderOf = (/** @type {string} */ name) => `${ROOT}node_modules/${name}`
  const plugins = Object.keys(readPackage(ROOT).dependencies).filter(name => readPackage(folderOf(name)).capacitor)
  return ['@capacitor/android', '@capacitor/ios', '@iconify-json/noto', '@iconify-json/tabler', ...plugins].map(folderOf)
}

/**
 * Some packages name their licence without its text, icon sets their author in a file of their own.
 * @param {string} folder
 */
function notice(folder) {
  const { name, version, license, author, iconSet } = readPackage(folder)
  const files = readdirSync(folder).filter(file => /^(?:licen[cs]e|copying|notice)/i.test(file))
  const owner = iconSet ? JSON.parse(read(`${folder}/${iconSet.info}`)).author.name : author?.name ?? author
  const texts = files.length ? files.map(file => read(`${folder}/${file}`)) : [`Copyright (c) ${owner}`, read(fileURLToPath(new URL(`${license}.txt`, import.meta.url)))]
  return [`${'='.repeat(80)}\n${name} ${version}, ${license}\nhttps://www.npmjs.com/package/${name}`, ...texts].map(text => text.trim()).join('\n\n')
}

/** Writes the licence notices of all packages that the app contains into licenses.txt. @type {import('vite').Plugin} */
export const licenseNotices = {
  name: 'license-notices',
  apply: 'build',
  generateBundle(_, bundle) {
    const modules = Object.values(bundle).flatMap(file => file.type === 'chunk' ? file.moduleIds : [])
    const folders = modules.flatMap(id => id.replaceAll('\\', '/').match(PACKAGE_FOLDER) ?? [])
    const all = new Set([...folders, ...otherPackages()])
    this.emitFile({ type: 'asset', fileName: 'licenses.txt', source: `${[...all].sort().map(notice).join('\n\n\n')}\n` })
  },
}
