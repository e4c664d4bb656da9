// What rows tell of their fields: a query is known, and can be put into words, before anybody has drawn its panel. Most
// are never opened, and a slow phone notices.
import type { TemplateResult } from '#kit'

export interface RowField {
  /** Under which it is sent. */
  name: string
  /** What it holds until somebody fills it in. */
  begins?: string | number
  /** It holds the key of something that was chosen, whose name stands in the field of this id. */
  shownIn?: string
  /** That name is sent, too. */
  sendsName?: boolean
  /** What people call its values, or the key of the dictionary that says so. */
  choices?: { value: string | number; text: string }[] | string
}

export interface FieldRow {
  label: string
  fields: RowField[]
  /** Its fields are sent together, or none of them. */
  isWhole?: boolean
}

export const toldBy = new WeakMap<object, FieldRow>()

/** For each row that can stand in a query panel. */
export function tells(row: TemplateResult, told: FieldRow): TemplateResult {
  toldBy.set(row, told)
  return row
}
