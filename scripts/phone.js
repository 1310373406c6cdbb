import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { copyFileSync, cpSync, existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { findWrongSetting } from './settings.js'
import { installPackages, root, stop } from './setup.js'

const platform = process.argv[2]
installPackages()
const { loadEnv } = await import('vite')
Object.assign(process.env, loadEnv('production', root))

const { version, build, minimumVersions } = read('package.json')
const editions = read('editions.json')
const problem = findWrongSetting(process.env, true)
if (problem) stop(problem)
const edition = editions[process.env.VITE_EDITION ?? '']

// The native project is generated and not committed. Our changes live in phone/ and are copied over it each time.
const origin = `${edition.packageName} ${edition.appName} ${read('node_modules/@capacitor/cli/package.json').version}`
const originFile = `${platform}/generated-for`
if (!existsSync(originFile) || readFileSync(originFile, 'utf8') !== origin) {
  // If dist/ exists, "cap add" looks for CocoaPods.
  for (const folder of [platform, 'dist']) rmSync(folder, { recursive: true, force: true })
  run(`cap add ${platform}${platform === 'ios' ? ' --packagemanager SPM' : ''}`)
  writeFileSync(originFile, origin)
}
run('vite build --base / --logLevel warn')
run(`cap sync ${platform}`)
if (platform === 'ios') customiseIos()
else customiseAndroid()
console.log(`${platform}/ holds ${edition.appName} ${version} (${build}), which talks to ${process.env.VITE_API_HOST}`)

if (platform === 'ios' && process.platform !== 'darwin') console.log('Xcode, which builds it, runs on a Mac only.')
else if (!process.env.CI) spawnSync('npx', npxOptions(`cap open ${platform}`), { stdio: ['ignore', 'inherit', 'inherit'], shell: process.platform === 'win32' })

function customiseAndroid() {
  const resources = 'android/app/src/main/res'
  for (const folder of readdirSync(resources)) {
    if (/^(?:drawable|mipmap)/.test(folder)) rmSync(`${resources}/${folder}`, { recursive: true })
  }
  cpSync('phone/android', 'android', { recursive: true })
  cpSync('phone/icon.png', `${resources}/drawable-nodpi/icon.png`)
  cpSync('phone/icon.png', `${resources}/mipmap-xxxhdpi/ic_launcher.png`)
  // Before Android 15, a page lies under the system's bars only if the activity asks for it.
  edit(`android/app/src/main/java/${edition.packageName.replaceAll('.', '/')}/MainActivity.java`, ['BridgeActivity {}', `BridgeActivity {
    @Override
    protected void onCreate(android.os.Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        androidx.activity.EdgeToEdge.enable(this);
    }
}`])
  // The code scanner needs Android 8.
  edit('android/variables.gradle', [/minSdkVersion = .+/, 'minSdkVersion = 26'])
  edit('android/app/build.gradle', [/versionCode .+/, `versionCode ${build}`], [/versionName .+/, `versionName "${version}"`])
}

function customiseIos() {
  const resources = 'ios/App/App/Assets.xcassets'
  rmSync(`${resources}/Splash.imageset`, { recursive: true })
  cpSync('phone/ios', 'ios', { recursive: true })
  copyFileSync('phone/icon.png', `${resources}/AppIcon.appiconset/AppIcon-512@2x.png`)
  copyFileSync('phone/start.png', `${resources}/Splash.imageset/start.png`)
  edit('ios/App/App/SceneDelegate.swift', ['CAPBridgeViewController', 'MainViewController'])
  edit('ios/App/App/Info.plist', ['APP_NAME', edition.appName], ['WEB_HOST', new URL(process.env.VITE_WEB_URL ?? '').hostname])
  edit(
    'ios/App/App.xcodeproj/project.pbxproj',
    [/MARKETING_VERSION = .+/g, `MARKETING_VERSION = ${version};`],
    [/CURRENT_PROJECT_VERSION = .+/g, `CURRENT_PROJECT_VERSION = ${build};`],
    [/IPHONEOS_DEPLOYMENT_TARGET = .+/g, `IPHONEOS_DEPLOYMENT_TARGET = ${minimumVersions.ios}.0;`],
    [/TARGETED_DEVICE_FAMILY = .+/g, 'TARGETED_DEVICE_FAMILY = 1;'],
    [/CODE_SIGN_STYLE = .+/g, 'CODE_SIGN_STYLE = Automatic; CODE_SIGN_ENTITLEMENTS = App/App.entitlements;'],
  )
  // It is written for iOS 14, where the compiler refuses Capacitor.
  edit('node_modules/@capacitor-community/apple-sign-in/Package.swift', [/\.iOS\(\.v\d+\)/, `.iOS(.v${minimumVersions.ios})`])
  // The App Store refuses an app that uses the preferences plugin without this file.
  addIosResource('PrivacyInfo.xcprivacy')
}

/**
 * Xcode bundles only the files that its project lists. This repeats the template's entries for config.xml, under ids of their own.
 * @param {string} file
 */
function addIosResource(file) {
  const project = 'ios/App/App.xcodeproj/project.pbxproj'
  const text = readFileSync(project, 'utf8')
  if (text.includes(file)) return
  const newId = (/** @type {string} */ id) => createHash('sha1').update(id + file).digest('hex').slice(0, 24).toUpperCase()
  const repeat = (/** @type {string} */ line) => line + line.replaceAll('config.xml', file).replace(/\b[\dA-F]{24}\b/g, newId)
  writeFileSync(project, text.replace(/^.*\/\* config\.xml .*\n/gm, repeat))
}

/** Each change is found again, or done already, on a second run. @type {(file: string, ...changes: [from: string | RegExp, to: string][]) => void} */
function edit(file, ...changes) {
  let text = readFileSync(file, 'utf8')
  for (const [from, to] of changes) {
    const changed = text.replace(from, to)
    if (changed === text && !text.includes(to)) stop(`${file} has no ${from}: Capacitor's template has changed, and scripts/phone.js has to follow it.`)
    text = changed
  }
  writeFileSync(file, text)
}

/** @param {string} file */
function read(file) {
  return JSON.parse(readFileSync(file, 'utf8'))
}

/** Capacitor's command needs Node 22, and gets one of its own where this is older. @param {string} command */
function npxOptions(command) {
  const hasOwnNode = command.startsWith('cap ') && Number.parseInt(process.versions.node) < 22
  return [...hasOwnNode ? ['--yes', '--package=node@22'] : ['--no'], '--', ...command.split(' ')]
}

/** @param {string} command */
function run(command) {
  const { status, stdout, stderr } = spawnSync('npx', npxOptions(command), { encoding: 'utf8', shell: process.platform === 'win32' })
  if (status) stop(`${stdout}${stderr}\n"${command}" failed.`)
}
