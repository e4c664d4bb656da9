// Writes simple PDF documents with Chinese text, as the service's server makes them for contracts.
// The font is named and not embedded: whoever shows the text needs the character maps of Chinese fonts.
import { deflateSync } from 'node:zlib'

export interface Paragraph {
  text: string
  size?: number
  align?: 'left' | 'center'
  /** Space above it, in points. */
  above?: number
}

/**
 * An A4 page in points. PDF measures y upwards from the lower edge, so `bottom` is the lowest y
 * for a line of text, while `top` is taken off the height.
 */
const page = { width: 595, height: 842, side: 64, top: 72, bottom: 64 }

const isWide = (letter: string) => letter > '\u00ff'
/**
 * An estimate that must agree with the font's widths in `pdf`: 1000 by default and 500 for codes 1
 * to 95. At size 12, "A1单" takes 6 + 6 + 12 = 24 points.
 */
const widthOf = (text: string, size: number) =>
  [...text].reduce((sum, letter) => sum + (isWide(letter) ? size : size / 2), 0)

/** Breaks a text where the line is full: after every Chinese letter, but before no sign that ends something. */
function linesOf(text: string, size: number): string[] {
  const lines = ['']
  // A run of ASCII stays in one piece and closing signs stick to what precedes them: "共12页。" gives
  // "共", "12", "页。".
  for (const piece of text.match(/[\x20-\x7f]+[，。；：、）]*|.[，。；：、）]*/gu) ?? []) {
    const line = lines[lines.length - 1] + piece
    // The line has 467 points, so 38 Chinese letters of size 12 fit (456) and the 39th (468) moves
    // down. A piece too long for any line stays on the empty one, whole.
    if (widthOf(line, size) > page.width - 2 * page.side && lines[lines.length - 1])
      lines.push(piece)
    else lines[lines.length - 1] = line
  }
  return lines
}

const hex = (text: string) =>
  Array.from(text, (letter) => letter.charCodeAt(0).toString(16).padStart(4, '0')).join('')

const textAt = (text: string, x: number, y: number, size: number) =>
  `BT /F1 ${size} Tf 1 0 0 1 ${x.toFixed(1)} ${y.toFixed(1)} Tm <${hex(text)}> Tj ET`

/** The drawing commands of each page. */
function layOut(paragraphs: Paragraph[]): string[] {
  const pages: string[][] = [[]]
  let y = page.height - page.top
  for (const { text, size = 12, align, above = 4 } of paragraphs) {
    y -= above
    for (const line of linesOf(text, size)) {
      y -= size * 1.7
      // The baseline is lowered before this test, so a line that would reach into the foot opens a
      // new page and is placed there.
      if (y < page.bottom) {
        pages.push([])
        y = page.height - page.top - size * 1.7
      }
      const x = align === 'center' ? (page.width - widthOf(line, size)) / 2 : page.side
      pages[pages.length - 1]!.push(textAt(line, x, y, size))
    }
  }
  // The foot names the total, so it can only be added once all pages are laid out.
  return pages.map((commands, index) => {
    const foot = `第 ${index + 1} 页 / 共 ${pages.length} 页`
    return [...commands, textAt(foot, (page.width - widthOf(foot, 9)) / 2, 36, 9)].join('\n')
  })
}

export function pdf(paragraphs: Paragraph[]): Uint8Array<ArrayBuffer> {
  const contents = layOut(paragraphs)
  // Five fixed objects come first, then two for each page: page one is 6 with its content in 7,
  // page two 8 and 9. Another fixed object would shift these numbers.
  const first = 6
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${contents.length} /Kids [${contents.map((_, i) => `${first + 2 * i} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [4 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> /FontDescriptor 5 0 R /DW 1000 /W [1 95 500] >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
    ...contents.flatMap((commands, i) => {
      // Latin-1 keeps one character for each byte, so the string lengths used for /Length and the
      // offsets below are byte counts.
      const stream = deflateSync(commands).toString('latin1')
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${page.width} ${page.height}] /Resources << /Font << /F1 3 0 R >> >> /Contents ${first + 2 * i + 1} 0 R >>`,
        `<< /Length ${stream.length} /Filter /FlateDecode >>\nstream\n${stream}\nendstream`,
      ]
    }),
  ]
  let file = '%PDF-1.5\n'
  const places = objects.map((object, i) => {
    // The offset is taken before the object is appended; the first is 9, the length of the header
    // line.
    const place = file.length
    file += `${i + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const size = objects.length + 1
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`
  // `file` doesn't contain the table yet, so its length is where the table begins.
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
  return new Uint8Array(Buffer.from(file + table + end, 'latin1'))
}
