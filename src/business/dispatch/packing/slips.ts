// A slip for each order, where the company wants that.
import { printInSight, ReceiptPrinter } from '#blocks/receipt'
import { packSlip, type SlipLine } from '#business/dispatch/slip'
import { appRuntime } from '#host'
import { addToTitleBar, html, icon } from '#kit'
import { getLoginInfo, isCode, t } from '#runtime'
import type { Pack } from './packRows'
import type { AfterSave } from './packSource'

/** Nothing where no slips are printed. `linesOf` gives what stands on them. */
export function slipPrinting(
  flag: 'workOutOrderPrintFlag' | 'workOrderPrintFlag',
  linesOf: (packs: Pack[]) => SlipLine[],
  look?: Parameters<typeof packSlip>[2],
): AfterSave | undefined {
  if (!appRuntime() || !isCode(getLoginInfo()[flag], 1)) return undefined
  const printer = new ReceiptPrinter({ isAutomatic: true })
  addToTitleBar(
    html`<button
      type="button"
      id="btnSetPrinter"
      aria-label=${t('addWorkOutOrderInfo.btnSetPrinter')}
      @click=${() => printer.choose()}
    >${icon('printer')}</button>`,
  )
  return (order) => printInSight(printer, packSlip(order, linesOf(order.packs), look))
}
