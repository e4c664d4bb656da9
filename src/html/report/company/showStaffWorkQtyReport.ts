// How much a member of the staff has collected and delivered on each day, by customers.
import { byDay, dayColumns } from '#blocks/dayGrid'
import { dateRangeRow, pickerRow } from '#blocks/form'
import type { Query } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Shows for one member of the staff, customer by customer, what was collected and sent on each day
 * of a period within a single month. faultIn holds the request back until the query is complete.
 * The answer is then turned into one row per customer, with its days gathered by byDay, and the
 * day columns and both totals read from that same structure.
 */
const text = (key: string) => t(`staffWorkQty.${key}`)

interface Customer {
  name: string
  /**
   * What byDay returns: for each day a pair with the collected count first and the sent count
   * second.
   */
  days: ReturnType<typeof byDay>
}

interface Day {
  order_date?: string
  getcnt?: number
  sendcnt?: number
}

/**
 * Takes an entry of the answer, the customer's name with its days. Days without a date are
 * dropped, and missing counts become 0: a day with getcnt 12 and no sendcnt gives [12, 0].
 */
const customerOf = ([name, days]: [string, Day[]]): Customer => ({
  name,
  days: byDay(
    days.flatMap(({ order_date, getcnt, sendcnt }) =>
      order_date
        ? [
            {
              date: order_date,
              counts: [Number(getcnt) || 0, Number(sendcnt) || 0] as [number, number],
            },
          ]
        : [],
    ),
  ),
})

/**
 * Place 0 adds up what was collected, place 1 what was sent.
 */
const total = ({ days }: Customer, place: 0 | 1) =>
  [...days.values()].reduce((sum, counts) => sum + counts[place], 0)

/**
 * Gives the first fault found, or undefined if the query may go out. Both dates are checked for
 * presence before they are compared, and the month comes before the order: 2024-05-20 to
 * 2024-04-10 is told to stay within a month, 2024-05-20 to 2024-05-10 that its dates are reversed.
 */
function faultIn({ startDate, endDate, staffId }: Query): string | undefined {
  if (!startDate) return text('msgNoStart')
  if (!endDate) return text('msgNoEnd')
  if (startDate.slice(0, 7) !== endDate.slice(0, 7)) return text('msgOverMonth')
  if (startDate > endDate) return text('msgDateErr')
  return staffId ? undefined : text('msgNoStaff')
}

/**
 * "2024-05-03" gives 3. The columns are numbered by day alone, which is why a period may not cross
 * into another month.
 */
const dayOf = (date = '') => Number(date.slice(8, 10))

initWindowReady({
  plusReady() {
    new ReportScreen<Customer>({
      url: '/workOrderReport/countStaffWorkDateQty',
      query: html`${dateRangeRow()}
      ${pickerRow({
        kind: 'staff',
        label: text('lblStaff'),
        key: 'staffId',
        name: 'staffCname',
        sendsName: true,
      })}`,
      lacks: faultIn,
      waits: text('txtAsk'),
      summary: () => html`<p class="muted">${text('txtTip')}</p>`,
      report({ data }, { startDate, endDate }) {
        // The answer is an object with the customers' names as keys; without data there are no
        // rows.
        const rows = Object.entries((data ?? {}) as Record<string, Day[]>).map(customerOf)
        return {
          columns: [
            { title: t('common.lblCusComName'), pinned: 120, value: ({ name }) => name },
            ...dayColumns<Customer>({
              first: dayOf(startDate),
              last: dayOf(endDate),
              rows,
              counts: ({ days }) => days,
              // A day reads "12/9", while its sum puts the two numbers on separate lines.
              cell: ([get, send]) => `${get}/${send}`,
              sum: ([get, send]) => html`${get}<br /><span class="bad">${send}</span>`,
            }),
            {
              title: t('common.txtGet'),
              kind: 'count',
              sum: true,
              matters: true,
              value: (row) => total(row, 0),
            },
            {
              title: t('common.txtSend'),
              kind: 'count',
              sum: true,
              matters: true,
              value: (row) => total(row, 1),
            },
          ],
          bands: [{ rows }],
        }
      },
      fileUrl: '/workOrderReport/exportStaffWorkDateQtyToExcel',
    })
  },
})
