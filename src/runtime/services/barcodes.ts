// Scanning a code from a screen: the scan screen opens over it and calls its operation `scaned`.
import { appRuntime, askWeixin, type Barcode } from '#host'
import { alert } from '#kit'
import {
  clicked,
  getLocalPathPrefix,
  goBack,
  isWeiXin,
  openerDialog,
  showDialog,
  t,
} from '#runtime'
import { initWeixin } from './weixin'

type Scaned = (type: string, result: string, file: string) => void

declare global {
  interface Window {
    /** What a screen does with a code that the scan screen found for it. */
    scaned?: Scaned
    /** Says on a screen why the scan screen, which has gone, found none. */
    scanRefused?: (message: string) => void
  }
}

const SCREEN = '/html/common/barcode_scan.html'

/** Opens the scan screen, which closes itself once a code is found; WeChat has a scanner of its own. */
export function scanBarcode(scaned: Scaned): void {
  window.scaned = scaned
  window.scanRefused = alert
  const title = t('scan.pageTitle', '扫描二维码')
  if (isWeiXin()) scanInWeixin(scaned)
  else if (appRuntime()) clicked(SCREEN, title)
  else showDialog({ url: getLocalPathPrefix() + SCREEN, window, title })
}

async function scanInWeixin(scaned: Scaned): Promise<void> {
  const weixin = await initWeixin()
  const asked = weixin && askWeixin<{ resultStr: string }>(weixin.scanQRCode, { needResult: 1 })
  const found = await asked?.catch((error) => alert(String(error?.errMsg ?? error)))
  if (!found) return
  // A barcode's text comes after its kind and a comma.
  const [, type = 'QR_CODE', text = ''] = /^(?:([A-Z]+_\d+),)?(.*)$/s.exec(found.resultStr) ?? []
  scaned(type, text, '')
}

/** Gives a code, if one was found, to the screen that opened this one, and leaves. */
export function answerScan(code: Barcode | undefined): void {
  if (code) tellOpener('scaned', code.type, code.text, code.file)
  leave()
}

/** Leaves, and has the screen that opened this one say why nothing was scanned. */
export function refuseScan({ message }: Error): void {
  tellOpener('scanRefused', message)
  leave()
}

function tellOpener(operation: 'scaned' | 'scanRefused', ...values: string[]): void {
  const dialog = openerDialog()
  const call = dialog?.win?.[operation] as ((...values: string[]) => void) | undefined
  if (dialog) call?.(...values)
  else
    appRuntime()
      ?.windows.current()
      .below?.call(operation, ...values)
}

function leave(): void {
  const dialog = openerDialog()
  if (dialog) dialog.closeDlg()
  else goBack()
}
