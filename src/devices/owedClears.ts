// What sleds still hold that is done with: saved, or cleared by the user. A sled that is away can't be cleared, nor one
// that has read more since; it owes that clear, and until then nothing of it may come back in the next customer's order.
import { keepOnDevice, keptOnDevice } from '#runtime'

/** A sled's list up to a place. */
export interface SledPlace {
  /** How many codes there are up to it. */
  count: number
  /** One of them with its number in the list, by which another list is known that the sled has begun since. */
  code: string
  number: number
}

/** By the sleds' device ids. */
export type SledPlaces = Record<string, SledPlace>

const KEY = 'owedClears'
const all = (): SledPlaces => keptOnDevice(KEY) ?? {}

export const owedClear = (deviceId = ''): SledPlace | undefined => all()[deviceId]

export const oweClears = (places: SledPlaces): void => keepOnDevice(KEY, { ...all(), ...places })

/** The sled has cleared its list, or begun another. */
export function dropClear(deviceId = ''): void {
  const { [deviceId]: _, ...others } = all()
  keepOnDevice(KEY, others)
}
