// What comes after the save of a work order that is printed.

import { wantsNext } from '#blocks/form'
import { orGivenUp, type ReceiptPrinter } from '#blocks/receipt'
import type { PrintLine } from '#devices'
import { goBack, mayLoseContent, reloadPage, t } from '#runtime'

/** Asks for the next order while the printer works; the screen is left when the last receipt is out. */
export async function printSaved(printer: ReceiptPrinter, receipts: PrintLine[][]): Promise<void> {
  const prints = receipts.length && (await printer.known())
  const printed = prints && orGivenUp(() => printer.print(...receipts))
  const goesOn = await wantsNext(t('addWorkOrderInfoByBle.msgPrinted'))
  await printed
  if (goesOn || !(await mayLoseContent())) reloadPage()
  else goBack()
}
