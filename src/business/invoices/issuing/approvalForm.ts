// Where a washing company decides about an application: it issues the invoice, or rejects it. What is decided is only
// to be read.
import type { RecordAction } from '#blocks/recordScreen'
import { canBeIssued, FpStatus } from '#business/invoices'
import { alert, html, nothing } from '#kit'
import { openWindow, save, t, UrlParam } from '#runtime'
import { documentsCard, headCard, issueCard, type SeenInvoice } from './invoiceCard'
import { issueForm } from './issueForm'

const label = (name: string) => t(`fpOrderInfo.${name}`)

export function approvalForm(): void {
  /** Just now, on this page: the invoice itself doesn't tell it from a refusal of the tax platform. */
  let isRejected = false
  const isOpen = (invoice: SeenInvoice) => !isRejected && canBeIssued(invoice)
  const contract: RecordAction<SeenInvoice> = {
    text: label('btnContract'),
    when: (_, invoice) => isOpen(invoice),
    tap: (_, _button, { contractInfo }) =>
      contractInfo
        ? openWindow(`/html/company/contractInfo/showRentContractInfo.html?id=${contractInfo.id}`)
        : alert(label('msgNoContract')),
  }
  const rejection: RecordAction<SeenInvoice> = {
    text: label('btnReject'),
    danger: true,
    when: (_, invoice) => isOpen(invoice),
    async tap(_, button, { id }) {
      const rejected = await save({
        url: '/invoice/fpOrderInfo/ajax/updateFpState',
        button,
        question: label('askReject'),
        data: { id, fpStatus: FpStatus.Rejected },
        afterRefusal: () => form.lookAgain(),
      })
      if (!rejected) return
      isRejected = true
      // Nobody misses what was typed for its invoice.
      form.reset()
      await form.lookAgain()
      await alert(label('msgRejected'))
    },
  }
  const form = issueForm({
    about: (invoice) =>
      html`${headCard(invoice)}${isOpen(invoice) ? nothing : issueCard(invoice)}${documentsCard(invoice)}`,
    isOpen,
    params: UrlParam.texts(),
    takesRate: true,
    people: { jbrxm: label('lblIssuer'), skr: label('skr'), fhr: label('fhr') },
    saveText: label('btnApproveIssue'),
    lastQuestion: label('askIssue'),
    // The server expects this state with an approval, too.
    more: { fpStatus: FpStatus.Rejected },
    actions: [contract, rejection],
  })
}
