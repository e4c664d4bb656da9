// What each customer of a washing company owes for a month, and who has paid.
import { choiceRow, dateRow, pickDateInto } from '#blocks/form'
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { type CustomerBill, lastMonth, type UnitBills } from '#business/statements'
import { billColumns, billSummary, sumBills } from '#business/statements/bills'
import { addToTitleBar, html } from '#kit'
import { type Answer, initWindowReady, t, UrlParam } from '#runtime'

/**
 * Lists the customers' bills for a month, one band for each unit, under a summary that covers all
 * units together. Company and month may come from the page's address, as they do when the report
 * on all washing companies links here. Both the summary and the table are drawn from the same
 * answer through unitsIn.
 */
const text = (key: string) => t(`monthlyOrder.${key}`)

initWindowReady({ plusReady })

/**
 * The units come as the values of an object. Empty entries are dropped, and an answer without data
 * gives an empty list.
 */
const unitsIn = ({ data }: Answer): UnitBills[] =>
  Object.values<UnitBills>(data ?? {}).filter(Boolean)
/**
 * All bills of all units in one list, for the summary; a unit without datas adds none.
 */
const billsIn = (answer: Answer): CustomerBill[] =>
  unitsIn(answer).flatMap(({ datas }) => datas ?? [])

function plusReady() {
  const { comId, month } = UrlParam.texts()
  // The position of a key is the value sent: optPayState0 becomes 0 and optPayState1 becomes 1.
  // Changing the order of the keys would change what is asked for.
  const state = (name: string, label: string, keys: [string, string]) =>
    choiceRow({
      name,
      label: text(label),
      all: text('optAll'),
      choices: keys.map((key, value) => ({ value, text: text(key) })),
    })
  new ReportScreen<CustomerBill>({
    url: '/order/orderInfo/ajax/loadCustomerMonthlyOrder',
    params: given,
    // Until somebody asks for a month, the server chooses it.
    presets: { comId, month },
    offers: { month: lastMonth() },
    queryTitle: text('dlgQueryTitle'),
    query: html`${dateRow({
      id: 'month',
      label: text('lblMonth'),
      open: () => pickDateInto('month', { type: 'month' }),
      isRequired: true,
    })}
    ${state('sendState', 'lblSendState', ['optSendState0', 'optSendState1'])}
    ${state('payState', 'lblPayState', ['optPayState0', 'optPayState1'])}`,
    // The name of the company, the month and the number of customers come from the answer's extra,
    // so the heading follows the server's month even if none was asked for. The interest is summed
    // from real_interest_amount.
    summary(answer) {
      const { customerCount, comInfo, month } = answer.extra ?? {}
      const title = `${comInfo?.comName ?? ''} ${month ?? ''} ${text('txtBillTitle')}`
      return billSummary(title, sumBills(billsIn(answer), customerCount, 'real_interest_amount'))
    },
    report: (answer) => ({
      columns: billColumns({
        last: { title: text('thPayUser'), value: ({ nickname }) => nickname ?? '' },
        // A bill without an order has no page to open, so it yields undefined instead of an
        // address.
        open: ({ order_id }) =>
          order_id
            ? `/html/order/orderInfo/showOrderInfo.html?orderId=${encodeURIComponent(order_id)}`
            : undefined,
      }),
      bands: unitsIn(answer).map(({ unitInfo, datas }) => ({
        title: unitInfo?.unitName,
        rows: datas ?? [],
      })),
    }),
    fileUrl: '/order/orderInfo/exportCustomerMonthlyOrder',
  })
  addToTitleBar(
    html`<button type="button" url="/html/fin/finBillCheckInfo/listFinBillCheckInfo.html">
      ${text('btnHisBill')}
    </button>`,
  )
}
