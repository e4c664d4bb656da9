// What a screen of a record has to know before it shows anything, and the cards that it shows it in.
import { alert, html, nothing, render, stateBox, type TemplateResult } from '#kit'
import {
  type Answer,
  askAside,
  distinct,
  loadList,
  loadPossibleRecord,
  loadRecord,
  type Tell,
  UrlParam,
} from '#runtime'
import type { Field, Screen, Values } from './field'

export interface RecordSource<T> {
  /** The table that all screens of the record share. */
  fields: Field<T>[]
  /** The call that answers the record. */
  load?: string
  /** There may be none yet: the form begins empty then. */
  mayLack?: boolean
  /** It only helps to fill the form in: where the server doesn't tell, that begins empty. */
  isAside?: boolean
  /** The answer's `data` can be empty: a list without rows, or all that is needed stands beside it. */
  mayBeEmpty?: boolean
  /** What it is asked for: the `id` in the screen's address unless told otherwise, or all that this says without one. */
  params?: Record<string, unknown>
  /**
   * The record in the answer, where it isn't just its `data`; or what to say in its place, where it is none for here. On an
   * open form there is no such place: a record that can become one has to be told of here, too.
   */
  take?: (answer: Answer) => object | string
}

export interface OpenedRecord<T> {
  record: T
  values: Values<T>
}

/** The fields of one screen. What is said of a section holds for everything that stands in it. */
export function fieldsOn<T>(screen: Screen, fields: Field<T>[]): Field<T>[] {
  let section: Field<T> | undefined
  const isOn = (field?: Field<T>) => field?.on?.includes(screen) ?? true
  return fields.flatMap((field) => {
    if (field.isSection) section = field
    if (!isOn(field) || !isOn(section)) return []
    // Under another key a changed record would take the place of another one.
    const own = screen === 'edit' && field.name === 'id' ? { ...field, fixed: true } : field
    const all = section?.when
    if (!all || field.isSection) return [own]
    return [{ ...own, when: (values) => all(values) && (field.when?.(values) ?? true) }]
  })
}

const isRecord = (value: unknown) => typeof value === 'object' && value !== null

/** A record as a form holds it. Records within it have a point in their names; lists of records are no texts. */
export function textsOf<T>(record: object, within = ''): Values<T> {
  const texts: Record<string, string> = {}
  for (const [key, value] of Object.entries(record)) {
    const name = within + key
    if (value === null || value === undefined) continue
    if (Array.isArray(value)) {
      if (!value.some(isRecord)) texts[name] = value.join(',')
    } else if (typeof value === 'object') Object.assign(texts, textsOf(value, `${name}.`))
    // Servers and forms write line breaks in their own way.
    else
      texts[name] = String(typeof value === 'boolean' ? Number(value) : value).replace(
        /\r\n/g,
        '\n',
      )
  }
  return texts as Values<T>
}

function asked<T>({ params }: RecordSource<T>): object {
  const { id, ...others } = UrlParam.texts()
  return params ?? (id ? { id } : others)
}

/** How the record stands by now; nothing where the server doesn't tell, which nobody has to know. */
export async function latestAnswer<T>(source: RecordSource<T>): Promise<Answer | undefined> {
  if (!source.load) return undefined
  const answer = await askAside(source.load, asked(source))
  return answer?.data ? answer : undefined
}

async function answerFor<T>(
  source: RecordSource<T>,
  main: HTMLElement,
  again: () => unknown,
  tell: Tell,
): Promise<Answer | undefined> {
  const { load, mayLack, isAside, mayBeEmpty } = source
  if (!load) return { state: 0, data: {} }
  const query = asked(source)
  if (isAside) return (await askAside(load, query)) ?? { state: 0, data: undefined }
  if (mayLack) return loadPossibleRecord(main, load, query, again)
  if (mayBeEmpty) return loadList(main, load, query, again)
  return loadRecord(main, load, query, again, tell)
}

/**
 * Loads the record, and what its fields offer to choose from. Until the record is there the screen says so and shows
 * nothing else, so that nothing can be saved that was never known; `again` is for the button beside a failure. `tell`
 * takes the place of the alert when another record stands there already. An answer that has come already isn't asked for.
 */
export async function openRecord<T extends object>(
  source: RecordSource<T>,
  again: () => unknown,
  tell: Tell = (message) => alert(message),
  answered?: Answer,
): Promise<OpenedRecord<T> | undefined> {
  const { fields, load, take = ({ data }) => data ?? {} } = source
  const main = document.querySelector('main')!
  const address = UrlParam.texts()
  const loading = answered ? Promise.resolve(answered) : answerFor(source, main, again, tell)
  // The record may be there before the choices of its fields.
  loading.then((answer) => {
    const isBlank = !main.querySelector(':scope > :not(.state-box)')
    if (answer && isBlank) render(stateBox('loading'), main)
  })
  const [answer, ...failures] = await Promise.all([
    loading,
    // What they offer is known by then.
    ...(answered ? [] : fields.map((field) => field.prepare?.(loading))),
  ])
  if (!answer) return undefined
  // Several can want for the same reason.
  const told = distinct(failures.flatMap((failure) => failure ?? []))
  if (told.length) alert(told)
  await Promise.all(fields.map((field) => field.complete?.(answer)))
  const taken = take(answer)
  if (typeof taken === 'string') {
    if (!answered) render(stateBox('empty', taken), main)
    return undefined
  }
  const record = taken as T
  // A new record begins with what the address says. To one that is there already it adds keys, and nothing that is seen.
  const isVisibleField = (key: string) =>
    fields.some(({ name, shows, input }) => input && (name === key || shows === key))
  const isNew = !load || !answer.data
  const known = Object.entries(address).filter(([key]) => isNew || !isVisibleField(key))
  return { record, values: { ...Object.fromEntries(known), ...textsOf<T>(record) } }
}

export const isVisible = <T>({ when }: Field<T>, values: Values<T>): boolean =>
  when?.(values) ?? true

/**
 * The fields in their cards, each with a heading or without one; a card of which nothing is seen is hidden.
 * What is more than a field has cards of its own, and stands between the others.
 */
export function cards<T>(
  fields: Field<T>[],
  values: Values<T>,
  row: (field: Field<T>) => TemplateResult | typeof nothing,
): TemplateResult {
  const groups: { heading?: string; rows: unknown[]; isVisible: boolean; isPart: boolean }[] = []
  for (const field of fields) {
    const isPart = !!field.part || field.look === 'card'
    const last = groups[groups.length - 1]
    const isNew = field.isSection || isPart || !last || last.isPart
    const group = isNew ? { rows: [], isVisible: false, isPart } : last
    if (isNew) groups.push(group)
    if (field.isSection) {
      group.heading = field.label
      continue
    }
    const drawn = row(field)
    group.rows.push(drawn)
    group.isVisible ||= drawn !== nothing && isVisible(field, values)
  }
  return html`${groups.map(({ heading, rows, isVisible, isPart }) =>
    isPart
      ? rows
      : html`<section class="card" ?hidden=${!isVisible}>
            ${heading ? html`<h3>${heading}</h3>` : nothing}${rows}
          </section>`,
  )}`
}
