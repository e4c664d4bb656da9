// Where a washing company decides about an application: it issues the invoice, or rejects it. What is decided is only
// to be read.
import type { RecordAction } from '#blocks/recordScreen'
import { FpStatus } from '#business/invoices'
import { alert, html, nothing } from '#kit'
import { openWindow, save, t } from '#runtime'
import { documentsCard, headCard, issueCard, type SeenInvoice } from './invoiceCard'
import { isOpen, issueForm } from './issueForm'

const label = (name: string) => t(`fpOrderInfo.${name}`)

export function approvalForm(): void {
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
      await form.lookAgain()
      await alert(label('msgRejected'))
    },
  }
  const form = issueForm({
    about: (invoice) =>
      html`${headCard(invoice)}${isOpen(invoice) ? nothing : issueCard(invoice)}${documentsCard(invoice)}`,
    people: { jbrxm: label('lblIssuer'), skr: label('skr'), fhr: label('fhr') },
    saveText: label('btnApproveIssue'),
    lastQuestion: label('askIssue'),
    // The server expects this state with an approval, too.
    more: { fpStatus: FpStatus.Rejected },
    actions: [contract, rejection],
  })
}
