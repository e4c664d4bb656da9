// Finds texts that are missing in a language, that nobody shows, or whose markup has come to say something else.
import { type Files, matches, type Report } from './files'

/** A text's place in its file. */
interface Text {
  file: string
  index: number
  text: string
}

/** For each language its texts by their keys. */
function textsOf(files: Files) {
  const languages = new Map<string, Map<string, Text>>()
  for (const [file, json] of Object.entries(files)) {
    const [, language, namespace] = /^src\/locales\/([\w-]+)\/([\w-]+)\.json$/.exec(file) ?? []
    if (!language || !namespace) continue
    const keys = languages.get(language) ?? new Map()
    languages.set(language, keys)
    const collect = (value: unknown, key: string, from: number) => {
      const index = Math.max(json.indexOf(`"${key.split('.').pop()}"`, from), from)
      if (typeof value === 'string') keys.set(key, { file, index, text: value })
      else
        for (const [name, part] of Object.entries(value ?? {}))
          collect(part, `${key}.${name}`, index)
    }
    collect(JSON.parse(json), namespace, 0)
  }
  return languages
}

/** A key in a script, or what is known of one that is put together there: `list.opt${state}` is `list.opt*`. */
interface Use {
  key: string
  file: string
  index: number
  /** It may be something else that has points, unless there is a namespace of that name. */
  isGuess?: boolean
}

/** Words and keys: `'list.title'`, `opt${state}`. */
const LITERAL = /(['"])([\w.-]+)\1|`((?:[\w.-]|\$\{[^`{}'"]*\})+)`/g

/** The literals in a piece of code; what something is compared with is no text. */
function* literals(code: string) {
  for (const { index, 2: plain, 3: joined = '' } of code.matchAll(LITERAL)) {
    if (/[!=]==\s*$/.test(code.slice(Math.max(index - 5, 0), index))) continue
    yield { index, literal: plain ?? joined.replace(/\$\{[^}]*\}/g, '*') }
  }
}

/** What stands in the brackets that open at `index`, up to the first comma. */
function firstArgument(code: string, index: number): string {
  let depth = 0
  for (let end = index; end < code.length; end++) {
    const sign = code[end]!
    if ('([{'.includes(sign)) depth++
    else if (')]}'.includes(sign)) depth--
    if (depth === 0 || (depth === 1 && sign === ',')) return code.slice(index + 1, end)
  }
  return code.slice(index + 1)
}

/** `const text = (key: string) => t(`list.${key}`)`, which many files begin with, or `const text = words('list')`. */
const HELPER =
  /\bconst (\w+) = (?:\((\w+): string(?:(?!const )[^`])*?=>\s*t\(\s*`([\w.-]+)\.\$\{\2\}`|words\('([\w.-]+)'\))/g

/** What a script calls its helpers with. Where that stands elsewhere, the namespace alone is known: `list.`. */
function* usesOfHelpers(file: string, code: string): Generator<Use> {
  const helpers = [...code.matchAll(HELPER)]
  for (const [
    place,
    { index: start, 0: whole, 1: name = '', 3: own, 4: given },
  ] of helpers.entries()) {
    // Several functions of a file can have a helper of the same name.
    const next = helpers.slice(place + 1).find((each) => each[1] === name)
    const from = start + whole.length
    const scope = code.slice(from, next?.index)
    for (const { index } of scope.matchAll(new RegExp(`(?<![.\\w])${name}\\b(?!: )`, 'g'))) {
      const end = index + name.length
      const keys = scope[end] === '(' ? [...literals(firstArgument(scope, end))] : []
      if (!keys.length) yield { key: `${own ?? given}.`, file, index: from + index }
      for (const { literal } of keys) {
        yield { key: `${own ?? given}.${literal}`, file, index: from + index }
      }
    }
  }
}

/** The function that a literal is handed to at once. */
const calledWith = (code: string, index: number) =>
  /(\w+)\(\s*$/.exec(code.slice(Math.max(index - 40, 0), index))?.[1]

export function checkTexts(files: Files, report: Report): void {
  const languages = textsOf(files)
  const all = new Map([...languages.values()].flatMap((keys) => [...keys]))
  const namespaces = new Set([...all.keys()].map((key) => key.split('.')[0]!))
  for (const [key, { file, index }] of all) {
    for (const [language, keys] of languages) {
      if (!keys.has(key))
        report(file, index, `the text ${key} is missing in the language ${language}`)
    }
  }

  /** What stands there until the texts have come is the same in Chinese. */
  const compare = (key: string, written: string | undefined, file: string, index: number) => {
    const { text } = languages.get('zh')?.get(key) ?? {}
    if (written && /\p{L}/u.test(written) && text && written !== text) {
      report(file, index, `here stands “${written}”, and in ${key} “${text}”`)
    }
  }

  const used: Use[] = []
  const elements = matches(files, /^src\/.*\.html$/, /<[^<>]*\bdata-i18n="([^"]+)"[^<>]*>([^<]*)/g)
  for (const { file, index, match } of elements) {
    const [element, entries = '', content = ''] = match
    for (const entry of entries.split(';')) {
      const [, attribute, key = ''] = /^\s*(?:\[([\w-]+)\])?(\S*)/.exec(entry) ?? []
      used.push({ key, file, index })
      const written = attribute
        ? new RegExp(`\\s${attribute}="([^"]*)"`).exec(element)?.[1]
        : content.trim()
      compare(key, written, file, index)
    }
  }
  const fallbacks = matches(files, /^src\/.*\.ts$/, /\bt\(\s*'([\w.-]+)',\s*'([^'\n]+)'/g)
  for (const { file, index, match } of fallbacks) compare(match[1]!, match[2], file, index)
  for (const [file, code] of Object.entries(files)) {
    if (!/^src\/.*\.ts$/.test(file)) continue
    // A helper by itself shows nothing; one that other files call may show everything.
    const rest = code.replace(new RegExp(`^${HELPER.source}`, 'gm'), (own) =>
      own.replace(/./g, ' '),
    )
    for (const { literal, index } of literals(rest)) {
      const called = calledWith(code, index)
      // The built-in reader's commands look like keys.
      if (called !== 'askReader') used.push({ key: literal, file, index, isGuess: called !== 't' })
    }
    used.push(...usesOfHelpers(file, code))
  }
  const isKey = (key: string) => /^[\w-]+(\.[\w-]+)+$/.test(key) && !key.endsWith('.html')
  for (const { key, file, index, isGuess } of used) {
    if (!isKey(key) || all.has(key) || (isGuess && !namespaces.has(key.split('.')[0]!))) continue
    report(file, index, `no language has the text ${key}`)
  }

  // A key that is put together stands for all that it can become.
  const keys = new Set(used.map(({ key }) => key))
  const joined = [...keys]
    .filter((key) => key.includes('*') && /\w/.test(key))
    .map((key) => new RegExp(`^${key.replaceAll('.', '\\.').replaceAll('*', '\\w*')}$`))
  const isUsed = (key: string) => keys.has(key) || joined.some((each) => each.test(key))
  const words = new Set([...matches(files, /^src\/.*\.ts$/, /\w+/g)].map(({ match }) => match[0]))
  for (const [key, { file, index }] of languages.get('zh') ?? []) {
    const [namespace = '', ...names] = key.split('.')
    const name = names.join('.')
    // Where a namespace is handed over, its texts are only known by their names.
    const isNamed =
      (keys.has(`${namespace}.`) && isUsed(name)) || (keys.has(namespace) && words.has(name))
    if (!isUsed(key) && !isNamed) report(file, index, `nobody shows the text ${key}`)
  }
}
