// A record among others.
import { html, nothing, type TemplateResult } from '#kit'
import type { Field, Name } from './field'
import { textsOf } from './opening'

/**
 * What the row of a list holds: one field as its title, and a line for each of the others of which something is known,
 * with the labels of the record's table. Unless some are named, these are all of the table.
 */
export function listRow<T extends object>(
  fields: Field<T>[],
  title: Name<T>,
  ...others: Name<T>[]
): (record: T) => TemplateResult {
  const fieldOf = (name: Name<T>) =>
    fields.find((field) => field.name === name) ?? fields.find(({ shows }) => shows === name)
  const all = fields.flatMap(({ name, read }) => (name && read && name !== title ? [name] : []))
  const named = others.length ? others : all
  return (record) => {
    const values = textsOf<T>(record)
    const read = (name: Name<T>) => fieldOf(name)?.read?.(values, record)
    const line = (name: Name<T>) => {
      const value = read(name)
      return value && value !== nothing ? html`<p>${fieldOf(name)!.label} ${value}</p>` : nothing
    }
    return html`<div>
      <h2>${read(title)}</h2>
      ${named.map(line)}
    </div>`
  }
}
