// Whether a pack whose save got no answer is stored, as the server tells.
import type { ReadingDraft } from '#blocks/reading'
import { findPacks, Refused, type SentAt } from '#business/chips/packs'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { askDepts, distinct, format, isCode, toDate } from '#runtime'

/** A pack that went out, and the call that it was sent to. */
export interface SentPack extends Pick<ReadProducts, 'codes' | 'lines'> {
  url: string
  reading: ReadingDraft | undefined
  /** Codes that the server may leave out, since they stand for no product. */
  unbooked: string[]
}

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** The packs since a day that hold any of these pieces; nothing without an answer. */
async function packsOf(codes: string[], startDate: string) {
  const packs = await findPacks(codes, { startDate })
  if (packs instanceof Refused) throw packs
  return typeof packs === 'string' ? undefined : packs
}

/**
 * Whether exactly these pieces were checked in; nothing while the server doesn't answer. They may have left the house since.
 * Days earlier they may have been a pack, too, but linen needs a night to be used and come back: so a device may be set to
 * any time zone.
 */
export async function isCheckedIn(sent: SentAt<SentPack>): Promise<boolean | undefined> {
  const { codes, lines, unbooked, at } = sent
  // Handhelds with a wrong clock are no rarity. How long ago it was they know all the same.
  const depts = await askDepts({})
  if (!depts) return undefined
  const sentAt = at + (Number(depts.time) || Date.now()) - Date.now()
  // Days begin elsewhere at another time.
  const startDate = format(new Date(sentAt - DAY), 'yyyy-MM-dd')
  const packs = await packsOf(codes, startDate)
  if (!packs) return undefined
  const packed = packs
    .filter(
      ({ orderState, createTime }) =>
        isCode(orderState, 0) || Math.abs(toDate(createTime).getTime() - sentAt) < 15 * HOUR,
    )
    .reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  const isWhole = packed === codes.length
  if (!packed || (!isWhole && packed !== known)) return false
  // Another pack of as many pieces is found by a single one that lies here by mistake: several have to be in one.
  const inPacks = isWhole ? codes : codes.filter((code) => !unbooked.includes(code))
  const some = [0, 0.25, 0.5, 0.75, 1].map(
    (part) => inPacks[Math.round(part * (inPacks.length - 1))]!,
  )
  const found = await Promise.all(distinct(some).map((code) => packsOf([code], startDate)))
  return found.includes(undefined) ? undefined : found.every((packs) => packs!.length > 0)
}
