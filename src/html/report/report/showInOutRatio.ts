// What a customer's linen brings in, compared with what was put into it.
import { customerRow, dateRangeRow } from '#blocks/form'
import { bandsBy, ReportScreen } from '#blocks/report'
import { ratio } from '#business/reports'
import { rated } from '#business/reports/rates'
import { html } from '#kit'
import { addAmounts, fact, format, getFirstDayOfMonth, initWindowReady, rowsOf, t } from '#runtime'

const text = (key: string) => t(`showInOutRatio.${key}`)

/**
 * Amounts and ratio are typed as numbers, but the code below still converts them and allows for a
 * missing ratio.
 */
interface InOut {
  com_name: string
  product_name: string
  /** Of the linen that the customer was given. */
  sale_amt: number
  washing_amt: number
  io_ratio: number
}

/** The fraction that the linen has brought in; without linen there is nothing to compare with. */
const rate = (fraction: number) =>
  Number.isFinite(fraction)
    ? rated(ratio(fraction, 1), fraction < 0.12 ? 'low' : fraction < 0.17 ? 'fair' : undefined)
    : '-'

initWindowReady({
  plusReady() {
    new ReportScreen<InOut>({
      url: '/report/ajax/countInOutRatio',
      // Fields that aren't filled in go as empty texts rather than being left out, and
      // `showAllStaff` goes with every request.
      params: ({ cusComId = '', cusComName = '', startDate = '', endDate = '' }) => ({
        cusComId,
        cusComName,
        startDate,
        endDate,
        showAllStaff: 1,
      }),
      query: html`${customerRow({ sendsName: true })}
      ${dateRangeRow({ label: text('lblPeriod'), isRequired: true })}`,
      presets: { startDate: getFirstDayOfMonth(), endDate: format(new Date(), 'yyyy-MM-dd') },
      // A customer is required: without one the message is returned, and undefined means that
      // nothing is lacking.
      lacks: ({ cusComId }) => (cusComId ? undefined : text('msgNoCustomer')),
      waits: text('msgNoCustomer'),
      opensQuery: true,
      empty: text('txtNoData'),
      report({ data }) {
        const rows = rowsOf<InOut>(data)
        // Both totals are added up from the rows shown, in the order of the two names; swapping
        // these would swap the totals. The cast is needed because `map` gives an array of unknown
        // length.
        const [given, washed] = (['sale_amt', 'washing_amt'] as const).map((name) =>
          addAmounts(rows.map((row) => row[name])),
        ) as [number, number]
        // The ratio's total is worked out from the two sums, not averaged over the rows. Linen of
        // 1000 and 3000 that brought in 100 and 600 gives 700 / 4000 = 0.175, which gets no mark,
        // while the mean of 0.1 and 0.2 would be 0.15 and marked as fair. If nothing was put in,
        // the division isn't finite and a dash is shown.
        return {
          columns: [
            { title: text('thProduct'), pinned: 104, value: ({ product_name }) => product_name },
            {
              title: text('thSale'),
              kind: 'amount',
              sum: given,
              value: ({ sale_amt }) => sale_amt,
            },
            {
              title: text('thWashing'),
              kind: 'amount',
              sum: washed,
              value: ({ washing_amt }) => washing_amt,
            },
            {
              title: text('thRatio'),
              kind: 'count',
              sum: rate(washed / given),
              // Only a missing ratio is replaced. With a `sale_amt` of 500 it counts as 0 and is
              // marked as low; with none, NaN makes `rate` show a dash.
              value: ({ io_ratio, sale_amt }) =>
                rate(Number(io_ratio ?? (Number(sale_amt) ? 0 : Number.NaN))),
            },
          ],
          bands: bandsBy(
            rows,
            ({ com_name }) => com_name,
            ({ com_name }) => fact(t('common.lblCusComName'), com_name),
          ),
        }
      },
      fileUrl: '/report/exportInOutRatio',
    })
  },
})
