// A month's bills as they stood when a washing company was asked to sign for them.
import { exportButton } from '#blocks/list'
import { recordRow } from '#blocks/record'
import { reportTable } from '#blocks/report'
import { askSignature } from '#blocks/signature'
import type { FinBillCheckInfo } from '#business/finance'
import type { BillSnapshot, CustomerBill } from '#business/statements'
import { billColumns, billSummary, sumBills } from '#business/statements/bills'
import { html, nothing, render, setTitle } from '#kit'
import {
  byId,
  format,
  initWindowReady,
  isCode,
  isOwnCompany,
  isZero,
  loadRecord,
  parseServerJson,
  save,
  t,
  toDate,
  UrlParam,
} from '#runtime'

/**
 * Shows one stored bill check with the snapshot of bills kept in it, and lets the company
 * concerned sign for it. show loads the record, draws it and decides whether the footer with the
 * sign button is visible. Signing saves the new state and calls show again, so the page is redrawn
 * from what the server holds. The id from the address is shared by loading, signing and export.
 */
const text = (key: string) => t(`monthlyOrder.${key}`)
const { id = '' } = UrlParam.texts()

// plusReady is hoisted, but the const sign that it uses is not, so it has to be called after the
// whole module has run.
initWindowReady({ plusReady })

/** An unreadable snapshot is an empty one. */
function snapshotIn({ billData }: FinBillCheckInfo): Partial<BillSnapshot> {
  try {
    // Data that parses to null becomes an empty object as well, so draw can take it apart and
    // simply finds no bills.
    return parseServerJson(billData) ?? {}
  } catch {
    return {}
  }
}

/** "5/3 9:7:05" */
const payTime = ({ order_id, pay_state, update_time }: CustomerBill) =>
  order_id && isCode(pay_state, 1) && update_time ? format(toDate(update_time), 'd/M H:m:ss') : ''

/**
 * "2024-05" is split into year 2024 and month 05 for the text; without a month both parts are
 * empty.
 */
function titleOf({ billMonth }: FinBillCheckInfo): string {
  const [year = '', month = ''] = (billMonth ?? '').split('-')
  return t('monthlyOrder.txtBillsOfMonth', { year, month })
}

/**
 * Any state other than 0 and 1 gets the text of state 2.
 */
const stateText = ({ billState }: FinBillCheckInfo) =>
  text(`txtBillState${isZero(billState) ? 0 : isCode(billState, 1) ? 1 : 2}`)

/**
 * Builds the page from the record alone. The receipt appears only in state 2, and the signature
 * only if its content begins with data:image/; anything else there leaves the picture out. The
 * interest is summed from interest_amount, unlike in the monthly report, which uses
 * real_interest_amount.
 */
function draw(check: FinBillCheckInfo) {
  const { cusDatas, cus_qty } = snapshotIn(check)
  const bills = cusDatas ?? []
  const { comName, signContent, receiveUserName, receiveTime, createTime } = check
  return html`<section class="card">
      ${billSummary(`${comName ?? ''} ${titleOf(check)}`, sumBills(bills, cus_qty, 'interest_amount'))}
      ${recordRow(text('lblCreateTime'), createTime)}
      ${recordRow(text('lblBillState'), stateText(check), 'billState')}
    </section>
    <section class="card">
      ${reportTable<CustomerBill>({
        columns: billColumns({ last: { title: text('thPayTime'), value: payTime } }),
        bands: [{ rows: bills }],
      })}
    </section>
    ${
      isCode(check.billState, 2)
        ? html`<section class="card" id="receipt">
            ${recordRow(text('lblReceiver'), receiveUserName)}
            ${recordRow(text('lblReceiveTime'), receiveTime)}
            ${
              String(signContent ?? '').startsWith('data:image/')
                ? html`<p><img src=${signContent} alt=${receiveUserName} width="200" /></p>`
                : nothing
            }
          </section>`
        : nothing
    }`
}

/**
 * Signing is offered only in state 1 and only to the company that the check belongs to.
 */
const isToSign = ({ billState, comId }: FinBillCheckInfo) =>
  isCode(billState, 1) && isOwnCompany(comId)

const sign = () =>
  askSignature({
    title: text('dlgSignTitle'),
    tip: text('txtSignTip'),
    // Saves the signature together with state 2. The page is loaded again after a refusal as well
    // as after success, and the result goes back to the signature dialog.
    async store(signContent, button) {
      const saved = await save({
        url: '/fin/finBillCheckInfo/updateReceiveState',
        button,
        data: { id, billState: 2, signContent },
        afterRefusal: show,
      })
      if (saved) show()
      return saved
    },
  })

/**
 * Without an answer the page is left as loadRecord left it. The footer is set anew each time, so
 * the button disappears once a signed check comes back in state 2.
 */
async function show(): Promise<void> {
  const main = document.querySelector('main')!
  const url = '/fin/finBillCheckInfo/loadFinBillCheckInfo'
  const answer = await loadRecord<FinBillCheckInfo>(main, url, { id }, show)
  if (!answer) return
  const { data: check } = answer
  setTitle(titleOf(check), check.comName ?? '')
  render(draw(check), main)
  byId('footerNav').hidden = !isToSign(check)
}

function plusReady() {
  document.body.classList.add('table-page')
  render(
    html`<button type="button" class="btn btn-primary" id="btnSign" @click=${sign}>${text('btnSign')}</button>`,
    byId('footerNav'),
  )
  exportButton(() => `/fin/finBillCheckInfo/exportData?id=${encodeURIComponent(id)}`)
  // A reloadList event on the window draws the page afresh from the server.
  window.addEventListener('reloadList', show)
  show()
}
