// Scanning a code from a screen: the scan screen opens over it and calls its operation `scaned`.
import { appRuntime, type Barcode } from '#host'
import { getLocalPathPrefix } from './address'
import { openerDialog, showDialog } from './pickers'
import { t } from './texts'
import { clicked } from './windows'

export type Scaned = (type: string, result: string, file: string) => void

declare global {
  interface Window {
    /** What a screen does with a code that the scan screen found for it. */
    scaned?: Scaned
  }
}

const SCREEN = '/html/common/barcode_scan.html'

/** Opens the scan screen; it closes itself once a code is found. */
export function scanBarcode(scaned: Scaned): void {
  window.scaned = scaned
  if (appRuntime()) clicked(SCREEN)
  else {
    const title = t('scan.pageTitle', '扫描二维码')
    showDialog({ url: getLocalPathPrefix() + SCREEN, window, title })
  }
}

/** Gives a code to the screen that opened this one, and leaves. */
export function answerScan({ type, text, file }: Barcode): void {
  const dialog = openerDialog()
  if (dialog) {
    dialog.win?.scaned?.(type, text, file)
    dialog.closeDlg()
    return
  }
  const windows = appRuntime()?.windows
  windows?.opener()?.call('scaned', type, text, file)
  windows?.current().close()
}
