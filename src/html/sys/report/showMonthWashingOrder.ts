// How many work orders there were on the platform, month by month.
import { ReportScreen } from '#blocks/report'
import {
  type MonthOrders,
  ofEverybody,
  periodQuery,
  platformText as text,
} from '#business/platform/figures'
import { initWindowReady, rowsOf } from '#runtime'

/**
 * Shows the work orders of a chosen period, one row a month with four counts. The array names both
 * fields and headings: get_cnt is read from the row and headed by th_get_cnt, so a further count
 * needs a text too.
 */
const counts = ['cnt', 'get_cnt', 'back_cnt', 'send_cnt'] as const

initWindowReady({
  plusReady() {
    new ReportScreen<MonthOrders>({
      url: '/sys/sysReport/queryMonthWashingOrder',
      params: ofEverybody,
      queryTitle: text('dlgQuery'),
      query: periodQuery(),
      waits: text('txtFillQuery'),
      report: ({ data }) => ({
        columns: [
          { title: text('thMonth'), value: ({ mon }) => mon },
          ...counts.map((name) => ({
            title: text(`th_${name}`),
            kind: 'count' as const,
            // The array's "as const" keeps each name a literal, so the compiler checks it against
            // MonthOrders.
            value: (row: MonthOrders) => row[name],
          })),
        ],
        bands: [{ rows: rowsOf<MonthOrders>(data) }],
      }),
    })
  },
})
