// The frames of the desktop reader: start byte, control word, data length, data, check value.
import { crc16Xmodem } from './crc'
import { hexText } from './hex'

const START = 0x5a
/** Start byte, control word and data length; then the data, and two bytes of check value. */
const HEAD = 7
const CHECK = 2
/** No frame of the reader comes near it: a longer one is a damaged length, and would hold up all that follows. */
const LONGEST = 512
/** A tag report begins with two bytes about the tag; its code follows. */
const CODE = { from: 2, to: 14 }

/** Cuts frames out of a stream of bytes. What is damaged is left out, and the search goes on right behind its start. */
export class FrameCutter {
  private rest = new Uint8Array(0)

  /** The data of each frame that these bytes complete. */
  take(bytes: Uint8Array): Uint8Array[] {
    const all = new Uint8Array(this.rest.length + bytes.length)
    all.set(this.rest)
    all.set(bytes, this.rest.length)
    const found: Uint8Array[] = []
    let at = all.indexOf(START)
    while (at >= 0 && at + HEAD <= all.length) {
      const length = (all[at + 5]! << 8) | all[at + 6]!
      const end = at + HEAD + length
      if (length <= LONGEST && end + CHECK > all.length) break
      const isSound =
        length <= LONGEST &&
        crc16Xmodem(all.subarray(at + 1, end)) === ((all[end]! << 8) | all[end + 1]!)
      if (isSound) found.push(all.slice(at + HEAD, end))
      at = all.indexOf(START, isSound ? end + CHECK : at + 1)
    }
    this.rest = at < 0 ? new Uint8Array(0) : all.slice(at)
    return found
  }
}

/** The chip code that a frame's data reports, if it reports one. */
export const chipCode = (data: Uint8Array): string | undefined =>
  data.length < CODE.to ? undefined : hexText(data.subarray(CODE.from, CODE.to))
