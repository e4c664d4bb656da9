import { asSeen, type Basis, type Found } from '#blocks/decision'
import { isSorted, type ReadLinen, sortReadLinen } from '#business/chips/owners'
import { alert } from '#kit'
import { type IsAsSeen, refusal } from '#runtime'

interface Collected {
  /** As the screen knows it. */
  linen: () => ReadLinen | undefined
  /** How many pieces of it an order would hold. */
  counts: (linen: ReadLinen) => Basis
  /** Shows what has become of it. */
  lookUp: () => unknown
}

/**
 * For a `save` that collects linen. A colleague with a second reader may have collected some of it since it was looked up:
 * the order would hold less than the screen and the receipt say.
 */
export const linenAsSeen =
  ({ linen, counts, lookUp }: Collected): IsAsSeen =>
  async (wasTried) => {
    const seen = linen()
    // Orders without any piece are possible, too.
    if (!seen?.codes.length) return true
    const showAgain = async (): Promise<Found<ReadLinen>[] | undefined> => {
      const now = await sortReadLinen(seen.codes)
      if (!now) return undefined
      if (!isSorted(now)) {
        await alert(refusal(now))
        return undefined
      }
      // An own try without an answer has left nothing of it, or all.
      return [{ now, isOthers: counts(now).some(([, count]) => Number(count) > 0), end: lookUp }]
    }
    const by = (each: ReadLinen) => ({ content: [], progress: counts(each) })
    return asSeen(() => [seen], by, showAgain)(wasTried)
  }
