import { openSheet, stateBox } from '#kit'
import { t } from '#runtime'

/**
 * Waits until all is printed, and tells so below all that is asked meanwhile, also by the printer. Nobody has to wait for
 * one that is off.
 */
export function orGivenUp(print: () => Promise<unknown>): Promise<void> {
  return new Promise((resolve) => {
    const sheet = openSheet(stateBox('loading', t('receipt.txtPrinting')), {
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
