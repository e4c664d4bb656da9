// How fast each kind of linen comes back to be washed.
import { customerRow, dateRangeRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { ratio } from '#business/reports'
import { rated } from '#business/reports/rates'
import { addToTitleBar, html } from '#kit'
import { dateDiff, format, getFirstDayOfMonth, initWindowReady, rowsOf, t, turnTo } from '#runtime'

/**
 * Reports for a period, and for one customer or all of them, how much of each product was supplied
 * and collected and what daily rate of exchange follows from it. The server sends a rate for each
 * row, whereas the rate in the total is worked out here from the sums and the number of days. Both
 * go through rate, which marks low and fair values and shows a dash where there is no number. A
 * title-bar button turns to the page with the trend.
 */
const TREND = '/html/report/charts/showWashingProductExchangeRate.html'
const text = (key: string) => t(`showWashingProductExchangeRate.${key}`)

interface Exchange {
  product_name: string
  total_qty: number
  /** Added to what was supplied, or taken off it. */
  deduct_qty: number
  cnt: number
  /**
   * Shown in the row only; the total takes the length of the period instead.
   */
  daycnt: number
  /** In percent. */
  exchange_rate: number
}

/** The server may know none, and of linen that nobody was supplied with there is none altogether. */
const rate = (percent: number) =>
  Number.isFinite(percent)
    ? rated(ratio(percent, 100), percent < 10 ? 'low' : percent <= 15 ? 'fair' : undefined)
    : '-'

initWindowReady({
  plusReady() {
    new ReportScreen<Exchange>({
      url: '/report/ajax/countCustomerExhangeRate',
      query: html`${dateRangeRow({ isRequired: true })} ${customerRow({ sendsName: true })}`,
      presets: { startDate: getFirstDayOfMonth(), endDate: format(new Date(), 'yyyy-MM-dd') },
      // Dates written as yyyy-MM-dd sort as text in the order of time, so comparing strings is
      // enough. The same day at both ends passes.
      lacks: ({ startDate = '', endDate = '' }) =>
        startDate > endDate ? text('msgDateErr') : undefined,
      report({ data }, { startDate = '', endDate = '', cusComName }) {
        const rows = rowsOf<Exchange>(data)
        // Both ends count, so 2024-05-01 to 2024-05-31 gives 31 days.
        const days = dateDiff(startDate, endDate) + 1
        // Adds the named fields over all rows, taking a missing or unreadable number as 0. The
        // total rate rests on it: 1116 collected, 280 supplied and 20 added over 31 days give 1116
        // / 300 / 31 * 100 = 12 percent, which is marked fair. With nothing supplied the division
        // yields no finite number, and rate shows a dash.
        const sumOf = (...names: ('total_qty' | 'deduct_qty' | 'cnt')[]) =>
          rows.reduce(
            (sum, row) => names.reduce((all, name) => all + (Number(row[name]) || 0), sum),
            0,
          )
        // Common to the counted columns. The column of days replaces sum with the length of the
        // period, since adding up would turn three products of 31 days into 93.
        const count = { kind: 'count' as const, sum: true }
        const whose = cusComName || text('txtAllCustomers')
        return {
          title: `${whose} ${startDate} ${t('common.txtTo')} ${endDate} ${text('pageTitle')}`,
          columns: [
            {
              title: t('common.thProduct'),
              pinned: 104,
              value: ({ product_name }) => product_name,
            },
            { ...count, title: text('thSupplied'), value: ({ total_qty }) => total_qty },
            { ...count, title: text('thAdded'), value: ({ deduct_qty }) => deduct_qty },
            { ...count, title: text('thCollected'), value: ({ cnt }) => cnt },
            { ...count, title: text('thDays'), sum: days, value: ({ daycnt }) => daycnt },
            {
              title: text('pageTitle'),
              kind: 'count',
              matters: true,
              sum: rate((sumOf('cnt') / sumOf('total_qty', 'deduct_qty') / days) * 100),
              // A row without a rate counts as 0 percent if linen was supplied or added, and as
              // NaN, shown as a dash, if there was none.
              value: ({ exchange_rate, total_qty, deduct_qty }) =>
                rate(Number(exchange_rate ?? (total_qty || deduct_qty ? 0 : Number.NaN))),
            },
          ],
          bands: [{ rows }],
        }
      },
    })
    addToTitleBar(
      html`<button type="button" @click=${() => turnTo(TREND)}>
        ${text('btnTrend')}
      </button>`,
    )
  },
})
