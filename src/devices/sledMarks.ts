// How far the lists of sleds are done with: saved, or cleared by the user. A sled that is away or off can't be cleared,
// and what it still holds must not come back in the next customer's order.

/** A sled's list up to the place that holds the code `last`. */
export interface SledMark {
  count: number
  last: string
}

/** By the sleds' device ids. */
export type SledMarks = Record<string, SledMark>

const KEY = 'sledMarks'

function kept(): SledMarks {
  try {
    return JSON.parse(localStorage.getItem(KEY) || '{}') ?? {}
  } catch {
    return {}
  }
}

export const sledMark = (deviceId = ''): SledMark | undefined => kept()[deviceId]

export const keepMarks = (marks: SledMarks): void =>
  localStorage.setItem(KEY, JSON.stringify({ ...kept(), ...marks }))

/** Once the sled has cleared its list. */
export function dropMark(deviceId = ''): void {
  const { [deviceId]: _, ...others } = kept()
  localStorage.setItem(KEY, JSON.stringify(others))
}
