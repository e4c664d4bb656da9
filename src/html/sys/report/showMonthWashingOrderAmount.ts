// The platform's work orders with what they cost, month by month and by their kind.
import { ReportScreen } from '#blocks/report'
import {
  type MonthFees,
  ofEverybody,
  periodQuery,
  platformText as text,
} from '#business/platform/figures'
import { addAmounts, initWindowReady, isZero, rowsOf, t, toFixed } from '#runtime'

/**
 * Shows orders and fees by month and kind, with a closing line that sums both over the rows of the
 * answer. An order type of zero is named a get order, anything else a send order.
 */
const typeOf = ({ order_type }: MonthFees) =>
  t(isZero(order_type) ? 'common.txtGetOrder' : 'common.txtSendOrder')

initWindowReady({
  plusReady() {
    new ReportScreen<MonthFees>({
      url: '/sys/sysReport/queryMonthWashingOrderAmount',
      params: ofEverybody,
      queryTitle: text('dlgQuery'),
      query: periodQuery(),
      waits: text('txtFillQuery'),
      report({ data }) {
        const rows = rowsOf<MonthFees>(data)
        // Counts are turned into numbers first, since + would join texts: '12', null and 3 give
        // 15. What can't be read as a number adds nothing.
        const orders = rows.reduce((sum, { cnt }) => sum + (Number(cnt) || 0), 0)
        // Fees are added by the shared helper and brought to two decimals only for the closing
        // line.
        const fees = addAmounts(rows.map(({ amount }) => amount))
        return {
          columns: [
            { title: text('thMonth'), value: ({ order_date }) => order_date },
            { title: text('thOrderType'), value: typeOf },
            { title: text('thOrders'), kind: 'count', value: ({ cnt }) => cnt },
            { title: text('thWashingFee'), kind: 'amount', value: ({ amount }) => amount },
          ],
          bands: [{ rows }],
          closing: text('txtSums', { orders, fees: toFixed(fees, 2) }),
        }
      },
    })
  },
})
