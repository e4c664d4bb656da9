// Whether pieces are in packs already, as the server tells.
import type { ReadingDraft } from '#blocks/reading'
import { findPacks } from '#business/chips/packs'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { format, isCode, requestDepts, toDate } from '#runtime'

/** A pack that went out, and the call that it was sent to. */
export interface SentPack extends Pick<ReadProducts, 'codes' | 'lines'> {
  url: string
  reading: ReadingDraft | undefined
  /** When, by the clock of the device. */
  at: number
}

/** How far an answer may be behind its request. */
const HOUR = 3_600_000
const DAY = 24 * HOUR

/**
 * Whether exactly these pieces were checked in; nothing while the server doesn't tell. They may have left the house since,
 * and come back: of the packs that have left only those from the time of the save count.
 */
export async function isCheckedIn({ codes, lines, at }: SentPack): Promise<boolean | undefined> {
  // Handhelds with a wrong clock are no rarity. How long ago it was they know all the same.
  const depts = await requestDepts({})
  if (typeof depts === 'string') return undefined
  const sentAt = at + (Number(depts.time) || Date.now()) - Date.now()
  // Days begin elsewhere at another time.
  const startDate = format(new Date(sentAt - DAY), 'yyyy-MM-dd')
  const packs = await findPacks(codes, { startDate })
  if (typeof packs === 'string') return undefined
  const packed = packs
    .filter(
      ({ orderState, createTime }) =>
        isCode(orderState, 0) || Math.abs(toDate(createTime).getTime() - sentAt) < HOUR,
    )
    .reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Pieces without a product may be left out.
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  return packed > 0 && (packed === known || packed === codes.length)
}
