// Issues an invoice whose buyer may still have to be put right.

import { recordRow } from '#blocks/record'
import { section, unseen } from '#blocks/recordScreen'
import { buyerEntries } from '#business/invoices/applying'
import { alert, html } from '#kit'
import { goBack, t, tellNewsFromHere } from '#runtime'
import { shownMoney } from './invoiceCard'
import { issueForm } from './issueForm'

/**
 * Hands issueForm the bill's title and amount, the buyer's entries and its own wording; loading,
 * checking and saving stay there. As takesRate isn't set, chosen goods bring no tax rate, and the
 * user has to pick one.
 */
const label = (name: string) => t(`fpOrderInfo.${name}`)

export function buyerForm(): void {
  issueForm({
    about: ({ orderInfo }) =>
      html`<section class="card">
        ${recordRow(label('lblBillTitle'), orderInfo?.title)}
        ${recordRow(label('lblBillAmount'), shownMoney(orderInfo?.realPayAmount))}
      </section>`,
    entries: [
      unseen('refGovCusId'),
      section(label('secBuyer')),
      ...buyerEntries({ meetsDemands: true }),
    ],
    people: { jbrxm: label('lblHandler'), skr: label('lblPayee'), fhr: label('lblReviewer') },
    // A name given with the application goes before kpr and the nickname of the login.
    named: ({ jbrxm }) => jbrxm,
    // Called while loading, if the invoice can't be issued any more. The text goes back at once in
    // place of a record; goBack waits until the alert is closed.
    tellOver: () => {
      const reason = label('msgAlreadyIssued')
      // The list behind still offers to issue it.
      tellNewsFromHere()
      alert(reason).then(goBack)
      return reason
    },
    saveText: label('issueTitle'),
  })
}
