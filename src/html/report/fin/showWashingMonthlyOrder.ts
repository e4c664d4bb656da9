// What all washing companies have billed for a month, as the platform sees it.
import { dateRow, pickDateInto, pickerRow } from '#blocks/form'
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { lastMonth, type WashingBills } from '#business/statements'
import { html } from '#kit'
import { initWindowReady, rowsOf, t } from '#runtime'

/**
 * Shows one row for each washing company with its counts and amounts for a month. The columns are
 * made from two lists of keys, and the name of a company leads to the report on its customers for
 * the same month. Last month is offered in the query, while the month in the title and the links
 * is taken from the answer.
 */
const text = (key: string) => t(`washingMonthlyOrder.${key}`)

/**
 * Each key names both the field of the row and the text of its title, and the order here is the
 * order of the columns. A new key therefore needs a text under washingMonthlyOrder too.
 */
const counts = ['cus_qty', 'sent_qty', 'not_send_qty', 'payed_qty'] as const
const amounts = [
  'order_amount',
  'pay_amount',
  'real_pay_amount',
  'not_pay_amount',
  'interest_amount',
  'payed_interest_amount',
] as const

initWindowReady({
  plusReady() {
    new ReportScreen<WashingBills>({
      url: '/order/orderInfo/ajax/loadWashingMonthlyOrder',
      params: given,
      offers: { month: lastMonth() },
      queryTitle: text('dlgQueryTitle'),
      query: html`${pickerRow({
        kind: 'company',
        label: text('lblComName'),
        key: 'comId',
        name: 'comName',
        sendsName: true,
      })}
      ${dateRow({
        id: 'month',
        label: text('lblMonth'),
        open: () => pickDateInto('month', { type: 'month' }),
        isRequired: true,
      })}`,
      report({ data, extra }) {
        // Without a month in the answer, the title and the links carry an empty one.
        const month = extra?.month ?? ''
        return {
          title: `${month} ${text('txtTitle')}`,
          columns: [
            {
              title: text('com_name'),
              pinned: 128,
              value: ({ com_name }) => com_name,
              // The customers' report reads comId and month from its address as presets, so these
              // two names must match there. Company 12 in May gives comId=12&month=2024-05.
              open: ({ com_id }) =>
                `/html/report/fin/showCustomerMonthlyOrder.html?comId=${encodeURIComponent(com_id)}&month=${encodeURIComponent(month)}`,
            },
            ...counts.map((key) => ({
              title: text(key),
              kind: 'count' as const,
              // A missing count leaves the cell empty, which keeps it distinct from a real 0.
              value: (row: WashingBills) => row[key] ?? '',
            })),
            ...amounts.map((key) => ({
              title: text(key),
              kind: 'amount' as const,
              matters: key === 'not_pay_amount',
              // Amounts are treated the same way; of these only not_pay_amount is marked as the
              // one that matters.
              value: (row: WashingBills) => row[key] ?? '',
            })),
          ],
          bands: [{ rows: rowsOf<WashingBills>(data) }],
        }
      },
      fileTitle: text('pageTitle'),
    })
  },
})
