// What everybody earns, and how much that is of the company's income.

import { figures } from '#blocks/record'
import { type ReportColumn, reportTable } from '#blocks/report'
import { ratio } from '#business/reports'
import { html, stateBox, type TemplateResult } from '#kit'
import { money, t } from '#runtime'

const text = (key: string) => t(`showRptSalaryInfo.${key}`)

/**
 * The least that a row needs. Callers may pass richer rows: `Row` keeps their type, so that the
 * columns in `more` can read the rest.
 */
export interface PayrollRow {
  nickname: string
  amount: number
}

interface Sums {
  /** Whose salaries, and of when: longer than a title bar holds. */
  title: unknown
  /**
   * Whatever isn't a number counts as 0 for the rate, which then reads "-".
   */
  income: unknown
  /**
   * Added up by the caller; the rows aren't summed here. With 250 of an income of 1000 the rate is
   * 25 percent.
   */
  total: number
  /** How the income is shown. */
  shownIncome?: string
}

export function payroll<Row extends PayrollRow>(
  rows: Row[],
  { title, income, total, shownIncome = money(income) }: Sums,
  more: ReportColumn<Row>[] = [],
): TemplateResult {
  // Numbers follow the order of `rows`, from 1. The row object itself is the key, so each row must
  // be an object of its own: one listed twice would show its last number both times.
  const places = new Map(rows.map((row, index) => [row, index + 1]))
  return html`<section class="card">
    <h3>${title}</h3>
    ${figures([
      { label: text('lblCompanyBenifit'), value: shownIncome, id: 'income' },
      { label: text('lblTotalSalary'), value: money(total), id: 'totalSalary' },
      { label: text('lblSalaryRate'), value: ratio(total, Number(income) || 0), id: 'salaryRate' },
    ])}
    ${
      rows.length
        ? reportTable<Row>({
            columns: [
              { title: text('thNo'), pinned: 48, value: (row) => places.get(row) },
              { title: text('thName'), pinned: 80, value: ({ nickname }) => nickname },
              { title: text('thSalary'), kind: 'amount', value: ({ amount }) => amount },
              ...more,
            ],
            bands: [{ rows }],
          })
        : stateBox('empty')
    }
  </section>`
}
