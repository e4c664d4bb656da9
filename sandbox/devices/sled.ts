// A sled as its maker built it: it keeps the codes that it reads, and answers short commands.
import { crc16 } from '../../src/devices/sledProtocol'
import type { LePeripheral } from './bluetooth'
import type { Pile } from './linen'
import type { Noise } from './noise'

const SCAN_EVERY = 20
const TAGS_A_SCAN = 5

export class Sled implements LePeripheral {
  readonly services = ['0000FFE0-0000-1000-8000-00805F9B34FB']
  readonly characteristics = [
    { uuid: '0000FFE1-0000-1000-8000-00805F9B34FB', notify: true, indicate: false },
  ]
  isOn = true
  /** In the order in which they were read. */
  codes: string[] = []
  send: ((bytes: Uint8Array) => void) | undefined
  onChange = () => {}
  private known = new Set<string>()
  private scanning: ReturnType<typeof setInterval> | undefined

  constructor(
    readonly deviceId: string,
    readonly name: string,
    private readonly noise: Noise,
  ) {}

  /** Reads what lies there, some tags at a time, and reports it without being asked. */
  pullTrigger(pile: Pile): void {
    clearInterval(this.scanning)
    if (!this.isOn) return
    const seen = pile.codes.filter((code) => !this.known.has(code))
    this.scanning = setInterval(() => {
      for (const code of seen.splice(0, TAGS_A_SCAN)) {
        this.hold(code)
        this.reply(`>T${code}`)
      }
      if (seen.length) return
      clearInterval(this.scanning)
      this.reply('>A3')
    }, SCAN_EVERY)
  }

  hold(...codes: string[]): void {
    for (const code of codes) this.known.add(code)
    this.codes.push(...codes)
    this.onChange()
  }

  write(bytes: Uint8Array): void {
    const command = new TextDecoder().decode(bytes)
    const index = /^>y t s (\d+)\r\n$/.exec(command)?.[1]
    if (index) this.replyCode(Number(index))
    else if (command === '>y n\r\n') this.reply(`>n ${this.codes.length}`)
    else if (command === '>c\r') this.clear()
  }

  private replyCode(index: number): void {
    const code = this.codes[index]
    if (!code) return
    const body = `${code},${index + 1}`
    this.reply(`>T${body}:${crc16(body)}`)
  }

  /** Asked by the phone, or by its own key. */
  clear(): void {
    this.forget()
    this.reply('>f13')
  }

  /** What it held is gone with its power, and it can't tell anybody. */
  runDown(): void {
    this.isOn = false
    this.forget()
  }

  private forget(): void {
    clearInterval(this.scanning)
    this.codes = []
    this.known.clear()
    this.onChange()
  }

  private reply(text: string): void {
    for (const piece of this.noise.carry(new TextEncoder().encode(`${text}\r\n`))) {
      this.send?.(piece)
    }
  }
}
