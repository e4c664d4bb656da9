// How much linen has been sold on the platform, and how its instalments stand.
import { figures } from '#blocks/record'
import {
  type DueInstalments,
  type Instalments,
  type Period,
  type Sales,
  type SalesReport,
  platformText as text,
} from '#business/platform/figures'
import { html, render } from '#kit'
import { initWindowReady, isCode, loadList, toFixed } from '#runtime'

/** What stands side by side: the fields, each with the key of its label. */
type Pairs<Row> = [field: keyof Row, label: string][][]

/**
 * Sets which periods are drawn and in what order. Each number needs a text of its own, from
 * txtPeriod0 to txtPeriod3.
 */
const periods: Period[] = [0, 1, 2, 3]

const sales: Pairs<Sales> = [
  [
    ['total_amount', 'lblSales'],
    ['overdue_interest', 'lblSalesInterest'],
  ],
]
const plans: Pairs<Instalments> = [
  [
    ['plan_count', 'lblPlanCount'],
    ['plan_amount', 'lblPlanAmount'],
  ],
  [
    ['interest', 'lblPlanInterest'],
    ['overdue_interest', 'lblOverdueInterest'],
  ],
]
/**
 * The amount of the instalments is called total_amount here and plan_amount in the plans above,
 * though both have the same label.
 */
const due: Pairs<DueInstalments> = [
  [
    ['plan_count', 'lblPlanCount'],
    ['total_amount', 'lblPlanAmount'],
  ],
  [
    ['interest', 'lblPlanInterest'],
    ['overdue_interest', 'lblOverdueInterest'],
  ],
  [
    ['payed_amount', 'lblPaidAmount'],
    ['notpay_amount', 'lblUnpaidAmount'],
  ],
]

// The function is hoisted, but the constants drawn and ofPeriods further down are not. They are
// used only after its first await, when the module has run to its end.
initWindowReady({ plusReady })

/**
 * Loads the report once and draws three cards from it. It keeps no state between runs, which
 * matters because it hands itself to loadList as a callback.
 */
async function plusReady(): Promise<void> {
  const main = document.querySelector('main')!
  const answer = await loadList(main, '/sys/sysReport/showAllFacAmount', {}, plusReady)
  if (!answer) return
  // The figures come in extra, not in data. Without it the three parts are undefined, and the
  // cards are still drawn with their labels.
  const { facOrderAmount, allPlanAmount, monthFacOrderAmount }: SalesReport = answer.extra ?? {}
  const card = (title: string, content: unknown) =>
    html`<section class="card"><h3>${text(title)}</h3>${content}</section>`
  render(
    html`${card('grpSales', ofPeriods(sales, facOrderAmount))}
      ${card('grpPlans', ofPeriods(plans, allPlanAmount))}
      ${card('grpDue', drawn(due, monthFacOrderAmount))}`,
    main,
  )
}

/** A figure that isn't known keeps its place. */
const drawn = <Row>(pairs: Pairs<Row>, row?: Row, named = (label: string) => label) =>
  pairs.map((pair) =>
    figures(
      pair.map(([field, label]) => {
        // Without a row the value stays undefined; a row that lacks the field gives 0, which is
        // then shown as an amount with two decimals.
        const value = row && (row[field] ?? 0)
        // plan_count is a number of instalments, so it alone gets no decimals.
        const isMoney = field !== 'plan_count' && value !== undefined
        return { label: named(text(label)), value: isMoney ? toFixed(Number(value), 2) : value }
      }),
    ),
  )

/**
 * Goes through the periods and not the rows, so a period that the server leaves out still has its
 * place.
 */
const ofPeriods = <Row extends { type: Period }>(pairs: Pairs<Row>, rows: Row[] = []) =>
  periods.map((period) => {
    // A row without a type counts as period 0. If two rows have the same period, the first is
    // taken.
    const row = rows.find(({ type }) => isCode(type ?? 0, period))
    return drawn(pairs, row, (figure) => text(`txtPeriod${period}`, { figure }))
  })
