// A desktop reader: once started it reports every tag on it again and again, without a pause.
import { crc16Xmodem } from '../../src/devices/crc'
import { hexBytes, hexText } from '../../src/devices/hex'
import type { SerialPeripheral } from './bluetooth'
import type { Pile } from './linen'
import type { Noise } from './noise'

const EVERY = 25
const TAGS_AT_A_TIME = 12

/** A frame that reports a tag: two bytes about it, its code, the antenna and the signal. */
export function tagFrame(code: string): Uint8Array {
  // The code has to be hex digits. One of 24 digits becomes 12 bytes, which makes 18 bytes of
  // data, a body of 24 and a frame of 27.
  const data = [0x00, 0x0c, ...hexBytes(code)!, 0x30, 0x00, 0x01, 0x2d]
  const body = Uint8Array.from([0x00, 0x01, 0x12, 0x00, 0x00, data.length, ...data])
  const check = crc16Xmodem(body)
  // The checksum covers the body without the leading 0x5a, and its high byte goes first.
  return Uint8Array.from([0x5a, ...body, check >> 8, check & 0xff])
}

/**
 * Only the beginning of a write is compared, in capital hex digits, and each write on its own: a
 * command spread over two writes isn't recognised.
 */
const commands = { start: /^5A00010210/, stop: /^5A000102FF/ }

export class DesktopReaderDevice implements SerialPeripheral {
  readonly paired = true
  isOn = true
  private reading: ReturnType<typeof setInterval> | undefined
  private next = 0

  constructor(
    readonly address: string,
    readonly name: string,
    private readonly pile: Pile,
    private readonly noise: Noise,
  ) {}

  link(send: (bytes: Uint8Array) => void) {
    return {
      write: (bytes: Uint8Array) => {
        const command = hexText(bytes)
        if (commands.stop.test(command)) this.stop()
        if (commands.start.test(command)) this.start(send)
      },
      close: () => this.stop(),
    }
  }

  private start(send: (bytes: Uint8Array) => void): void {
    // Without this a second start would leave the first timer running with nothing left to stop it
    // by.
    this.stop()
    this.reading = setInterval(() => {
      // Looked up at each tick, because the pile replaces its array whenever linen is laid or
      // taken away.
      const { codes } = this.pile
      for (let i = 0; i < Math.min(TAGS_AT_A_TIME, codes.length); i++) {
        const code = codes[this.next++ % codes.length]!
        for (const piece of this.noise.carry(tagFrame(code))) send(piece)
      }
    }, EVERY)
  }

  private stop(): void {
    clearInterval(this.reading)
  }
}
