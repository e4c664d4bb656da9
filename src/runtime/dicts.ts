// Dictionaries: the server's names for short codes, offered as choices and shown in place of the codes.
import {
  alert,
  type ChildPart,
  directive,
  html,
  nothing,
  render,
  type TemplateResult,
  UntilDirective,
} from '#kit'
import { isOk, networkError } from './ajax'
import { attribute, type Field, setField } from './elements'
import { requestQuietly } from './load'
import { distinct } from './values'

/** A code that records carry, and the name that people see. */
export interface DictItem {
  dictValue: string | number
  dictName: string
}

type Dicts = Record<string, DictItem[]>

/** The dictionaries loaded so far, by key. */
export const pageDictValues: Dicts = {}

const blocks = () => document.querySelectorAll<HTMLElement>('[role="dict"]')

/** The keys that elements name and that aren't loaded yet. */
const missingKeys = (selector: string): string[] =>
  distinct(
    [...document.querySelectorAll(selector)].map((element) => attribute(element, 'dictKey')),
  ).filter((key) => key && !pageDictValues[key])

/**
 * Loads the dictionaries that the screen's choices need, builds the choices and selects what the record holds.
 * The callback also runs when the dictionaries could not be had: the screen goes on with codes. Only the sample page of the
 * forms does it in this way, and with `loadDictsForShow`; the fields of today's screens ask `dictItems`.
 */
export const loadDicts = (
  record?: object | null,
  callback?: () => void,
  beforeRender?: () => void,
): Promise<void> => loadDictList(record, missingKeys('[role="dict"]'), callback, beforeRender)

/** The same for a screen that also shows names in place of codes. */
export const loadDictsForShow = (
  record?: object | null,
  callback?: () => void,
  beforeRender?: () => void,
): Promise<void> =>
  loadDictList(record, missingKeys('[dictKey], [role="dict"]'), callback, beforeRender)

export async function loadDictList(
  record: object | null | undefined,
  parentKeys: string[],
  callback?: () => void,
  beforeRender?: () => void,
): Promise<void> {
  const { failure } = await request(parentKeys)
  if (failure) alert(failure)
  renderDicts(pageDictValues, beforeRender)
  if (record) setDictState(record)
  callback?.()
}

interface Failure {
  failure?: string
  /** No answer has come. */
  isLost?: boolean
}

async function request(parentKeys: string[]): Promise<Failure> {
  const answer = await requestQuietly<Dicts>(
    '/sys/sysDictInfo/ajax/loadMultiDictItems',
    { parentKeys },
    { takesRefusals: true },
  )
  if (typeof answer === 'string') return { failure: answer, isLost: true }
  if (!isOk(answer)) return { failure: answer.message }
  // One that the server doesn't have is empty.
  for (const key of parentKeys) pageDictValues[key] = answer.data?.[key] ?? []
  return {}
}

/** The dictionaries on their way to templates and forms. */
const underWay = new Map<string, Promise<Failure>>()
/** Those that the next request asks for, all that one drawing needs. */
let next: string[] = []
/** Those whose refusal the user has been told. What is drawn again meanwhile doesn't ask, and tell, again. */
const refused = new Set<string>()

async function requestNext(): Promise<Failure> {
  await Promise.resolve()
  const keys = next
  next = []
  const outcome = await request(keys)
  for (const key of keys) underWay.delete(key)
  return outcome
}

/** Asks for a dictionary, together with the others that are wanted at the same moment. */
function want(key: string): Promise<Failure> {
  let outcome = underWay.get(key)
  if (!outcome) {
    outcome = next.length ? underWay.get(next[0]!)! : requestNext()
    underWay.set(key, outcome)
    next.push(key)
  }
  return outcome
}

/** For forms, whose choices have to be there before anything is chosen; or why they can't be had. */
export async function dictItems(key: string): Promise<DictItem[] | string> {
  const { failure } = pageDictValues[key] ? {} : await want(key)
  return pageDictValues[key] ?? failure ?? networkError()
}

/** The user asks for something anew: so are the dictionaries that were refused before. */
export const retryDicts = (): void => refused.clear()

type Show = (items: DictItem[]) => unknown

/** What is made of a dictionary, in its place on the page. */
class DictPart extends UntilDirective<unknown> {
  override update(part: ChildPart, [key, show]: [string, Show]): unknown {
    const items = pageDictValues[key]
    if (items || refused.has(key)) return super.update(part, [show(items ?? [])])
    const loaded = want(key).then(({ failure, isLost }) => {
      // Nobody misses it in a form that isn't open, or in rows that are gone.
      if (failure && part.parentNode.isConnected) {
        if (!isLost) refused.add(key)
        alert(failure)
      }
      return show(pageDictValues[key] ?? [])
    })
    return super.update(part, [loaded, show([])])
  }
}
const dictPart = directive(DictPart)

/**
 * For templates: what `show` makes of a dictionary's items. It loads the dictionary where that is still to be done;
 * until then `show` gets no items. A failure is told once something that needs the dictionary stands on the page: where
 * the records are missing, too, the place of the records says so already.
 */
export function withDict(key: string, show: Show): unknown {
  // Together with the records, whose rows then have their names at once.
  if (!pageDictValues[key] && !refused.has(key)) want(key)
  return dictPart(key, show)
}

/** For templates: the name of a code, and the code itself as long as nobody knows one. */
export const dictName = (key: string, code: unknown): unknown =>
  withDict(key, (items) => nameIn(items, code))

const built = new WeakSet<Element>()

/** Builds the choices of all dictionaries given. What the user has chosen in them before stays chosen. */
export function renderDicts(dicts: Dicts, beforeRender?: () => void): void {
  for (const block of blocks()) {
    const items = dicts[attribute(block, 'dictKey')]
    const isAgain = built.has(block)
    // Without a type it is a place for a name, which may stand there by now.
    if (!items || (isAgain && !block.hasAttribute('type'))) continue
    const chosen = isAgain ? chosenIn(block) : attribute(block, 'defaultValue')
    const choices = document.createDocumentFragment()
    render(choicesOf(block, items), choices)
    block.textContent = ''
    block.append(choices)
    block.onchange = () => markChosen(block)
    built.add(block)
    if (isAgain || chosen) choose(block, chosen)
  }
  beforeRender?.()
}

function choicesOf(block: Element, items: DictItem[]): TemplateResult | TemplateResult[] {
  const name = attribute(block, 'property')
  const type = attribute(block, 'type')
  const disabled = block.hasAttribute('disabled')
  if (type === 'select') {
    const first = block.getAttribute('defaultName')
    return html`<select class="form-control" name=${name} require=${block.hasAttribute('require') ? 'true' : nothing} ?disabled=${disabled}>${
      first === null
        ? nothing
        : html`<option value=${attribute(block, 'defaultValue')}>${first}</option>`
    }${items.map(({ dictValue, dictName }) => html`<option value=${dictValue}>${dictName}</option>`)}</select>`
  }
  if (type !== 'checkbox' && type !== 'radio') return []
  return items.map(
    ({ dictValue, dictName }) =>
      html`<label class="dict-label"><input type=${type} class=${type === 'radio' ? 'minimal' : nothing} name=${name} value=${dictValue} ?disabled=${disabled}> ${dictName}</label> `,
  )
}

const fieldsOf = (block: Element) => [...block.querySelectorAll<Field>('input, select')]

function chosenIn(block: Element): unknown {
  const fields = fieldsOf(block)
  return fields[0] instanceof HTMLSelectElement
    ? fields[0].value
    : fields.filter((field) => (field as HTMLInputElement).checked).map((field) => field.value)
}

function choose(block: Element, value: unknown): void {
  for (const field of fieldsOf(block)) setField(field, value)
  markChosen(block)
}

/** The label of a ticked choice can look different. */
function markChosen(block: Element): void {
  for (const label of block.querySelectorAll('.dict-label')) {
    const { checked } = label.querySelector('input')!
    label.classList.toggle('checked', checked)
    label.setAttribute('aria-checked', String(checked))
  }
}

/** Selects in the built choices what a record holds. */
export function setDictState(record: object): void {
  const values = record as Record<string, unknown>
  for (const block of blocks()) {
    const name = attribute(block, 'property')
    if (name in values) choose(block, values[name])
  }
}

function nameIn(items: DictItem[], code: unknown): string {
  const text = String(code ?? '')
  return items.find((item) => String(item.dictValue) === text)?.dictName ?? text
}

/** Puts names in place of the codes that the markup's display elements with a `dictKey` show. */
export function translateDict(): void {
  for (const element of document.querySelectorAll('[dictKey]:not([type])')) {
    const code = element.textContent!.trim()
    const name = nameIn(pageDictValues[attribute(element, 'dictKey')] ?? [], code)
    if (name !== code) element.textContent = name
  }
}
