// What companies have bought linen for on the platform, and what they still owe.
import { ReportScreen } from '#blocks/report'
import { type CompanyDebt, platformText as text } from '#business/platform/figures'
import { initWindowReady, rowsOf } from '#runtime'

/**
 * Shows a paged table of companies with their number of plans, four amounts and what is still
 * unpaid. The array gives both the fields and the keys of their headings, so interest is read from
 * the row and headed by th_interest.
 */
const amounts = ['plan_amount', 'interest', 'overdue_interest', 'payed_amount'] as const

initWindowReady({
  plusReady() {
    new ReportScreen<CompanyDebt>({
      url: '/sys/sysReport/queryCompanyOrderAmount',
      // There is no query on this screen, so the page size is all that is sent from here.
      params: () => ({ pageSize: 10 }),
      isPaged: true,
      report: ({ data }) => ({
        columns: [
          { title: text('thName'), pinned: 128, value: ({ com_name }) => com_name },
          { title: text('thPlanCount'), kind: 'count', value: ({ plan_count }) => plan_count },
          ...amounts.map((name) => ({
            title: text(`th_${name}`),
            kind: 'amount' as const,
            value: (row: CompanyDebt) => row[name],
          })),
          {
            title: text('th_notpay_amount'),
            kind: 'amount',
            matters: true,
            // Kept out of the array above because this column alone is marked as the one that
            // matters.
            value: ({ notpay_amount }) => notpay_amount,
          },
        ],
        bands: [{ rows: rowsOf<CompanyDebt>(data) }],
      }),
    })
  },
})
