// Makes a fresh machine ready: plain JavaScript without packages, since it runs before there are any.
import { spawnSync } from 'node:child_process'
import { lstatSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { findChromium } from './chromium.js'

const root = join(import.meta.dirname, '..')

/** @param {string} message @returns {never} */
export function stop(message) {
  console.error(message)
  process.exit(1)
}

/**
 * Runs a command quietly; its output is shown only when it fails.
 * @param {string} command @param {string[]} options @param {NodeJS.ProcessEnv} [env]
 */
function quietly(command, options, env) {
  const { status, stdout, stderr, error } = spawnSync(command, options, {
    cwd: root,
    encoding: 'utf8',
    env: { ...process.env, ...env },
    maxBuffer: Number.POSITIVE_INFINITY,
    stdio: ['ignore', 'pipe', 'pipe'],
  })
  if (status !== 0) console.error(`${stdout ?? ''}${stderr ?? ''}${error ?? ''}`)
  return status === 0
}

/** @param {string} file @returns {Record<string, { version?: string, optional?: boolean }>} */
function lockedPackages(file) {
  try {
    return JSON.parse(readFileSync(join(root, file), 'utf8')).packages
  } catch {
    return {}
  }
}

/** Compares versions and not times, which a fresh checkout sets anew. */
function packagesAreThere() {
  const installed = lockedPackages('node_modules/.package-lock.json')
  return Object.entries(lockedPackages('package-lock.json')).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  )
}

export function installPackages() {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    stop(`Node 20.19 or newer is needed; this is ${process.version}.`)
  }
  if (packagesAreThere()) return
  if (lstatSync(join(root, 'node_modules'), { throwIfNoEntry: false })?.isSymbolicLink()) {
    stop('node_modules belongs to another folder and is out of date: run `npm install` there.')
  }
  console.log('Installing packages …')
  if (!quietly('npm', ['ci', '--include=dev', '--no-audit', '--no-fund'])) {
    stop('The packages could not be installed; npm says why above.')
  }
}

export function installChromium() {
  if (findChromium()) return
  if (process.getuid?.() === 0 && quietly('which', ['apt-get'])) {
    console.log('Installing Chromium …')
    const env = { DEBIAN_FRONTEND: 'noninteractive' }
    quietly('apt-get', ['update', '-q'], env)
    for (const browser of ['chromium-headless-shell', 'chromium']) {
      // The font is for Chinese, which a bare system can't show.
      const wanted = [browser, 'fonts-wqy-microhei']
      quietly('apt-get', ['install', '-qy', '--no-install-recommends', ...wanted], env)
      if (findChromium()) return
    }
  }
  stop('The tests need a Chromium: install one, or name its file in the setting CHROMIUM.')
}
