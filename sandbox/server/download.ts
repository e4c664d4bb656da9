// Files in place of answers: documents, spreadsheets, pictures.
import writeXlsxFile from 'write-excel-file/node'

export class Download {
  constructor(
    readonly content: Promise<Blob> | Blob,
    /** What it is stored as; a file without a name is shown where it is opened. */
    readonly name = '',
  ) {}

  async respond(): Promise<Response> {
    const content = await this.content
    const headers = new Headers({ 'content-length': String(content.size) })
    if (content.type) headers.set('content-type', content.type)
    if (this.name) {
      headers.set('content-disposition', `attachment; filename="${encodeURIComponent(this.name)}"`)
    }
    return new Response(content, { headers })
  }
}

/** A workbook as the server's exports make it: a row of headings, then one row a record. */
export function spreadsheet(name: string, rows: (string | number)[][]): Download {
  const [headings = [], ...records] = rows
  const data = [headings.map((value) => ({ value, fontWeight: 'bold' as const })), ...records]
  const file = writeXlsxFile(data, { sheet: name }).toBuffer()
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'
  return new Download(
    file.then((content) => new Blob([new Uint8Array(content)], { type })),
    `${name}.xlsx`,
  )
}
