// What the sled and the phone say to each other: lines of text over one Bluetooth LE characteristic.
import { crc16Mcrf4xx } from './crc'
import { hexText } from './hex'

export const sledCommand = {
  count: '>y n\r\n',
  code: (index: number) => `>y t s ${index}\r\n`,
  stop: '3\r\n',
  clear: '>c\r',
}

/** `sequence` is the code's number in the sled's list. */
export interface SledCode {
  kind: 'code'
  code: string
  sequence: number
  hasCheck: boolean
}

export type SledReply =
  | { kind: 'count'; total: number }
  | SledCode
  | { kind: 'garbled'; hasCheck: boolean }
  | { kind: 'ready' }
  | { kind: 'cleared' }

const encoder = new TextEncoder()

/** The check value of a text as the sled writes it: four digits, the low byte first. */
export function crc16(text: string): string {
  const value = crc16Mcrf4xx(encoder.encode(text))
  return hexText([value & 0xff, value >> 8])
}

/** Whether the body of a code record ("code,sequence:check") carries the right check value. */
export function crcTag(body: string): boolean {
  const [text = '', check = ''] = body.split(':')
  return crc16(text) === check.toUpperCase()
}

/** Understands one line of the sled, without its line end; nothing for a line that says nothing to us. */
export function parseReply(line: string): SledReply | undefined {
  // A clear may meet a record that was on its way, and the sled may space its letters.
  if (line.replace(/[\s\0]/g, '').endsWith('>f13')) return { kind: 'cleared' }
  if (/^>n/i.test(line)) {
    const total = Number.parseInt(line.slice(line.lastIndexOf(' ') + 1), 10)
    return Number.isNaN(total) ? undefined : { kind: 'count', total }
  }
  if (line.startsWith('>T')) return parseCode(line.slice(2))
  if (line.startsWith('>A')) return { kind: 'ready' }
  return undefined
}

function parseCode(body: string): SledReply {
  const hasCheck = body.includes(':')
  if (body.includes('>') || (hasCheck && !crcTag(body))) {
    // A damaged letter alone may look like a colon.
    return { kind: 'garbled', hasCheck: /,\d+:/.test(body) }
  }
  const [code = '', sequence = ''] = body.split(':')[0]!.split(',')
  // Some sleds put the chip's protocol word before its code.
  const long = code.length >= 28 && /^3[04]00E/i.test(code)
  return {
    kind: 'code',
    code: long ? code.slice(4) : code,
    sequence: Number.parseInt(sequence, 10) || 0,
    hasCheck,
  }
}

/** Puts lines together from what the notifications bring: pieces of lines, or several at once. */
export class SledLines {
  private rest = ''

  /** The lines that this piece completes. */
  take(piece: string): string[] {
    const lines = (this.rest + piece).split('\r\n')
    this.rest = lines.pop()!
    return lines
  }
}
