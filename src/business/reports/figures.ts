import { toFixed } from '#runtime'

/** A part of a whole, in percent; of nothing there is no part. */
export const ratio = (part: number, whole: number, decimals = 2): string =>
  whole ? `${toFixed((part / whole) * 100, decimals)}%` : '-'
