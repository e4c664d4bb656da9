// What comes after the save of a work order that is printed.

import type { ReceiptPrinter } from '#blocks/receipt'
import type { PrintLine } from '#devices'
import { confirm, hideProgress, showProgress } from '#kit'
import { getLoginInfo, goBack, t } from '#runtime'

/** Asks for the next order while the printer works; the screen is left when the last receipt is out. */
export async function printSaved(printer: ReceiptPrinter, receipts: PrintLine[][]): Promise<void> {
  if (receipts.length && !getLoginInfo().printAddr) await printer.choose()
  const printing = getLoginInfo().printAddr ? printer.print(...receipts) : undefined
  const goesOn = await confirm(t('addWorkOrderInfoByBle.msgPrinted'), {
    title: t('common.msgTitle'),
  })
  showProgress(t('addWorkOrderInfoByBle.txtPrinting'))
  await printing
  await printer.close()
  hideProgress()
  if (goesOn) location.reload()
  else goBack()
}
