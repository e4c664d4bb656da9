import { type Answer, t } from '#runtime'

type Count = (count: number) => string

const counted =
  (key: string): Count =>
  (count) =>
    t(`countedOut.${key}`, { count })

/** What the server made of read pieces that weren't where they should have been; `saved` when all of them were. */
export const outcomeText =
  (saved: string, outed: Count = counted('msgOuted'), notIn: Count = counted('msgNotIn')) =>
  ({ extra }: Answer): string => {
    const { outedChips = [], notInChips = [] } = extra ?? {}
    const lines = [
      outedChips.length && outed(outedChips.length),
      notInChips.length && notIn(notInChips.length),
    ]
    return lines.filter(Boolean).join('\n') || saved
  }
