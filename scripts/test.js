// `npm test` checks and tests everything; `npm test -- NAME` runs the tests whose file names contain NAME.
import { spawn } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { installChromium, installPackages, stop } from './install.js'
import { retried } from './retries.js'

const root = join(import.meta.dirname, '..')
const names = process.argv.slice(2)

installPackages()
installChromium()
process.exitCode = (await (names.length ? testSome() : testAll())) ? 0 : 1

/** @param {string} ending */
function testFiles(ending) {
  return ['src', 'sandbox', 'build', 'tests']
    .flatMap((folder) =>
      readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) =>
        join(folder, file),
      ),
    )
    .filter((file) => file.endsWith(ending) && names.some((name) => file.includes(name)))
}

async function testSome() {
  const units = testFiles('.test.ts')
  const screens = testFiles('.spec.ts')
  if (!units.length && !screens.length) stop(`No test file is called ${names.join(' or ')}.`)
  const unitsPass = !units.length || (await run(`vitest run ${units.join(' ')}`)).ok
  const screensPass = !screens.length || (await run(`playwright test ${screens.join(' ')}`)).ok
  return unitsPass && screensPass
}

/** Says one line a step; what a step prints is shown when it fails. */
async function testAll() {
  const steps = {
    'types, style, texts and links': 'npm run -s check',
    'unit tests': 'vitest run',
    'build and screen tests': 'playwright test',
  }
  const total = { passed: 0, failed: 0 }
  let allOk = true
  for (const [name, command] of Object.entries(steps)) {
    const start = Date.now()
    const { ok, output } = await run(command, 'pipe')
    const seconds = ((Date.now() - start) / 1000).toFixed(1)
    console.log(ok ? `✓ ${name} (${seconds} s)` : `${output}\n✗ ${name} (${seconds} s)`)
    for (const test of retried(stripVTControlCharacters(output))) {
      console.log(`  passed only on a retry: ${test}`)
    }
    allOk &&= ok
    total.passed += count(output, 'passed')
    total.failed += count(output, 'failed')
  }
  console.log(`${total.passed} passed, ${total.failed} failed`)
  return allOk
}

/**
 * Both test runners close with lines like "Tests  1 failed | 8 passed (9)" or "8 passed (3.2s)".
 * @param {string} output @param {string} word
 */
function count(output, word) {
  const line = new RegExp(`^ +(?:Tests .*?)?(\\d+) ${word}`, 'm')
  return Number(line.exec(stripVTControlCharacters(output))?.[1] ?? 0)
}

/**
 * @param {string} command @param {'inherit' | 'pipe'} [out]
 * @returns {Promise<{ ok: boolean, output: string }>}
 */
function run(command, out = 'inherit') {
  return new Promise((resolve) => {
    const [program = '', ...options] = command.split(' ')
    const child = spawn(program, options, { cwd: root, stdio: ['ignore', out, out] })
    let output = ''
    child.stdout?.on('data', (text) => (output += text))
    child.stderr?.on('data', (text) => (output += text))
    child.on('close', (code) => resolve({ ok: code === 0, output }))
  })
}
