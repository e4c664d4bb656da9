/*
 * Renders the groups as one wide table with a row for each order. The fixed figures come first,
 * then a cell for each month. Header and body are built from the same `figures` and month lists,
 * so a column added to either list appears in both.
 */
import { html, nothing, type TemplateResult } from '#kit'
import { format, t, toFixed } from '#runtime'
import { type ReportGroup, type ReportRow, reportMonths } from './report'
import './reportTable.css'

const text = (key: string) => t(`facOrderReport.${key}`)
/**
 * A missing amount, or one that is no number, is shown as zero.
 */
const money = (amount: unknown) => toFixed(Number(amount) || 0, 2)

/** What is told of an order before its months. */
const figures: [key: string, read: (row: ReportRow) => unknown][] = [
  ['thId', ({ order }) => order.id],
  ['thDate', ({ order }) => String(order.createTime).split(' ')[0]],
  ['thTotal', ({ order }) => money(order.totalAmount)],
  ['thFirst', ({ first }) => (first === undefined ? '' : money(first))],
  ['thMonthCount', ({ order }) => order.monthCount],
  ['thMonthly', ({ monthly }) => money(monthly)],
  ['thPaid', ({ paid }) => money(paid)],
  ['thOpen', ({ open }) => money(open)],
  ['thPayDay', ({ payDay }) => payDay],
]

/** `today` is when the screen was opened. It is exported as it stands here. */
export function reportTable(groups: ReportGroup[], today: Date, id: string): TemplateResult {
  const months = reportMonths(today)
  const cells = (row: ReportRow) =>
    months.map((month) => {
      // A month without instalments has no entry; it still gets an empty cell, or later amounts
      // would slide under the wrong month.
      const { amount, look } = row.months[month] ?? {}
      return html`<td class="amount ${look ?? ''}">${amount === undefined ? '' : money(amount)}</td>`
    })
  // Only the buyer's first row holds the name, spanning all of its rows. With two orders the
  // second row starts at the order number, so the rows of a group must stay together.
  const line = (row: ReportRow, index: number, { name, rows }: ReportGroup) =>
    html`<tr class=${index ? nothing : 'begins'}>
      ${index ? nothing : html`<td rowspan=${rows.length}>${name}</td>`}
      ${figures.map(([, read]) => html`<td class="amount">${read(row)}</td>`)} ${cells(row)}
    </tr>`
  // The title spans the buyer's column, the nine figures and the months. Month headings subtract 1
  // because Date counts from zero: "2026-07" becomes `new Date(2026, 6)`.
  return html`<div class="table-scroll order-report">
    <table id=${id}>
      <thead>
        <tr class="begins">
          <th colspan=${1 + figures.length + months.length}>
            <span>${format(today, text('txtDay'))}${text('txtTitle')}</span>
          </th>
        </tr>
        <tr class="begins">
          <th>${text('thBuyer')}</th>
          ${figures.map(([key]) => html`<th class="amount">${text(key)}</th>`)}
          ${months.map((month) => html`<th class="amount">${format(new Date(Number(month.slice(0, 4)), Number(month.slice(5)) - 1), text('txtMonth'))}</th>`)}
        </tr>
      </thead>
      <tbody>
        ${groups.map((group) => group.rows.map((row, index) => line(row, index, group)))}
      </tbody>
    </table>
  </div>`
}
