// What a radio does to messages on their way: some come in pieces, some twice, some damaged.
import type { Chance } from '../world/chance'

/** Each is the share of messages that it happens to. */
export interface NoiseShares {
  split: number
  repeated: number
  garbled: number
}

export const quiet: NoiseShares = { split: 0, repeated: 0, garbled: 0 }

export class Noise {
  constructor(
    private readonly chance: Chance,
    private readonly shares: NoiseShares,
  ) {}

  /** The pieces in which a message arrives. */
  carry(message: Uint8Array): Uint8Array[] {
    const { chance, shares } = this
    let bytes = Uint8Array.from(message)
    if (chance.happens(shares.garbled))
      bytes[chance.between(0, bytes.length - 1)]! ^= 1 << chance.between(0, 6)
    const pieces: Uint8Array[] = []
    if (chance.happens(shares.repeated)) {
      // Once more on its own, or joined with the first.
      if (chance.happens(0.5)) pieces.push(bytes)
      else bytes = Uint8Array.from([...bytes, ...bytes])
    }
    const cut = chance.happens(shares.split) ? chance.between(1, bytes.length - 1) : 0
    if (cut) pieces.push(bytes.slice(0, cut))
    return [...pieces, bytes.slice(cut)]
  }
}
