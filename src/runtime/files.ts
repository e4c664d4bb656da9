// Files for the user: what the server produces, and tables of the page as spreadsheets.
import { appRuntime, DownloadState } from '#host'
import { serverUrl } from '#settings'
import { addQuery, Query } from './address'
import { makeAjaxUrl, networkError } from './ajax'
import { getToken } from './loginInfo'
import { t } from './texts'
import { openUrl } from './windows'

const FOLDER = '_doc/washing/'

/** A file's address with the login token, since a download sends no headers. Other sites never get it. */
export function withToken(url: string): string {
  const { origin, search } = new URL(url, serverUrl)
  if (origin !== new URL(serverUrl).origin || new Query(search).hasParam('token')) return url
  return addQuery(url, `token=${encodeURIComponent(getToken())}`)
}

/** Fetches a file and opens it. In the installed app `callback`, when given, gets the file's name instead. */
export function downloadFile(url: string, callback?: (fileName: string) => void): void {
  const address = withToken(makeAjaxUrl(url))
  const app = appRuntime()
  if (!app) return openUrl(address)
  const waiting = app.notices.waiting(t('common.txtDownloadTitle', '正在下载...'), {
    width: 260,
    height: 200,
    backKey: 'close',
  })
  const download = app.downloads.create(address, FOLDER)
  if (!download) return waiting.close()
  download.onStateChange(({ state, status, fileName, downloadedSize, totalSize }) => {
    if (state === DownloadState.connected) {
      waiting.setTitle(t('common.txtDownloadConnected', '已连接到服务器'))
    } else if (state === DownloadState.receiving) {
      const done = totalSize ? `(${Math.floor((downloadedSize / totalSize) * 100)}%)` : ''
      waiting.setTitle(t('common.txtDownloadProcess', '正在下载') + done)
    } else if (state === DownloadState.finished) {
      waiting.close()
      if (status !== 200) {
        const failed = t('common.txtDownloadState', '下载状态：') + status
        return app.notices.toast(status ? failed : networkError())
      }
      app.notices.toast(t('common.txtDownloadSuccess', '下载完成！'))
      if (callback) callback(fileName)
      else app.files.open(fileName)
    }
  })
  download.start()
}

/** Lets the browser store a file. */
function save(address: string, name: string): void {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  document.body.append(link)
  link.click()
  link.remove()
}

/** Stores a table of the page as a spreadsheet called after `title`. */
export async function table2excel(tableId: string, title: string): Promise<void> {
  const table = document.getElementById(tableId)
  if (!(table instanceof HTMLTableElement)) return
  const { spreadsheet } = await import('./spreadsheet')
  const file = await spreadsheet(table, title)
  const address = URL.createObjectURL(new Blob([file], { type: 'application/octet-stream' }))
  save(address, `${title}.xlsx`)
  // The browser reads the file only after the click has been handled.
  setTimeout(() => URL.revokeObjectURL(address), 60000)
}

export function base64(content: string): string {
  const bytes = new TextEncoder().encode(content)
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}

/** Puts values in the place of their names in braces; a name without a value stays. */
export const formatExcelData = (text: string, values: Record<string, string>): string =>
  text.replace(/{(\w+)}/g, (name, key) => values[key] ?? name)

const markup = (text: string): string => {
  const element = document.createElement('i')
  element.textContent = text
  return element.innerHTML
}

/** The older export: the table's markup in a file that spreadsheet programs read as a workbook. */
export function table2excel_11111(tableId: string, title: string): void {
  const table = document.getElementById(tableId)
  if (!table) return
  const workbook = `<html xmlns:o="urn:schemas-microsoft-com:office:office" xmlns:x="urn:schemas-microsoft-com:office:excel" xmlns="http://www.w3.org/TR/REC-html40">
<head><meta charset="utf-8"><!--[if gte mso 9]><xml><x:ExcelWorkbook><x:ExcelWorksheets><x:ExcelWorksheet><x:Name>{worksheet}</x:Name><x:WorksheetOptions><x:DisplayGridlines/></x:WorksheetOptions></x:ExcelWorksheet></x:ExcelWorksheets></x:ExcelWorkbook></xml><![endif]--></head>
<body><table width="50%" border="1">`
  const content = `${formatExcelData(workbook, { worksheet: markup(title) })}${table.innerHTML}</table></body></html>`
  save(`data:application/vnd.ms-excel;base64,${base64(content)}`, `${title}.xls`)
}
