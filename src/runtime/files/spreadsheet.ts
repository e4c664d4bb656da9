// Turns a table of the page into a workbook: cells as they are shown, numbers as numbers.
import writeXlsxFile, { type CellObject, type SheetData } from 'write-excel-file/browser'

/** Longer ones are telephones, orders or accounts: texts, of which a spreadsheet might lose the end. */
const DIGITS = 10

/** What a cell shows: the choice or text of its field, else its visible text. */
function shownText(cell: HTMLTableCellElement): string {
  const field = cell.querySelector<HTMLInputElement | HTMLSelectElement>(
    'input:not([type=hidden]), select, textarea',
  )
  if (field instanceof HTMLSelectElement) return field.selectedOptions[0]?.text.trim() ?? ''
  if (field && !/checkbox|radio|button/.test(field.type)) return field.value.trim()
  // biome-ignore lint/performance/useDomNodeTextContent: only what is shown, with its line breaks
  return cell.innerText.trim()
}

/** "1,234.50" is a number that shows two decimals; "007" and "13800138000123" are texts. */
function cellValue(text: string): CellObject {
  const [, sign = '', currency = '', whole = '', decimals = '', percent = ''] =
    /^([-+]?)([¥￥]?)((?:0|[1-9]\d{0,2}(?:,\d{3})+|[1-9]\d*))(\.\d+)?(%?)$/.exec(text) ?? []
  const digits = whole.replace(/,/g, '')
  if (!whole || digits.length > DIGITS) return { type: String, value: text }
  const value = Number(sign + digits + decimals) / (percent ? 100 : 1)
  const pattern = (whole.includes(',') ? '#,##0' : '0') + decimals.replace(/\d/g, '0') + percent
  const format = currency ? `"${currency}"${pattern}` : pattern
  return { type: Number, value, format }
}

/** How much room a text takes, in the width of a digit. */
const widthOf = (text: string): number =>
  Math.max(...text.split('\n').map((line) => line.replace(/[^\x20-\xff]/g, 'xx').length))

const isShown = (element: Element): boolean => getComputedStyle(element).display !== 'none'

/** The cells of a table as rows of a sheet, and how wide its columns are. */
export function readTable(table: HTMLTableElement): {
  data: SheetData
  columns: { width: number }[]
} {
  const data: SheetData = []
  const widths: number[] = []
  const rows = [...table.rows].filter(isShown)
  rows.forEach((row, y) => {
    let x = 0
    const line = (data[y] = data[y] ?? [])
    for (const cell of [...row.cells].filter(isShown)) {
      // Places that a merged cell above covers are taken.
      while (line[x] !== undefined) x++
      const columnSpan = cell.colSpan
      const rowSpan = Math.min(cell.rowSpan || rows.length, rows.length - y)
      for (let down = 0; down < rowSpan; down++) {
        const covered = (data[y + down] = data[y + down] ?? [])
        for (let right = 0; right < columnSpan; right++) covered[x + right] = null
      }
      const text = shownText(cell)
      line[x] = {
        ...cellValue(text),
        ...(columnSpan > 1 && { columnSpan }),
        ...(rowSpan > 1 && { rowSpan }),
        ...(cell.tagName === 'TH' && { fontWeight: 'bold' as const }),
        ...(text.includes('\n') && { wrap: true }),
      }
      if (columnSpan === 1) widths[x] = Math.max(widths[x] ?? 8, widthOf(text) + 2)
      x += columnSpan
    }
  })
  return {
    data,
    columns: Array.from(widths, (width) => ({ width: Math.min(width ?? 8, 50) })),
  }
}

export function spreadsheet(table: HTMLTableElement, title: string): Promise<Blob> {
  const { data, columns } = readTable(table)
  // These signs and longer names make the whole file unreadable.
  const sheet = title
    .replace(/[\\/?*[\]:]/g, ' ')
    .trim()
    .slice(0, 31)
  return writeXlsxFile(data, { sheet: sheet || 'Sheet1', columns }).toBlob()
}
