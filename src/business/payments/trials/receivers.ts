/*
 * Keeps a growing table of text inputs, one card for each row and one input for each column, which
 * joins a record form as one of its parts. Typing writes straight into `rows`, from which the
 * view, `fields` and `draft` all read. Adding or restoring rows also calls the function handed
 * over in `begin`, while typing doesn't.
 */
import type { FormPart } from '#blocks/recordScreen'
import { html, live } from '#kit'
import { t } from '#runtime'

export interface ReceiverField {
  name: string
  label: string
  isAmount?: boolean
}

/** Those who get a part of the money. There can be any number of them. */
export class Receivers implements FormPart {
  private rows: string[][] = [[]]
  private changed: () => void = () => {}

  constructor(
    private readonly columns: ReceiverField[],
    private readonly addText: string,
  ) {}

  begin(changed: () => void): void {
    this.changed = changed
  }

  view = () =>
    html`${this.rows.map((_, row) => html`<section class="card">${this.columns.map((_, column) => this.field(row, column))}</section>`)}
      <button type="button" class="btn btn-wide" @click=${this.add}>${this.addText}</button>`

  private field(row: number, column: number) {
    const { name, label, isAmount } = this.columns[column]!
    const id = `${name}${row}`
    const keep = ({ target }: Event) => {
      this.rows[row]![column] = (target as HTMLInputElement).value
    }
    // Typing draws nothing anew, so `live` compares with what stands in the input: otherwise text
    // typed since the last drawing could survive `clear`.
    return html`<div class="row">
      <label for=${id}>${label}</label>
      <input
        id=${id}
        autocomplete="off"
        placeholder=${t('record.phEnter', { label })}
        inputmode=${isAmount ? 'decimal' : 'text'}
        validateType=${isAmount ? 'amount' : ''}
        .value=${live(this.rows[row]![column] ?? '')}
        @input=${keep}
      />
    </div>`
  }

  private add = (): void => {
    this.rows.push([])
    this.changed()
  }

  /** The names repeat in the order of the rows; the server puts them together by their place. */
  get fields(): Record<string, string | string[]> {
    // The first row stays even when it is empty, so every column is sent; later empty rows are
    // dropped whole.
    const filled = this.rows.filter((row, index) => !index || row.some(Boolean))
    return Object.fromEntries(
      this.columns.map(({ name }, column) => {
        // An empty cell stays as '' to keep the places aligned: rows [a, 5] and [b] give [a, b]
        // and [5, ''].
        const values = filled.map((row) => row[column]?.trim() ?? '')
        // A single row sends plain strings instead of lists.
        return [name, values.length > 1 ? values : values[0]!]
      }),
    )
  }

  get draft(): string[][] | undefined {
    return this.rows.some((row) => row.some(Boolean)) ? this.rows : undefined
  }

  restore(rows: string[][]): void {
    this.rows = rows
    this.changed()
  }

  clear(): void {
    this.rows = [[]]
  }
}
