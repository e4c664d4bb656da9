// A receipt printer: it understands the commands that come over its link and puts the rest on paper.
import type { SerialPeripheral } from './bluetooth'

/** Pieces of a line share its alignment; each has its size. */
export interface Printed {
  kind: 'text' | 'barcode' | 'qr'
  text: string
  /** How many times as wide and as high as small print. */
  width: number
  height: number
}

export interface PaperLine {
  align: number
  pieces: Printed[]
}

const LF = 0x0a

export class Printer implements SerialPeripheral {
  paired = true
  isOn = true
  /** Each receipt that was cut off, the latest last; behind them what still hangs in the printer. */
  receipts: PaperLine[][] = [[]]
  private size = 0
  private align = 0
  private qr = ''

  constructor(
    readonly address: string,
    readonly name: string,
    private readonly changed: () => void = () => {},
  ) {}

  link() {
    return {
      write: (bytes: Uint8Array) => {
        this.print(bytes)
        this.changed()
      },
      close: () => {},
    }
  }

  private print(bytes: Uint8Array): void {
    let text = 0
    let at = 0
    const flush = () => {
      if (at > text) this.put('text', new TextDecoder('gbk').decode(bytes.subarray(text, at)))
    }
    while (at < bytes.length) {
      const length = this.command(bytes, at, flush)
      at += length || 1
      if (length) text = at
      else if (bytes[at - 1] === LF) {
        flush()
        text = at
        this.paper.push({ align: this.align, pieces: [] })
      } else if (bytes[at - 1]! > 0x80) at++
    }
    flush()
  }

  /** Obeys the command that begins here and answers its length; 0 when it is text. */
  private command(bytes: Uint8Array, at: number, before: () => void): number {
    const [first, second, third = 0, fourth = 0] = bytes.subarray(at, at + 4)
    const obey = (length: number, run: () => void = () => {}) => {
      before()
      run()
      return length
    }
    if (first === 0x1b) {
      if (second === 0x40) return obey(2, () => this.reset())
      if (second === 0x69) return obey(2, () => this.receipts.push([]))
      if (second === 0x61) return obey(3, () => this.setAlign(third))
    }
    if (first === 0x1d) {
      if (second === 0x21) return obey(3, () => (this.size = third))
      if (second === 0x4c) return obey(4)
      if (second === 0x6b) {
        const code = bytes.subarray(at + 4, at + 4 + fourth)
        return obey(4 + fourth, () => this.putAlone('barcode', [...code].join(' ')))
      }
      if (second === 0x28) {
        const end = at + 5 + fourth + bytes[at + 4]! * 256
        return obey(end - at, () => this.drawQr(bytes.subarray(at + 5, end)))
      }
    }
    return 0
  }

  private drawQr([, what, , ...data]: Uint8Array): void {
    if (what === 0x50) this.qr = String.fromCharCode(...data)
    if (what === 0x51) this.putAlone('qr', this.qr)
  }

  /** What is drawn takes lines of its own. */
  private putAlone(kind: Printed['kind'], text: string): void {
    this.put(kind, text)
    this.paper.push({ align: this.align, pieces: [] })
  }

  private reset(): void {
    this.size = 0
    this.align = 0
  }

  private setAlign(align: number): void {
    this.align = align
    const line = this.paper[this.paper.length - 1]
    if (line && !line.pieces.length) line.align = align
  }

  private get paper(): PaperLine[] {
    return this.receipts[this.receipts.length - 1]!
  }

  private put(kind: Printed['kind'], text: string): void {
    const shown = text.replace(/[\r\n]/g, '')
    if (!this.paper.length) this.paper.push({ align: this.align, pieces: [] })
    if (!shown) return
    const width = ((this.size >> 4) & 7) + 1
    const height = (this.size & 7) + 1
    this.paper[this.paper.length - 1]!.pieces.push({ kind, text: shown, width, height })
  }
}
