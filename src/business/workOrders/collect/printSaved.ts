// What comes after the save of a work order that is printed.

import type { ReceiptPrinter } from '#blocks/receipt'
import { wantsNext } from '#business/workOrders'
import type { PrintLine } from '#devices'
import { openSheet, stateBox } from '#kit'
import { getLoginInfo, goBack, t } from '#runtime'

const text = (key: string) => t(`addWorkOrderInfoByBle.${key}`)

/** Asks for the next order while the printer works; the screen is left when the last receipt is out. */
export async function printSaved(printer: ReceiptPrinter, receipts: PrintLine[][]): Promise<void> {
  if (receipts.length && !getLoginInfo().printAddr) await printer.choose()
  const prints = receipts.length && getLoginInfo().printAddr
  const printed = prints && orGivenUp(printer.print(...receipts))
  const goesOn = await wantsNext(text('msgPrinted'))
  await printed
  if (goesOn) location.reload()
  else goBack()
}

/** Lies below all that is asked meanwhile, also by the printer. Nobody has to wait for one that is off. */
function orGivenUp(printing: Promise<unknown>): Promise<unknown> {
  return new Promise((resolve) => {
    const sheet = openSheet(stateBox('loading', text('txtPrinting')), {
      onClose: () => resolve(undefined),
      buttons: [{ text: text('btnStopPrinting'), tap: resolve }],
    })
    printing.then(resolve).then(sheet.close)
  })
}
