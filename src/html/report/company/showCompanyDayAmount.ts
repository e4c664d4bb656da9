// What a washing company has earned on each day of a month.
import { type ReportColumn, ReportScreen } from '#blocks/report'
import { html, pickDate } from '#kit'
import { dayIn, initWindowReady, rowsOf, t } from '#runtime'

/**
 * Shows a company's orders, quantities and fees for each day of one month, grouped into shared and
 * handwritten ones, with money back and the final fee at the end. A button in the summary names
 * the month shown and opens the month picker; a choice there is put to the screen's held query,
 * which asks again.
 */
const text = (key: string) => t(`showCompanyDayAmount.${key}`)

/**
 * These two lists also make up the type Figure, and column looks into this one to tell counts from
 * amounts. A new figure therefore belongs in exactly one of them.
 */
const counts = ['share_order_cnt', 'share_qty', 'old_order_cnt', 'old_qty'] as const
const amounts = ['share_amount', 'old_amount', 'back_amt', 'amt'] as const
type Figure = (typeof counts)[number] | (typeof amounts)[number]
type Day = { order_date: string } & Partial<Record<Figure, number>>

const column = (title: string, name: Figure, group?: string): ReportColumn<Day> => ({
  title: text(title),
  group: group && text(group),
  sum: true,
  matters: name === 'amt',
  kind: (counts as readonly string[]).includes(name) ? 'count' : 'amount',
  // A figure missing from a day counts as 0.
  value: (day) => day[name] ?? 0,
})

initWindowReady({
  plusReady() {
    // Closing the picker without a choice leaves the report as it is. The const screen is read
    // only then, long after it has been set.
    async function chooseMonth(value: string) {
      const month = await pickDate({ type: 'month', title: text('lblMonth'), value })
      if (month) screen.held.ask({ month })
    }

    const screen = new ReportScreen<Day>({
      url: '/workOrderReport/countCompanyDayAmount',
      params: ({ month = '' }) => ({ month }),
      // Without a chosen month, the first row tells it: an order_date of "2024-05-03" gives
      // "2024-05". With no rows the button shows no month.
      summary({ data }, { month }) {
        // Which month comes first is the server's to say.
        const shown = month || (rowsOf<Day>(data)[0]?.order_date ?? '').slice(0, 7)
        return html`<button type="button" class="list-asked" id="btnMonth" @click=${() => chooseMonth(shown)}>
            ${text('lblMonth')} ${shown}
          </button>
          <p class="muted">${text('txtTip')}</p>`
      },
      // Titles such as thFee occur three times, and only the group tells the columns apart. The
      // last one has no group and is the figure that matters.
      report: ({ data }) => ({
        columns: [
          { title: t('common.lblDate'), pinned: 118, value: ({ order_date }) => dayIn(order_date) },
          column('thOrders', 'share_order_cnt', 'thShared'),
          column('thQty', 'share_qty', 'thShared'),
          column('thFee', 'share_amount', 'thShared'),
          column('thOrders', 'old_order_cnt', 'thByHand'),
          column('thQty', 'old_qty', 'thByHand'),
          column('thFee', 'old_amount', 'thByHand'),
          column('thBack', 'back_amt'),
          column('thFee', 'amt'),
        ],
        bands: [{ rows: rowsOf<Day>(data) }],
      }),
    })
  },
})
