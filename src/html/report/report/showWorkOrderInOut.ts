// What each customer had collected and delivered; of one customer day by day. A count leads to its work orders.
import { customerRow, dateRangeRow } from '#blocks/form'
import { type ReportColumn, ReportScreen } from '#blocks/report'
import { html, pickDate } from '#kit'
import { dayIn, format, initWindowReady, json2parameter, rowsOf, t } from '#runtime'

const text = (key: string) => t(`showWorkOrderInOut.${key}`)

interface InOut {
  comId: number
  comName: string
  orderDate?: string
  inCount: number
  outCount: number
}

const dayOf = ({ orderDate }: InOut) => dayIn(orderDate)

initWindowReady({
  plusReady() {
    // Taken once when the page opens; it is both ends of the first period asked for.
    const today = format(new Date(), 'yyyy-MM-dd')

    /** Everybody's on one day. */
    async function chooseDay(value: string) {
      // Closing the picker without a day leaves the report as it is.
      const day = await pickDate({ title: text('btnDay'), value })
      // The empty `cusComId` clears a customer chosen before. Both dates are the same then, so
      // `params` sends the start date alone.
      if (day) screen.held.ask({ startDate: day, endDate: day, cusComId: '' })
    }

    const screen = new ReportScreen<InOut>({
      url: '/report/ajax/countWorkOrderInOut',
      // One day of everybody's is asked for by its date alone.
      params: ({ startDate, endDate, cusComId = '' }) =>
        startDate === endDate && !cusComId ? { startDate } : { startDate, endDate, cusComId },
      presets: { startDate: today, endDate: today },
      queryTitle: text('dlgTitle'),
      query: html`${customerRow()} ${dateRangeRow({ isRequired: true })}`,
      // The picker opens at the start of the period last asked for, or with an empty value if
      // there is none.
      summary: (_, { startDate = '' }) =>
        html`<button type="button" class="list-asked" @click=${() => chooseDay(startDate)}>
          ${text('btnDay')}
        </button>`,
      report({ data }, { cusComId, startDate, endDate }) {
        // With a customer in the query each row stands for a day, so the date column is added;
        // without one each row is a customer over the whole period.
        const isByDay = Boolean(cusComId)
        // Makes both count columns, which differ in title, in `orderType` (0 for collected, 1 for
        // delivered) and in the count they read.
        const counted = (
          title: string,
          orderType: 0 | 1,
          of: (row: InOut) => number,
        ): ReportColumn<InOut> => ({
          title,
          kind: 'count',
          sum: true,
          // A count of 0 or a missing one leaves the cell blank.
          value: (row) => (of(row) > 0 ? of(row) : ''),
          open(row) {
            // The same test as in `value`, so a blank cell leads nowhere.
            if (!(of(row) > 0)) return undefined
            // For one customer from 2024-05-01 to 2024-05-31, the row of the 3rd opens the work
            // orders of 2024-05-03 alone. For everybody, a row opens all of its customer's orders
            // in the period asked for.
            const days = isByDay
              ? { startDate: dayOf(row), endDate: dayOf(row) }
              : { startDate, endDate }
            // The customer is taken from the row, because the query's own `cusComId` is empty when
            // everybody is listed.
            const asked = { ...days, cusComId: row.comId, orderType, showAll: 1 }
            return `/html/washing/workOrderInfo/listWorkOrderInfo.html?${json2parameter(asked)}`
          },
        })
        return {
          columns: [
            { title: text('thCustomer'), pinned: 150, value: ({ comName }) => comName },
            ...(isByDay ? [{ title: text('thOrderDate'), value: dayOf }] : []),
            counted(t('common.txtGet'), 0, ({ inCount }) => inCount),
            counted(t('common.txtSend'), 1, ({ outCount }) => outCount),
          ],
          bands: [{ rows: rowsOf<InOut>(data) }],
        }
      },
    })
  },
})
