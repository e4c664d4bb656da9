import type { PrintLine } from '#devices'
import { addToTitleBar, html, icon } from '#kit'
import { getLoginInfo, t } from '#runtime'
import { printInSight } from './printing'
import { ReceiptPrinter } from './receipt'

interface PrintButtonsOptions {
  /** The receipt of what is on the screen; nothing once that is gone, as the screen says then. */
  receipt: () => PrintLine[] | undefined
  /** Prints as soon as a printer is chosen; otherwise it is chosen when the screen opens. */
  printsAtOnce?: boolean
}

/**
 * Prints what a screen shows, once that is there: one button in its title bar does it, another one chooses the printer.
 */
export function printButtons({ receipt, printsAtOnce }: PrintButtonsOptions): void {
  const printer = new ReceiptPrinter()
  const print = () => {
    const lines = receipt()
    if (lines) printInSight(printer, lines)
  }
  const choose = async () => {
    if ((await printer.choose()) && printsAtOnce) print()
  }
  const hasPrinter = () => !!getLoginInfo().printAddr
  addToTitleBar(
    html`<button
        type="button"
        id="btnPrint"
        aria-label=${t('receipt.btnPrint')}
        @click=${() => (hasPrinter() ? print() : choose())}
      >
        ${icon('printer')}
      </button>
      <button
        type="button"
        id="btnPrinterSetting"
        aria-label=${t('receipt.btnPrinterSetting')}
        @click=${choose}
      >
        ${icon('settings')}
      </button>`,
  )
  if (!hasPrinter() && !printsAtOnce) choose()
}
