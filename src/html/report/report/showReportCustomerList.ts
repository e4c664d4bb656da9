// The statements of one making: the washing company checks them here, and sends them one by one or all at once.
import { customerRow } from '#blocks/form'
import { exportButton, ListScreen } from '#blocks/list'
import { recordRow } from '#blocks/record'
import { payTag, type RepInfo, type ReportInfo } from '#business/statements'
import { changeAmount, changeSendState, sendBatch } from '#business/statements/actions'
import { html, nothing, render, type TemplateResult } from '#kit'
import { byId, dayIn, initWindowReady, isCode, isZero, money, rowsOf, t, UrlParam } from '#runtime'

/**
 * The prefix is `showReportCustomer`, shorter than the name of this screen.
 */
const text = (key: string) => t(`showReportCustomer.${key}`)
/**
 * Read once when the script loads and fixed from then on; the list, the sending of all and the
 * export rely on the same `reportId`.
 */
const { reportId = '', comId = '' } = UrlParam.texts()

initWindowReady({ plusReady })

/**
 * The buttons, the tag, the deletion and the footer all go by this one test, so they agree on what
 * counts as sent.
 */
const isSent = ({ sendState }: RepInfo) => isCode(sendState, 1)

function plusReady() {
  // The handler gets the button itself, which `currentTarget` gives even if something inside it
  // was tapped.
  const button = (label: string, tap: (button: HTMLElement) => unknown, css = ''): TemplateResult =>
    html`<button
      type="button"
      class="btn btn-small ${css}"
      @click=${({ currentTarget }: Event) => tap(currentTarget as HTMLElement)}
    >${label}</button>`
  // Gives back a handler, so nothing is sent while the row is drawn. What was seen is gathered at
  // the tap, and for all statements of the customer in the list, not just the tapped one.
  const move = (row: RepInfo, sendState: 0 | 1) => (tapped: HTMLElement) =>
    changeSendState(row, sendState, {
      screen: 'list',
      button: tapped,
      about: row.cusComName,
      isAsSeen: list.asSeen(...allOf(row)),
      reload: list.refresh,
    })

  const correct = (shown: RepInfo) =>
    changeAmount({
      repId: shown.repId,
      shown,
      // The list has to be refreshed first, so that the search runs over the new records and not
      // over the row as it was shown. It gives undefined if the statement is no longer listed.
      reload: async () => {
        await list.refresh()
        return list.records.find(({ repId }) => repId === shown.repId)
      },
    })

  // A customer can have several rows here, as statements may belong to its departments.
  const allOf = ({ cusComId }: RepInfo) => list.records.filter((each) => each.cusComId === cusComId)

  // A sent statement can be taken back only while its pay state is zero; with another state it has
  // no buttons. Sending and correcting the amount are offered only before it is sent.
  const actions = (row: RepInfo) =>
    isSent(row)
      ? isZero(row.payState)
        ? button(text('btnCancelSend'), move(row, 0))
        : nothing
      : html`${button(text('btnSend'), move(row, 1), 'btn-primary')}
          ${button(text('btnEditAmount'), () => correct(row))}`

  // The type is written out because the options refer to `list` themselves, which TypeScript can't
  // infer from its own initializer. Those callbacks may run only once the constructor has
  // returned.
  const list: ListScreen<RepInfo> = new ListScreen<RepInfo>({
    url: '/report/ajax/loadReportCustomerList',
    key: ({ repId }) => repId,
    isWhole: true,
    query: customerRow(),
    // `comId` comes from the address and stays, while `cusComId` is the customer chosen in the
    // query and is empty for all.
    params: ({ cusComId = '' }) => ({ reportId, comId, cusComId }),
    // An answer without `cusInfo` still gives a heading, with empty texts in place of the dates.
    head({ cusInfo }) {
      const { startDate = '', endDate = '' }: Partial<ReportInfo> = cusInfo ?? {}
      const period = `${dayIn(startDate)} ${text('txtTo')} ${dayIn(endDate)}`
      return recordRow(text('lblReportDate'), period)
    },
    // Nobody is to send what isn't shown.
    onAnswer: ({ data }) =>
      drawSendAll(!list.held.query.cusComId && rowsOf<RepInfo>(data).some((row) => !isSent(row))),
    row: (row) =>
      html`<div>
          <h3>${row.cusComName}</h3>
          <p>
            <span class="tag ${isSent(row) ? 'tag-active' : ''}"
              >${text(isSent(row) ? 'txtSendState1' : 'txtSendState0')}</span
            >
            ${payTag(row)}
          </p>
          <p>${text('lblOrderAmount')} ${money(row.totalAmount)}</p>
          ${row.realAmountNote ? html`<p>${row.realAmountNote}</p>` : nothing}
          <div class="choices-below">${actions(row)}</div>
        </div>
        <div class="side">
          <p>${text('lblRealAmount')}</p>
          <b class="amount">${money(row.realAmount)}</b>
        </div>`,
    // A department's statement has its own page: a `cusDeptId` of 12 leads to the `_single` one.
    // 0, null or a missing id isn't above 0 and leads to the customer's.
    open: ({ repId, cusDeptId }) =>
      `/html/report/report/showReportCustomerDetail${Number(cusDeptId) > 0 ? '_single' : ''}.html?repId=${encodeURIComponent(repId)}`,
    agreedTo: ({ cusComName, realAmount }) => [[cusComName, money(realAmount)]],
    deletion: {
      // A sent statement has to be taken back before it can be deleted.
      can: (row) => !isSent(row),
      url: '/report/ajax/removeCustomerListReport',
      data: ({ repId }) => ({ repId, state: undefined }),
      question: text('msgConfirmDelete'),
    },
  })

  // The records are read at the tap, so they are those of the latest answer and not those from
  // when the button was drawn.
  const sendAll = ({ currentTarget }: Event) =>
    sendBatch(reportId, {
      button: currentTarget as HTMLElement,
      isAsSeen: list.asSeen(...list.records),
      reload: list.refresh,
    })

  // Runs with each answer, so the footer goes away once the last statement is sent. It is also
  // hidden while the list is narrowed to one customer, even if some of that customer's statements
  // are unsent.
  function drawSendAll(isSomethingLeft: boolean) {
    const footer = byId('footerNav')
    footer.hidden = !isSomethingLeft
    render(
      html`<button type="button" class="btn btn-primary" id="btnSendAll" @click=${sendAll}>${text('btnSendAll')}</button>`,
      footer,
    )
  }

  // Covers the whole making: neither the customer chosen in the query nor `comId` is passed on.
  // The address can be built once because `reportId` doesn't change.
  const exported = `/report/customer/exportAllCustomerReportDetailToExcel?reportId=${encodeURIComponent(reportId)}`
  exportButton(() => exported, text('btnExport'))
}
