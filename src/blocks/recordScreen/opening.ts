// What a screen of a record has to know before it shows anything.
import { html, nothing, render, stateBox, type TemplateResult } from '#kit'
import { type Answer, loadRecord, networkError, UrlParam } from '#runtime'
import type { Field, Values } from './field'

export interface RecordSource<T> {
  /** The table that all screens of the record share. */
  fields: Field<T>[]
  /** The call that answers the record; what the screen's address says is sent along. */
  load?: string
  /** Sent besides. */
  params?: Record<string, unknown>
}

/** A record as a form holds it. Records within it have a point in their names. */
function textsOf(record: object, within = ''): Record<string, string> {
  const texts: Record<string, string> = {}
  for (const [key, value] of Object.entries(record)) {
    const name = within + key
    if (value === null || value === undefined) continue
    if (Array.isArray(value)) texts[name] = value.join(',')
    else if (typeof value === 'object') Object.assign(texts, textsOf(value, `${name}.`))
    else texts[name] = String(typeof value === 'boolean' ? Number(value) : value)
  }
  return texts
}

/**
 * Loads the record and what its fields need. Until all of it is there the screen says so and shows nothing else, so that
 * nothing can be saved that was never known; `again` is for the button beside a failure.
 */
export async function open<T extends object>(
  { fields, load, params }: RecordSource<T>,
  again: () => unknown,
): Promise<Values<T> | undefined> {
  const main = document.querySelector('main')!
  // The mark of the release is no business of the server.
  const { _, ...address } = UrlParam.texts()
  const [answer, ...prepared] = await Promise.all([
    load ? loadRecord(main, load, { ...address, ...params }, again) : ({ data: {} } as Answer),
    ...fields.map((field) => field.prepare?.() ?? true),
  ])
  if (!answer) return undefined
  if (prepared.includes(false)) {
    render(stateBox('failed', networkError(), again), main)
    return undefined
  }
  return { ...address, ...textsOf(answer.data) } as Values<T>
}

/** The fields in their cards, each with a heading or without one; a card without rows isn't there. */
export function cards<T>(
  fields: Field<T>[],
  row: (field: Field<T>) => TemplateResult | typeof nothing,
): TemplateResult {
  const groups: { heading?: string; rows: TemplateResult[] }[] = [{ rows: [] }]
  for (const field of fields) {
    const drawn = field.isSection ? nothing : row(field)
    if (field.isSection) groups.push({ heading: field.label, rows: [] })
    else if (drawn !== nothing) groups[groups.length - 1]!.rows.push(drawn as TemplateResult)
  }
  return html`${groups
    .filter(({ rows }) => rows.length)
    .map(
      ({ heading, rows }) =>
        html`<section class="card">
          ${heading ? html`<h3>${heading}</h3>` : nothing}${rows}
        </section>`,
    )}`
}
