// The lines of a record as a table: the head stays in view, numbers stand below each other, sums below them all.
import { html, nothing, type TemplateResult } from '#kit'
import { addAmounts, t, toFixed } from '#runtime'

export interface Column<T> {
  title: string
  value: (row: T) => unknown
  /** Whole numbers, or amounts with two decimals. */
  kind?: 'count' | 'amount'
  /** What the last row says: the numbers added up (`true`), or a total of the record's own. */
  sum?: unknown
  /** Class of its title. */
  css?: string
  /** Class of its numbers. */
  numberCss?: string
}

interface TableOptions<T> {
  id?: string
  /** Class of a row, for example `bad`. */
  css?: (row: T) => string
  /** The address that a tap on a row opens. */
  open?: (row: T) => string | undefined
}

/** As a cell shows it: amounts have two decimals, and a number that the server leaves out is 0. What nobody knows is ''. */
export function shownValue<T>(value: unknown, { kind }: Column<T>): unknown {
  const told = kind ? (value ?? 0) : value
  const isAmount = kind === 'amount' && told !== '' && !Number.isNaN(Number(told))
  return isAmount ? toFixed(Number(told), 2) : told
}

const cssOf = <T>({ kind, numberCss = '' }: Column<T>) => (kind ? `amount ${numberCss}` : nothing)

/** The foot of a table, where a column has a sum. */
export function sumRow<T>(rows: T[], columns: Column<T>[]): TemplateResult | typeof nothing {
  const hasSum = ({ sum }: Column<T>) => sum !== undefined && sum !== false
  const sumOf = (column: Column<T>) =>
    shownValue(column.sum === true ? addAmounts(rows.map(column.value)) : column.sum, column)
  if (!columns.some(hasSum)) return nothing
  return html`<tfoot>
    <tr>
      ${columns.map(
        (column, index) =>
          html`<td class=${cssOf(column)}>
            ${hasSum(column) ? sumOf(column) : index ? nothing : t('common.lblSum')}
          </td>`,
      )}
    </tr>
  </tfoot>`
}

export function lineTable<T>(
  rows: T[],
  columns: Column<T>[],
  { id, css, open }: TableOptions<T> = {},
): TemplateResult {
  return html`<div class="table-scroll" tabindex="0">
    <table>
      <thead>
        <tr>
          ${columns.map(
            ({ title, kind, css = '' }) =>
              html`<th class="${css} ${kind ? 'amount' : ''}">${title}</th>`,
          )}
        </tr>
      </thead>
      <tbody id=${id ?? nothing}>
        ${rows.map(
          (row) =>
            html`<tr class=${css?.(row) || nothing} url=${open?.(row) ?? nothing}>
              ${columns.map((column) => html`<td class=${cssOf(column)}>${shownValue(column.value(row), column)}</td>`)}
            </tr>`,
        )}
      </tbody>
      ${sumRow(rows, columns)}
    </table>
  </div>`
}
