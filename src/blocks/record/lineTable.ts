// The lines of a record as a table: the head stays in view, numbers stand below each other, sums below them all.
import { html, nothing, type TemplateResult } from '#kit'
import { addAmounts, t, toFixed } from '#runtime'

export interface Column<T> {
  title: string
  value: (row: T) => unknown
  /** Whole numbers, or amounts with two decimals. */
  kind?: 'count' | 'amount'
  /** What the last row says: the numbers added up, or a total that the record has of its own. */
  sum?: boolean | number
  /** Class of its title. */
  css?: string
  /** Class of its numbers. */
  numberCss?: string
}

export interface TableOptions<T> {
  id?: string
  /** Class of a row, for example `bad`. */
  css?: (row: T) => string
  /** The address that a tap on a row opens. */
  open?: (row: T) => string | undefined
  /** What the row with the sums is called. */
  sumTitle?: string
}

export function lineTable<T>(
  rows: T[],
  columns: Column<T>[],
  { id, css, open, sumTitle = t('common.lblSum') }: TableOptions<T> = {},
): TemplateResult {
  const show = (value: unknown, { kind }: Column<T>) =>
    kind === 'amount' && value !== '' && !Number.isNaN(Number(value))
      ? toFixed(Number(value), 2)
      : value
  const cell = ({ kind, numberCss = '' }: Column<T>) => (kind ? `amount ${numberCss}` : nothing)
  const hasSum = ({ sum }: Column<T>) => sum !== undefined && sum !== false
  const sumOf = (column: Column<T>) =>
    show(column.sum === true ? addAmounts(rows.map(column.value)) : column.sum, column)
  return html`<div class="table-scroll">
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
              ${columns.map((column) => html`<td class=${cell(column)}>${show(column.value(row), column)}</td>`)}
            </tr>`,
        )}
      </tbody>
      ${
        columns.some(hasSum)
          ? html`<tfoot>
              <tr>
                ${columns.map(
                  (column, index) =>
                    html`<td class=${cell(column)}>
                      ${hasSum(column) ? sumOf(column) : index ? nothing : sumTitle}
                    </td>`,
                )}
              </tr>
            </tfoot>`
          : nothing
      }
    </table>
  </div>`
}
