// Between records and the page: a form's fields read and filled, and a view's display elements filled.
import { sanitise } from '#kit'
import { UrlParam } from './address'
import { translateDict } from './dicts'
import { type Field, find, setField, type Target } from './elements'
import { pair, replaceFields } from './encoding'
import { previewPicture, setPicture } from './pictures'

/** What a form holds: texts under the names of its fields, lists where a name is repeated, records where it has points. */
interface FormRecord {
  [name: string]: string | string[] | FormRecord
}

/** Unlike `isJson`, takes a record that has a field named length: linen does. */
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** What a form submits, without its files. */
const entriesOf = (form: Target): [name: string, value: string][] => {
  const element = find(form)
  if (!(element instanceof HTMLFormElement)) return []
  return [...new FormData(element)].flatMap(([name, value]) =>
    typeof value === 'string' ? [[name, value.replace(/\r\n?|\n/g, '\r\n')]] : [],
  )
}

/**
 * A form as the text that it would submit: names with points, repeated ones and numbered rows ("detailList[0].qty") as
 * they stand. `more` are fields that the form lacks, or that stand in for its own.
 */
export const formFields = (form: Target, more: object = {}): string =>
  replaceFields(
    entriesOf(form)
      .map(([name, value]) => pair(name, value))
      .join('&'),
    more,
  )

/**
 * The fields of a form as they would be submitted, files left out. "a.b" is the field b of a record a.
 * A screen that names the record's type gets it so typed.
 */
export function toJSON<T extends object = FormRecord>(form: Target): T {
  const record: FormRecord = {}
  for (const [path, text] of entriesOf(form)) {
    const parts = path.split('.')
    const name = parts.pop()!
    let node = record
    for (const part of parts) {
      const next = node[part]
      node = isRecord(next) ? next : (node[part] = {})
    }
    const known = node[name]
    if (Array.isArray(known)) known.push(text)
    else node[name] = known ? [known as string, text] : text
  }
  return record as T
}

/** Sets the named fields of a form, or of the whole page, from a record; what the record lacks stays as it is. */
export function fillFormData(record: object, form?: Target): void {
  const fields = (form ? find(form) : document)?.querySelectorAll<Field>(
    'input[name], select[name], textarea[name]',
  )
  for (const field of fields ?? []) {
    let value: unknown = record
    for (const part of field.name.split('.')) {
      value = (value as Record<string, unknown> | null | undefined)?.[part]
    }
    if (value !== undefined && value !== null) setField(field, value)
  }
}

/** Shows a record in the elements whose "property" names its fields ("a.b" those of a record within it). */
export function fillNodeData(record: object, view?: Target): void {
  const elements = (view ? find(view) : document)?.querySelectorAll<HTMLElement>('[property]')
  for (const element of elements ?? []) {
    if (element.matches('[role="dict"][type]')) continue // a choice, whose fields fillFormData sets
    const [name = '', ...inner] = element.getAttribute('property')!.split('.')
    let value = (record as Record<string, unknown>)[name]
    if (inner.length) value = isRecord(value) ? value[inner.join('.')] : undefined
    if (value !== undefined && !isRecord(value)) show(element, value)
  }
  translateDict()
}

function show(element: HTMLElement, value: unknown): void {
  const text = String(value ?? '')
  const contentType = element.getAttribute('contentType')
  if (element instanceof HTMLImageElement) {
    setPicture(element, text)
  } else if (contentType === 'image') {
    // The element may hold more than pictures; only those of the record shown before make room.
    for (const old of element.querySelectorAll('[data-filled]')) old.remove()
    // The comma within a data address separates nothing.
    for (const address of text.match(/data:[^,]*,[^,]*|[^,]+/g) ?? []) {
      const picture = previewPicture(address)
      picture.dataset.filled = ''
      element.append(picture)
    }
  } else if (contentType === 'html') {
    sanitise(text).then((markup) => {
      element.innerHTML = markup
    })
  } else if (!Array.isArray(value)) {
    element.textContent = text
    if (text.includes('\n')) element.style.whiteSpace = 'pre-line'
  }
}

/**
 * Puts the page's query values into the inputs that hold a parameter's name as their preset value. No screen calls this
 * today.
 */
export function fillUrlParam(): void {
  const params = UrlParam.params()
  for (const field of document.querySelectorAll('input')) {
    const value = params[field.defaultValue]
    if (value !== undefined) field.value = String(value)
  }
}
