import { openSheet, stateBox } from '#kit'
import { t } from '#runtime'

interface Printer<Receipts extends unknown[]> {
  /** Whether there is one; otherwise the user chooses it first. */
  known(): Promise<unknown>
  print(...receipts: Receipts): Promise<unknown>
}

/** Prints while the user looks on: whoever saw nothing would tap again, or leave before it is on paper. */
export async function printInSight<Receipts extends unknown[]>(
  printer: Printer<Receipts>,
  ...receipts: Receipts
): Promise<void> {
  if (await printer.known()) await orGivenUp(() => printer.print(...receipts))
}

/**
 * Waits until all is printed, and tells so below all that is asked meanwhile, also by the printer. Nobody has to wait for
 * one that is off.
 */
export function orGivenUp(print: () => Promise<unknown>): Promise<void> {
  return new Promise((resolve) => {
    const sheet = openSheet(stateBox('loading', t('receipt.txtPrinting')), {
      // A second tap on what began it isn't meant to end it.
      isFirm: true,
      onClose: () => resolve(),
      buttons: [{ text: t('receipt.btnStopPrinting'), tap: () => end() }],
    })
    const end = () => {
      sheet.close()
      resolve()
    }
    print().then(end)
  })
}
