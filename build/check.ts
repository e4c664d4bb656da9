// Finds what types can't: missing texts, links that lead nowhere, rooms that call upward, style that Chrome 80 lacks, fields
// that lose a point.
import { join } from 'node:path'
import { checkTexts } from './checkTexts'
import { type Files, matches, type Report, readFiles } from './files'

/** One line a finding: file, line, and what is wrong there. */
export function check(files = readFiles()): string[] {
  const findings: string[] = []
  const report: Report = (file, index, message) => {
    const line = (files[file] ?? '').slice(0, index).split('\n').length
    findings.push(`${file}:${line}: ${message}`)
  }
  for (const find of [checkTexts, brokenLinks, upwardCalls, newerThanChrome80, numberFields]) {
    find(files, report)
  }
  // Sorted as text, so the order of the checks above doesn't matter and the findings of a file
  // stand together.
  return findings.sort()
}

function brokenLinks(files: Files, report: Report) {
  // Takes addresses that follow a quote or the `}` of a placeholder, as in
  // `${site}/html/a/lost.html?x=1`, and `url` attributes up to a query or hash. A `url` that
  // begins with a placeholder isn't matched.
  const addresses = /(?<=['"`}])(\/?html\/[^'"`?#$\s]+\.html)|\burl="([^"$?#:]+)/g
  for (const { file, index, match } of matches(files, /\.(ts|html)$/, addresses)) {
    const address = (match[1] ?? match[2])!.replace(/^\//, '')
    // A `url` may leave out the folder: `a/lost.html` becomes `html/a/lost.html`.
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
  // Packages begin with neither a point nor `#` and are passed over. The match starts at `from`,
  // so an import over three lines is reported on its last.
  const imports = /\b(?:from|import)\s*\(?\s*(['"])([.#][^'"]*)\1/g
  for (const { file, index, match } of matches(files, names, imports)) {
    const name = match[2]!
    // `#kit` becomes `src/kit`; `../kit/dialogs` in `src/runtime/x.ts` becomes `src/kit/dialogs`,
    // without an ending.
    const path = name.startsWith('#')
      ? `src/${name.slice(1)}`
      : join(file, '..', name).replaceAll('\\', '/')
    yield { file, index, name, path }
  }
}

/** What is entered as one: a room, and within blocks, business and runtime each folder. */
function houseOf(file: string): string {
  // Drops `src` and the file's name: `src/business/chips/x.ts` gives `business/chips`, but
  // `src/html/a/list.ts` just `html`.
  const folders = file.split('/').slice(1, -1)
  return /^(blocks|business|runtime)$/.test(folders[0]!) ? folders.join('/') : folders[0]!
}

function upwardCalls(files: Files, report: Report) {
  for (const { file, index, name, path } of calls(files, /^src\/\w+\/.*\.ts$/)) {
    if (!path.startsWith('src/')) {
      report(file, index, `${name} lies outside the client: only tests may call it`)
      continue
    }
    const [room, entered] = [file, path].map((each) => each.split('/')[1]!) as [string, string]
    // What isn't a room has no floor to compare.
    if (!rooms.includes(entered)) continue
    if (name.startsWith('#')) {
      // A smaller index is higher up: kit (5) may not call runtime (4). Kit calling host (6) would
      // pass as downward, so `apart` forbids it. A caller that is no room has index -1 and passes.
      if (
        (room !== entered && rooms.indexOf(entered) < rooms.indexOf(room)) ||
        apart[room] === entered
      ) {
        report(file, index, `${room} may not call ${entered}`)
      }
    } else if (houseOf(file) !== houseOf(`${path}.ts`)) {
      // `.ts` is added because `houseOf` takes the last part for a file's name.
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

/**
 * The last part of an entry completes the sentence “Chrome 80 lacks …”.
 */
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
  // Blanked texts keep their length, so a place found in them is also right in the original, where
  // `report` counts the lines.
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
  // Matches innermost blocks, so `gap` and `display: flex` must stand in the same one to be found.
  for (const { file, index, match } of matches(client, /\.css$/, /[^{}]*{([^{}]*)}/g)) {
    // The sign before it keeps `grid-gap` out.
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
