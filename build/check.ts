// Finds what types can't: missing texts, links that lead nowhere, rooms that call upward, style that Chrome 80 lacks, fields
// that lose a point.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** Texts of files by their paths from the project's folder. */
export type Files = Record<string, string>

export function readFiles(root = join(import.meta.dirname, '..')): Files {
  const paths = ['src', 'sandbox'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter((path) => /\.(ts|html|css|json)$/.test(path) && !path.endsWith('.test.ts'))
      .map((path) => `${folder}/${path.replaceAll('\\', '/')}`),
  )
  return Object.fromEntries(paths.map((path) => [path, readFileSync(join(root, path), 'utf8')]))
}

/** One line a finding: file, line, and what is wrong there. */
export function check(files: Files): string[] {
  const findings: string[] = []
  const report: Report = (file, index, message) => {
    const line = (files[file] ?? '').slice(0, index).split('\n').length
    findings.push(`${file}:${line}: ${message}`)
  }
  for (const find of [
    missingTexts,
    unusedTexts,
    brokenLinks,
    upwardCalls,
    circles,
    newerThanChrome80,
    numberFields,
  ]) {
    find(files, report)
  }
  return findings.sort()
}

type Report = (file: string, index: number, message: string) => void

function* matches(files: Files, names: RegExp, pattern: RegExp) {
  for (const [file, text] of Object.entries(files)) {
    if (!names.test(file)) continue
    for (const match of text.matchAll(pattern)) yield { file, index: match.index, match }
  }
}

/** For each language its keys, each with the place where it stands. */
function textsOf(files: Files) {
  const languages = new Map<string, Map<string, { file: string; index: number }>>()
  for (const [file, text] of Object.entries(files)) {
    const [, language, namespace] = /^src\/locales\/([\w-]+)\/([\w-]+)\.json$/.exec(file) ?? []
    if (!language || !namespace) continue
    const keys = languages.get(language) ?? new Map()
    languages.set(language, keys)
    const collect = (value: unknown, key: string, from: number) => {
      const index = Math.max(text.indexOf(`"${key.split('.').pop()}"`, from), from)
      if (typeof value === 'string') keys.set(key, { file, index })
      else
        for (const [name, part] of Object.entries(value ?? {}))
          collect(part, `${key}.${name}`, index)
    }
    collect(JSON.parse(text), namespace, 0)
  }
  return languages
}

function missingTexts(files: Files, report: Report) {
  const languages = textsOf(files)
  const all = new Map([...languages.values()].flatMap((keys) => [...keys]))
  for (const [key, { file, index }] of all) {
    for (const [language, keys] of languages) {
      if (!keys.has(key))
        report(file, index, `the text ${key} is missing in the language ${language}`)
    }
  }

  const isKey = /^[\w-]+(\.[\w-]+)+$/
  const use = (file: string, index: number, key: string) => {
    if (isKey.test(key) && !all.has(key)) report(file, index, `no language has the text ${key}`)
  }
  for (const { file, index, match } of matches(
    files,
    /^src\/.*\.(ts|html)$/,
    /data-i18n="([^"]+)"/g,
  )) {
    for (const entry of match[1]!.split(';'))
      use(file, index, entry.replace(/^\s*\[[\w-]+\]/, '').trim())
  }
  for (const { file, index, match } of matches(files, /^src\/.*\.ts$/, /\bt\(\s*(['"`])(.*?)\1/g)) {
    use(file, index, match[2]!)
  }
}

/** Texts whose very name stands nowhere. Names may be put together: `opt${state}`, `${question}Self`. */
function unusedTexts(files: Files, report: Report) {
  const names = new Set<string>()
  const joined = new Map<string, [start: string, end: string]>()
  const name = /\b(\w+)(?:\$\{[^{}]*\}(\w*))?/g
  for (const { match } of matches(files, /^src\/.*\.(ts|html)$/, name)) {
    const [whole, start = '', end] = match
    if (end === undefined) names.add(start)
    else joined.set(whole, [start, end])
  }
  const isJoined = (name: string) =>
    [...joined.values()].some(([start, end]) => name.startsWith(start) && name.endsWith(end))
  const [texts = new Map<string, never>()] = textsOf(files).values()
  for (const [key, { file, index }] of texts) {
    const name = key.split('.').pop()!
    const stem = name.replace(/([A-Z][a-z]*|\d+)$/, '')
    if (!names.has(name) && !names.has(stem) && !isJoined(name))
      report(file, index, `nobody shows the text ${key}`)
  }
}

function brokenLinks(files: Files, report: Report) {
  const addresses = /(?<=['"`}])(\/?html\/[^'"`?#$\s]+\.html)|\burl="([^"$?#:]+)/g
  for (const { file, index, match } of matches(files, /\.(ts|html)$/, addresses)) {
    const address = (match[1] ?? match[2])!.replace(/^\//, '')
    const path = address.startsWith('html/') ? address : `html/${address}`
    if (!(`src/${path}` in files)) report(file, index, `there is no screen ${path}`)
  }
}

/** The rooms from the top of the house to its ground: calls go down. */
const rooms = ['html', 'business', 'blocks', 'devices', 'runtime', 'kit', 'host']
/** Neighbours on one floor. */
const apart: Record<string, string> = { kit: 'host' }

/** The files that a file calls, with the place where it does, and the name that is called. */
function* calls(files: Files, names: RegExp) {
  const imports = /\b(?:from|import)\s*\(?\s*(['"])([.#][^'"]*)\1/g
  for (const { file, index, match } of matches(files, names, imports)) {
    const name = match[2]!
    const path = name.startsWith('#')
      ? `src/${name.slice(1)}`
      : join(file, '..', name).replaceAll('\\', '/')
    yield { file, index, name, path }
  }
}

/** What is entered as one: a room, and within blocks, business and runtime each folder. */
function houseOf(file: string): string {
  const folders = file.split('/').slice(1, -1)
  return /^(blocks|business|runtime)$/.test(folders[0]!) ? folders.join('/') : folders[0]!
}

function upwardCalls(files: Files, report: Report) {
  for (const { file, index, name, path } of calls(files, /^src\/\w+\/.*\.ts$/)) {
    const [room, entered] = [file, path].map((each) => each.split('/')[1]!) as [string, string]
    if (!rooms.includes(entered)) continue
    if (name.startsWith('#')) {
      if (
        (room !== entered && rooms.indexOf(entered) < rooms.indexOf(room)) ||
        apart[room] === entered
      ) {
        report(file, index, `${room} may not call ${entered}`)
      }
    } else if (houseOf(file) !== houseOf(`${path}.ts`)) {
      const door = houseOf(`${path}.ts`)
      report(file, index, `${name} is behind another door: enter it by its name, '#${door}'`)
    } else if (room === 'html' && `${path}.html` in files) {
      report(
        file,
        index,
        'screens never import screens: move what they share to business or blocks',
      )
    }
  }
}

/** A file that can't be understood or loaded without itself. */
function circles(files: Files, report: Report) {
  const called = new Map<string, { to: string; index: number }[]>()
  for (const { file, index, path } of calls(files, /^(src|sandbox)\/.*\.ts$/)) {
    const to = [path, `${path}.ts`, `${path}/index.ts`].find((each) => each in files)
    if (to?.endsWith('.ts')) called.set(file, [...(called.get(file) ?? []), { to, index }])
  }
  const done = new Set<string>()
  const way: string[] = []
  const follow = (file: string) => {
    way.push(file)
    for (const { to, index } of called.get(file) ?? []) {
      if (way.includes(to)) {
        const circle = [...way.slice(way.indexOf(to)), to].map((each) => each.replace('.ts', ''))
        report(file, index, `goes in a circle: ${circle.join(' → ')}`)
      } else if (!done.has(to)) follow(to)
    }
    way.pop()
    done.add(file)
  }
  for (const file of called.keys()) if (!done.has(file)) follow(file)
}

const newer: [files: RegExp, pattern: RegExp, instead: string][] = [
  [/\.css$/, /\binset\s*:/g, 'inset: write top, right, bottom and left'],
  [/\.css$/, /\baspect-ratio\s*:/g, 'aspect-ratio: use padding in per cent'],
  [/\.css$/, /:(is|where|has)\(/g, ':is, :where and :has: write the selectors out'],
  [/\.css$/, /\d[ds]v[hw]\b/g, 'units like dvh: use vh or per cent'],
  [/\.css$/, /@container\b/g, 'container queries'],
  [/\.(ts|html)$/, /<dialog\b/g, '<dialog>: use the dialogs of the kit'],
  [/\.ts$/, /\.replaceChildren\(/g, 'replaceChildren: use render of the kit, or textContent'],
  [/\.ts$/, /\.(checkVisibility|randomUUID)\(|\bnavigator\.userAgentData\b/g, 'this call'],
]

function newerThanChrome80(files: Files, report: Report) {
  const client = Object.fromEntries(
    Object.entries(files)
      .filter(([file]) => file.startsWith('src/') && !file.startsWith('src/html/dev/'))
      .map(([file, text]) => [file, withoutComments(text)]),
  )
  for (const [names, pattern, instead] of newer) {
    for (const { file, index } of matches(client, names, pattern)) {
      report(file, index, `Chrome 80 lacks ${instead}`)
    }
  }
  for (const { file, index, match } of matches(client, /\.css$/, /[^{}]*{([^{}]*)}/g)) {
    const gap = /[\s;](row-|column-)?gap\s*:/.exec(match[1]!)
    if (gap && /display\s*:\s*(inline-)?flex/.test(match[1]!)) {
      const start = index + match[0].indexOf('{') + 1
      report(
        file,
        start + gap.index + 1,
        'Chrome 80 lacks gap in flex boxes: use margins, or a grid',
      )
    }
  }
}

function numberFields(files: Files, report: Report) {
  for (const { file, index } of matches(
    files,
    /^src\/.*\.(ts|html)$/,
    /<input[^>]*type="number"/g,
  )) {
    report(file, index, 'type="number" makes 2050 of 20。50: use inputmode="decimal" or "numeric"')
  }
}

/** Comments and `@supports` blocks become blank, so that what remains keeps its lines. */
function withoutComments(text: string): string {
  const blank = (part: string) => part.replace(/[^\n]/g, ' ')
  return text
    .replace(/\/\*[\s\S]*?\*\//g, blank)
    .replace(/@supports[^{]*{(?:[^{}]*{[^{}]*})*[^{}]*}/g, blank)
}
