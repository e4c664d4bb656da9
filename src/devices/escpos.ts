// What a receipt is made of, and the ESC/POS commands that put it on paper.
import { toGbk } from './gbk'

export interface PrintLine {
  text: string
  /** The printer's own size number: screens print titles with 9 and everything else with 8. */
  fontSize?: number
  /** 0 left, 1 centre, 2 right. */
  align?: number
  /** A barcode line prints a fixed code and nothing of its text. */
  type?: 'barcode'
}

const DEFAULT_SIZE = 14

export const PrintUtil = {
  SetFontSize: (size: number) => [0x1d, 0x21, size],
  SetAlign: (align: number) => [0x1b, 0x61, align],
  PrintString: toGbk,
  PrintBarcode: () => [0x1d, 0x6b, 0x41, 0x05, 0x0b, 0x0c, 0x03, 0x06, 0x17],
  CutPage: () => [0x1b, 0x69],
  /** Sets the left margin back. */
  End: () => [0x1d, 0x4c, 0x1f, 0x00],
  Reset: () => [0x1b, 0x40],
}

/** All bytes of a receipt. */
export function receiptBytes(lines: PrintLine[]): Uint8Array {
  const { SetFontSize, SetAlign, PrintBarcode, PrintString, CutPage, End, Reset } = PrintUtil
  const printed = lines.map(({ text, fontSize, align, type }) => [
    ...SetFontSize(fontSize || DEFAULT_SIZE),
    ...SetAlign(align || 0),
    ...(type === 'barcode' ? PrintBarcode() : PrintString(`${text}\r\n`)),
  ])
  return Uint8Array.from([...printed.flat(), ...CutPage(), ...End(), ...Reset()])
}

/** Has the printer draw a text of single-byte characters as a QR code. */
export function qrCodeBytes(text: string): Uint8Array {
  const parameters = (...bytes: number[]) => [
    0x1d,
    0x28,
    0x6b,
    bytes.length % 256,
    Math.floor(bytes.length / 256),
    ...bytes,
  ]
  const model2 = parameters(0x31, 0x41, 0x32, 0x00)
  const dotsPerModule = parameters(0x31, 0x43, 0x08)
  const mediumCorrection = parameters(0x31, 0x45, 0x31)
  const data = parameters(0x31, 0x50, 0x30, ...[...text].map((one) => one.charCodeAt(0)))
  const print = parameters(0x31, 0x51, 0x30)
  return Uint8Array.from([...model2, ...dotsPerModule, ...mediumCorrection, ...data, ...print])
}
