// A work order that is written now, counted kind by kind; or submitted, when the department is one that others fill in
// orders for.

import { fieldValue } from '#blocks/form'
import { formLink, rememberForm } from '#business/workOrders'
import { appRuntime } from '#host'
import { addToTitleBar } from '#kit'
import { chipDeviceType, getLoginInfo, isCode, type Screen, t } from '#runtime'
import { CountedLines } from './countedLines'
import { leaveForm } from './leaveForm'
import { newPieces } from './newPieces'
import { OrderForm } from './orderForm'
import type { WrittenReceipts } from './writtenReceipt'

interface NewOrderOptions {
  /** Back to where the user came from after the save; otherwise the list of work orders takes the screen's place. */
  goesBack?: boolean
}

export const newOrder = ({ goesBack }: NewOrderOptions = {}): Screen =>
  new OrderForm((form, draft) => {
    const pieces = newPieces(form, draft)
    const { choices } = pieces
    const lines = new CountedLines(form, choices)
    let printing: Promise<WrittenReceipts | undefined> | undefined
    return {
      ...pieces,
      lines,
      saving: {
        call: 'saveWorkOrderInfo',
        question: t('addWorkOrderInfo.msgConfirmSave'),
        stores: 'addition',
        async after() {
          rememberForm('byHand')
          const receipts = await printing
          if (!receipts) return leaveForm(t('addWorkOrderInfo.msgSaveSuccess'), goesBack)
          return receipts.print({
            isDelivery: choices.isDelivery,
            customer: `${fieldValue('cusComName')} ${fieldValue('cusDeptPicker')}`,
            time: choices.now,
            rows: lines.rows,
          })
        },
      },
      async begin(isRestored) {
        if (appRuntime() && chipDeviceType === 'A100')
          addToTitleBar(formLink('byChips', 'title-btn'))
        printing = preparePrinter()
        await printing
        if (!isRestored) await choices.chooseDept()
      },
    }
  })

/** In the app, and for companies that print: the printer is chosen before the first order needs it. */
async function preparePrinter(): Promise<WrittenReceipts | undefined> {
  if (!appRuntime() || !isCode(getLoginInfo().workOrderPrintFlag, 1)) return undefined
  const part = await import('./writtenReceipt').catch(() => undefined)
  if (!part) return undefined
  const receipts = new part.WrittenReceipts()
  const button = document.getElementById('btnPrinterSetting')
  if (button) {
    button.hidden = false
    button.onclick = receipts.choosePrinter
  }
  if (!getLoginInfo().printAddr) await receipts.choosePrinter()
  return receipts
}
