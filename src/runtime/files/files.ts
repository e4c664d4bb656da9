// Files for the user: what the server produces, and tables of the page as spreadsheets.
import { appRuntime } from '#host'
import { alert, showProgress } from '#kit'
import {
  addQuery,
  getToken,
  isServer,
  isWeiXin,
  makeAjaxUrl,
  openUrl,
  parseServerJson,
  Query,
  refusal,
  t,
  wait,
} from '#runtime'
import { serverUrl } from '#settings'

const FOLDER = '_doc/washing/'

/** A file's address with the login token, since a download sends no headers. Other sites never get it. */
export function withToken(url: string): string {
  if (!isServer(url) || new Query(new URL(url, serverUrl).search).hasParam('token')) return url
  return addQuery(url, `token=${encodeURIComponent(getToken())}`)
}

/**
 * Opens a file that the server makes. In the installed app `callback`, when given, gets the file's name instead, and the
 * server's message is shown when it refuses. Tells whether the file came, as far as a page can know.
 */
export async function downloadFile(
  url: string,
  callback?: (fileName: string) => void,
): Promise<boolean> {
  const address = withToken(makeAjaxUrl(url))
  const app = appRuntime()
  if (app) {
    // Browsers never need it, and the app has it at hand.
    const { downloadIntoApp } = await import('./appDownload')
    const fileName = await downloadIntoApp(app, {
      url: address,
      folder: FOLDER,
      texts: {
        waiting: t('common.txtDownloadTitle', '正在下载...'),
        connected: t('common.txtDownloadConnected', '已连接到服务器'),
        receiving: t('common.txtDownloadProcess', '正在下载'),
        done: t('common.txtDownloadSuccess', '下载完成！'),
        failed: t('common.txtDownloadState', '下载状态：'),
      },
      backKey: 'close',
      fault: async (download) =>
        download.downloadedSize < MESSAGE_AT_MOST
          ? refusalIn(await app.files.read(download.fileName))
          : undefined,
    })
    if (fileName) (callback ?? app.files.open)(fileName)
    return Boolean(fileName)
  }
  // In a window of its own the page stays as it is, whatever the server answers and however long that takes. WeChat has
  // only one, and other browsers may refuse another.
  if (isWeiXin() || !window.open(address)) openUrl(address)
  // A second tap would have the server make all of it again.
  await showProgress(wait(BEGINS_WITHIN), t('common.txtDownloadTitle', '正在下载...'))
  return true
}

const BEGINS_WITHIN = 1500
/** Bytes; what is larger is a file and no message. */
const MESSAGE_AT_MOST = 10_000

/** The server refuses with an answer in the place of the file. */
async function refusalIn(file: Blob): Promise<string | undefined> {
  if (file.size >= MESSAGE_AT_MOST) return undefined
  try {
    const answer = parseServerJson(await file.text())
    return 'state' in answer ? refusal(answer) : undefined
  } catch {
    return undefined
  }
}

/** Lets the browser store what the page holds. */
function store(content: Blob, name: string): void {
  const address = URL.createObjectURL(content)
  save(address, name)
  // The browser reads it only after the click has been handled.
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}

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
  // It stores nothing that a page holds, and says nothing about it.
  if (isWeiXin()) {
    await alert(t('common.msgStoreElsewhere'))
    return
  }
  const { spreadsheet } = await import('./spreadsheet')
  const file = await spreadsheet(table, title)
  store(new Blob([file], { type: 'application/octet-stream' }), `${title}.xlsx`)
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

/**
 * The older export: the table's markup in a file that spreadsheet programs read as a workbook. No screen calls this today.
 */
export function table2excel_11111(tableId: string, title: string): void {
  const table = document.getElementById(tableId)
  if (!table) return
  const workbook = `<html xmlns:o="urn:schemas-microsoft-com:office:office" xmlns:x="urn:schemas-microsoft-com:office:excel" xmlns="http://www.w3.org/TR/REC-html40">
<head><meta charset="utf-8"><!--[if gte mso 9]><xml><x:ExcelWorkbook><x:ExcelWorksheets><x:ExcelWorksheet><x:Name>{worksheet}</x:Name><x:WorksheetOptions><x:DisplayGridlines/></x:WorksheetOptions></x:ExcelWorksheet></x:ExcelWorksheets></x:ExcelWorkbook></xml><![endif]--></head>
<body><table width="50%" border="1">`
  const content = `${formatExcelData(workbook, { worksheet: markup(title) })}${table.innerHTML}</table></body></html>`
  save(`data:application/vnd.ms-excel;base64,${base64(content)}`, `${title}.xls`)
}
