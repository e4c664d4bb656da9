// What can be asked for, as a value: texts by the names of the fields that a query panel has, and of what an address adds.
// What was chosen from others stands there twice: its key, and the name that people read.
import { type FieldRow, type RowField, toldBy } from '#blocks/form'
import { plainLabel } from '#blocks/record'
import type { TemplateResult } from '#kit'
import { dictName, distinct, t } from '#runtime'

export type Query = Record<string, string>

/** Of what an address can name, what it does. */
export const given = (presets: Record<string, unknown> = {}): Query =>
  Object.fromEntries(
    Object.entries(presets)
      .filter(([, value]) => value !== undefined && value !== null && value !== '')
      .map(([name, value]) => [name, String(value)]),
  )

/** What the rows of a panel have told of themselves. */
export function rowsIn(template: unknown): FieldRow[] {
  if (typeof template !== 'object' || template === null) return []
  const row = toldBy.get(template)
  if (row) return [row]
  const parts = Array.isArray(template) ? template : (template as Partial<TemplateResult>).values
  return parts?.flatMap(rowsIn) ?? []
}

type Chosen = RowField & { shownIn: string }

const fieldsIn = (rows: FieldRow[]): RowField[] => rows.flatMap(({ fields }) => fields)
const chosenIn = (rows: FieldRow[]): Chosen[] =>
  fieldsIn(rows).filter((field): field is Chosen => field.shownIn !== undefined)

/** What a page begins with: all of its fields, and what it is narrowed to. */
export function firstQuery(rows: FieldRow[], presets?: Record<string, unknown>): Query {
  const query: Query = {}
  for (const { name, begins = '', shownIn } of fieldsIn(rows)) {
    if (shownIn) query[shownIn] = ''
    query[name] = String(begins)
  }
  return { ...query, ...given(presets) }
}

/** Something else besides. The name of what was chosen before goes with its key. */
export function changed(rows: FieldRow[], query: Query, more: Query): Query {
  const names = chosenIn(rows).flatMap(({ name, shownIn }) => (name in more ? [[shownIn, '']] : []))
  return { ...query, ...Object.fromEntries(names), ...more }
}

/** Of what goes only together, something is missing. */
const isPartial = ({ fields, isWhole }: FieldRow, query: Query): boolean =>
  !!isWhole && fields.some(({ name }) => !query[name])

/** What the server is sent of it: the names are for people. */
export function sentOf(rows: FieldRow[], query: Query): Query {
  const partial = rows.filter((row) => isPartial(row, query))
  const unsent = [
    ...chosenIn(rows).flatMap(({ shownIn, sendsName }) => (sendsName ? [] : [shownIn])),
    ...fieldsIn(partial).map(({ name }) => name),
  ]
  return Object.fromEntries(Object.entries(query).filter(([name]) => !unsent.includes(name)))
}

/** An address names a customer by its key; whatever has the same key, too, tells how people call it. */
export function named(rows: FieldRow[], query: Query, records: object[]): Query {
  const names = chosenIn(rows).flatMap(({ name, shownIn }) => {
    if (!query[name] || query[shownIn]) return []
    const known = (records as Record<string, unknown>[]).find(
      (record) => record[shownIn] && String(record[name]) === query[name],
    )
    return known ? [[shownIn, String(known[shownIn])]] : []
  })
  return names.length ? { ...query, ...Object.fromEntries(names) } : query
}

/** As fields show it: the name of a key that nobody has told yet is still more than nothing. */
export function shown(rows: FieldRow[], query: Query): Query {
  const names = chosenIn(rows).flatMap(({ name, shownIn }) =>
    query[name] && !query[shownIn] ? [[shownIn, t('list.given')]] : [],
  )
  return { ...query, ...Object.fromEntries(names) }
}

function textOf({ choices }: RowField, value: string): unknown {
  if (!choices || !value) return value
  if (typeof choices === 'string') return dictName(choices, value)
  return choices.find((choice) => String(choice.value) === value)?.text ?? value
}

/** Other rows offer the same words, like "yes": alone they don't say what is meant. */
const isAmbiguous = (rows: FieldRow[], { choices }: RowField, text: unknown): boolean =>
  !!choices &&
  fieldsIn(rows).filter(({ choices: others }) =>
    typeof others === 'string'
      ? others === choices
      : others?.some((choice) => choice.text === text),
  ).length > 1

/** As people say it: a text for each row that narrows it. */
export function textsOf(rows: FieldRow[], query: Query): unknown[] {
  const texts = shown(rows, query)
  return rows.flatMap((row) => {
    const { label, fields } = row
    const parts = fields.map((field) => textOf(field, texts[field.shownIn ?? field.name] ?? ''))
    if (!parts.some(Boolean)) return []
    if (isPartial(row, query)) return [t('list.oneDate')]
    // One day is one date.
    const [text] = parts.length > 1 ? [distinct(parts).join(' – ').trim()] : parts
    // A number alone doesn't say what it counts.
    if (/^[\d. –]+$/.test(String(text)) || isAmbiguous(rows, fields[0]!, text))
      return [`${plainLabel(label)} ${text}`]
    // A hundred chips that were read are no heading.
    return [typeof text === 'string' && text.length > 60 ? `${text.slice(0, 60)}…` : text]
  })
}
