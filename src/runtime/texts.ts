// The texts of the chosen language: loaded once a page, looked up by key, put into the markup that names keys.
import { setKitTexts } from '#kit'
import { getLocalPathPrefix } from './address'
import { askTexts, getLng, PAGE_LANGUAGE } from './askTexts'

type Texts = { [key: string]: string | Texts }
type Values = Record<string, unknown>

/** The language's texts as they came, with one namespace a line. Only those that the page uses are parsed. */
let file = ''
/** Whether it holds only what the build has found this page to need. */
let isPart = false
const parsed = new Map<string, string | Texts>()

function textsOf(namespace: string): string | Texts {
  const known = parsed.get(namespace)
  if (known !== undefined) return known
  const name = `\n"${namespace}":`
  const start = file.indexOf(name)
  const line = file.slice(start + name.length, file.indexOf('\n', start + 1))
  const texts: string | Texts = start < 0 ? {} : JSON.parse(line.replace(/,$/, ''))
  parsed.set(namespace, texts)
  return texts
}

/** Servers name some of their messages by keys, which no page can foresee. Rare enough for everything else to wait. */
function readAll(): void {
  isPart = false
  try {
    const { responseText } = askTexts(getLocalPathPrefix(), PAGE_LANGUAGE, true)
    if (!responseText.startsWith('{')) return
    file = responseText
    parsed.clear()
  } catch (error) {
    console.warn(error)
  }
}

function find(key: string): string | undefined {
  const text = lookUp(key)
  if (text !== undefined || !isPart || !/^[\w-]+\.[\w.-]+$/.test(key)) return text
  readAll()
  return lookUp(key)
}

function lookUp(key: string): string | undefined {
  const [namespace = '', ...path] = key.split('.')
  let at: string | Texts | undefined = textsOf(namespace)
  for (const part of path) at = typeof at === 'object' ? at[part] : undefined
  return typeof at === 'string' ? at : undefined
}

/**
 * The text of a key, with `{{name}}` replaced by the values given.
 * A fallback serves while no translation is there; without one the key itself comes back.
 */
export function t(key: string, ...options: (string | Values)[]): string {
  const fallback = options.find((option) => typeof option === 'string') as string | undefined
  const values = options.find((option) => typeof option === 'object') as Values | undefined
  const text = find(key) ?? fallback ?? key
  return values ? text.replace(/{{\s*(\w+)\s*}}/g, (_, name) => String(values[name] ?? '')) : text
}

/** "Label: value", with the colon of the language. */
export const fact = (label: string, value?: string | number | null): string =>
  t('common.txtFact', '{{label}}：', { label }) + (value ?? '')

/** The comma of the language, with its blank. Chinese has another one between names. */
export const comma = (chinese = '，'): string => t('common.txtComma', '{{chinese}}', { chinese })

/** What stands behind something else in brackets, those of the language. Nothing in them is nothing. */
export const inBrackets = (text: string | number | null = ''): string =>
  text === '' || text === null ? '' : t('common.txtBrackets', '（{{text}}）', { text })

declare global {
  interface Window {
    /** What the head of the page has asked for. */
    askedTexts?: { language: string; request: XMLHttpRequest }
  }
}

async function loadLanguage(language: string): Promise<string> {
  // The page brings some of its markup's language along.
  const brought = language === PAGE_LANGUAGE && document.getElementById('texts')?.textContent
  isPart = !!brought
  if (brought) return brought
  const { askedTexts } = window
  const request =
    askedTexts?.language === language
      ? askedTexts.request
      : askTexts(getLocalPathPrefix(), language)
  return new Promise((resolve, reject) => {
    const read = () => {
      // What comes in its place is a server's page.
      if (request.responseText.startsWith('{')) resolve(request.responseText)
      else reject(new Error(`${request.responseURL} can't be loaded`))
    }
    if (request.readyState === XMLHttpRequest.DONE) read()
    else request.onloadend = read
  })
}

/** Puts the texts into all elements below `root` that name keys: "key", or "[attribute]key", several joined by ";". */
function translateNode(root: ParentNode = document): void {
  for (const element of root.querySelectorAll<HTMLElement>('[data-i18n]')) {
    for (const entry of element.dataset.i18n!.split(';')) {
      const [, attribute, key = ''] = /^(?:\[([\w-]+)\])?(.*)$/.exec(entry.trim())!
      const text = find(key)
      if (text === undefined) continue
      if (attribute) element.setAttribute(attribute, text)
      // The markup's own language need not be laid out again.
      else if (element.textContent !== text) element.textContent = text
    }
  }
}

/** Loads the language and translates the page; without a file the texts of the markup stay. */
export async function initI18n(language = getLng()): Promise<void> {
  try {
    file = await loadLanguage(language).catch((error) => {
      if (language === PAGE_LANGUAGE) throw error
      return loadLanguage(PAGE_LANGUAGE)
    })
  } catch (error) {
    console.warn(error)
    return
  }
  parsed.clear()
  document.documentElement.lang = language
  setKitTexts(textsOf('kit') as Record<string, string>)
  translateNode()
}
