// A large table from definitions of its columns: they can share heads, rows can belong together. Head, first columns
// and sums stay in view.
import { type Column, shownValue, sumRow } from '#blocks/record'
import { html, nothing, type TemplateResult } from '#kit'
import './report.css'

export interface ReportColumn<Row> extends Column<Row> {
  /** A common head of columns that stand beside each other. */
  group?: string
  /** Stays in view beside all others, this many pixels wide. Such columns come first. */
  pinned?: number
  /** What people mostly come to see: on a phone held upright it comes next to the pinned ones. */
  matters?: boolean
  /** One cell for all rows of a band, with what the first one says. */
  spans?: boolean
  /** Class of a cell, for example by a limit that its number passes. */
  look?: (row: Row) => string | undefined
  /** The address that a tap on the cell opens. */
  open?: (row: Row) => string | undefined
}

/** Rows that belong together. */
export interface Band<Row> {
  /** Stands in a row of its own above them. */
  title?: unknown
  rows: Row[]
}

export interface Report<Row> {
  /** Stands above the heads. */
  title?: string
  columns: ReportColumn<Row>[]
  bands: Band<Row>[]
  /** The address that a tap on a row opens. */
  open?: (row: Row) => string | undefined
  /** What the last row says, across all columns; the sums of the columns otherwise. */
  closing?: unknown
}

interface Placed<Row> {
  column: ReportColumn<Row>
  style: string | typeof nothing
  css: string
}

const UPRIGHT_PHONE = '(max-width: 480px)'

/** Each column in its place; the pinned ones know how many pixels stand left of them. */
function place<Row>(columns: ReportColumn<Row>[]): Placed<Row>[] {
  let left = 0
  return columns.map((column) => {
    const { pinned, kind } = column
    const css = `${kind ? 'amount' : ''} ${pinned ? 'pinned' : ''}`
    if (!pinned) return { column, css, style: nothing }
    const style = `left: ${left}px; min-width: ${pinned}px; max-width: ${pinned}px`
    left += pinned
    return { column, css, style }
  })
}

function forPhone<Row>(columns: ReportColumn<Row>[]): ReportColumn<Row>[] {
  const rank = ({ pinned, matters }: ReportColumn<Row>) => (pinned ? 0 : matters ? 1 : 2)
  return [...columns].sort((a, b) => rank(a) - rank(b))
}

/** Heads over several columns; where there are none, no row is needed. */
function groupHeads<Row>(placed: Placed<Row>[]): TemplateResult | typeof nothing {
  if (!placed.some(({ column }) => column.group)) return nothing
  const pinned = placed.filter(({ column }) => column.pinned)
  const heads: { group?: string; span: number }[] = []
  for (const { column } of placed.slice(pinned.length)) {
    const last = heads[heads.length - 1]
    if (last && last.group === column.group) last.span++
    else heads.push({ group: column.group, span: 1 })
  }
  const left = pinned.reduce((sum, { column }) => sum + column.pinned!, 12)
  return html`<tr class="groups">
    ${pinned.map(({ css, style }) => html`<th class=${css} style=${style}></th>`)}
    ${heads.map(
      ({ group, span }) =>
        html`<th colspan=${span}><span style="left: ${left}px">${group}</span></th>`,
    )}
  </tr>`
}

interface TableOptions {
  id?: string
  /** All columns in the order of their definitions, whatever the screen. */
  isForPaper?: boolean
}

export function reportTable<Row>(
  { title, columns, bands, open, closing }: Report<Row>,
  { id, isForPaper = !matchMedia(UPRIGHT_PHONE).matches }: TableOptions = {},
): TemplateResult {
  const shown = isForPaper ? columns : forPhone(columns)
  const placed = place(shown)
  const cell = (
    row: Row,
    index: number,
    { rows }: Band<Row>,
    { column, css, style }: Placed<Row>,
  ) =>
    column.spans && index
      ? nothing
      : html`<td
          class="${css} ${column.numberCss ?? ''} ${column.look?.(row) ?? ''}"
          style=${style}
          rowspan=${column.spans ? rows.length : nothing}
          url=${column.open?.(row) ?? nothing}
        >${column.spans ? html`<span>${column.value(row)}</span>` : shownValue(column.value(row), column)}</td>`
  const wide = (text: unknown) => html`<th colspan=${shown.length}><span>${text}</span></th>`
  return html`<div class="table-scroll report" tabindex="0">
    <table id=${id ?? nothing}>
      <thead>
        ${title ? html`<tr class="title">${wide(title)}</tr>` : nothing} ${groupHeads(placed)}
        <tr>
          ${placed.map(
            ({ column, css, style }) =>
              html`<th class="${css} ${column.css ?? ''}" style=${style}>${column.title}</th>`,
          )}
        </tr>
      </thead>
      ${bands.map(
        (band) =>
          html`<tbody>
            ${band.title === undefined ? nothing : html`<tr class="band">${wide(band.title)}</tr>`}
            ${band.rows.map(
              (row, index) => html`<tr url=${open?.(row) ?? nothing}>
                  ${placed.map((each) => cell(row, index, band, each))}
                </tr>`,
            )}
          </tbody>`,
      )}
      ${
        closing === undefined
          ? sumRow(
              bands.flatMap(({ rows }) => rows),
              shown,
            )
          : html`<tfoot><tr class="closing">${wide(closing)}</tr></tfoot>`
      }
    </table>
  </div>`
}
