// The invoices of a washing company by how far they are. What waits for it can be issued right from here.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { amount, listRow, text } from '#blocks/recordScreen'
import { type FpOrderInfo, FpStatus } from '#business/invoices'
import { html, nothing, type TemplateResult } from '#kit'
import { isCode, isZero, openWindow, t } from '#runtime'

/**
 * Lists invoices under three tabs, each of which asks the server for one fpStatus. A row joins the
 * known fields with a button that task picks by the state of the invoice. Detail, editing and both
 * buttons get their addresses from screen, so a page differs only by its name and what is
 * appended.
 */
const label = (name: string) => t(`fpOrderInfo.${name}`)
/**
 * What is appended has to begin with "&", as the id already opens the query: issueFp with id 7 and
 * "&refOrderId=12" ends in issueFp.html?id=7&refOrderId=12.
 */
const screen = (name: string, { id }: FpOrderInfo, more = '') =>
  `/html/invoice/fpOrderInfo/${name}.html?id=${id}${more}`

const known = () =>
  listRow<FpOrderInfo>(
    [
      text('gfmc', label('gfmc')),
      text('gfsh', label('gfsh')),
      text('refOrderTitle', label('lblBillTitle')),
      amount('jshj', label('lblAmount')),
      text('fpStatusName', label('lblStatus')),
      text('issueTime', label('lblIssueTime')),
      text('fpzt', label('fpzt')),
      text('fphm', label('fphm')),
      text('skr', label('skr')),
      text('fhr', label('fhr')),
      text('createTime', label('lblApplyTime')),
      text('fpqqlsh', label('lblRequestNo')),
    ],
    'gfmc',
  )

/** What is to be done about it; the detail offers the same. */
function task(invoice: FpOrderInfo): TemplateResult | typeof nothing {
  // Encoded, as a character like "&" would otherwise split the address. Without a bill the
  // parameter stays, but empty.
  const more = `&refOrderId=${encodeURIComponent(invoice.refOrderId ?? '')}`
  const button = (key: string, address: string) =>
    html`<div class="choices-below">
      <button type="button" class="btn btn-small" url=${address}>${label(key)}</button>
    </div>`
  // State zero leads to the detail, where it is decided; an open one goes straight to the form
  // that issues. Any other state gets no button.
  if (isZero(invoice.fpStatus)) {
    return button('btnApprove', screen('showFpOrderInfo', invoice, more))
  }
  return isCode(invoice.fpStatus, FpStatus.Open)
    ? button('btnIssue', screen('issueFp', invoice, more))
    : nothing
}

export function invoiceList(): void {
  // Built once and used for every row, so the labels aren't looked up again with each invoice.
  const row = known()
  const asked = ['gfmc', 'jbrxm', 'skr', 'fhr', 'sjhm', 'fpzt', 'fphm']
  new ListScreen<FpOrderInfo>({
    url: '/invoice/fpOrderInfo/ajax/loadFpOrderInfoList',
    tabs: [
      { text: label('tabOpen'), params: { fpStatus: FpStatus.Open }, name: 'Open' },
      { text: label('tabIssued'), params: { fpStatus: FpStatus.Issued }, name: 'Issued' },
      { text: label('tabFailed'), params: { fpStatus: FpStatus.Failed }, name: 'Failed' },
    ],
    query: html`${asked.map((name) => textRow({ name, label: label(name) }))}`,
    queryTitle: label('dlgQuery'),
    row: (invoice) => html`<div>${row(invoice)}${task(invoice)}</div>`,
    open: (invoice) => screen('showFpOrderInfo', invoice),
    actions: (invoice) => [
      { text: t('common.btnEdit'), tap: () => openWindow(screen('editFpOrderInfo', invoice)) },
    ],
    deletion: {
      // Leaves out a missing name or title, so that no stray space remains.
      about: ({ gfmc, refOrderTitle }) => [gfmc, refOrderTitle].filter(Boolean).join(' '),
      url: '/invoice/fpOrderInfo/ajax/updateState',
      // The id goes in a list, even though just one invoice is deleted.
      data: ({ id }) => ({ id: [id] }),
    },
  })
}
