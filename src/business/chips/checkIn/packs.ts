// Whether pieces are in packs already, as the server tells.
import { findPacks } from '#business/chips/packs'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { alert } from '#kit'
import { format, loadDepts, t, toDate } from '#runtime'

/** A pack that went out, and the call that it was sent to. */
export interface SentPack extends Pick<ReadProducts, 'codes' | 'lines'> {
  url: string
  /** When, by the clock of the device. */
  at: number
}

/** How far an answer may be behind its request. */
const HOUR = 3_600_000

/**
 * Whether exactly these pieces were checked in. They may have left the house since, and come back: only packs from the time
 * of the save count. Nothing while the server doesn't tell, which the user is told with `tells`.
 */
export async function isCheckedIn(
  { codes, lines, at }: SentPack,
  tells: boolean,
): Promise<boolean | undefined> {
  const tellDoubt = () => tells && alert(t('chips.msgInDoubt'))
  // Handhelds with a wrong clock are no rarity. How long ago it was they know all the same.
  const depts = await loadDepts({}, { tell: tellDoubt })
  if (!depts) return undefined
  const sentAt = at + (Number(depts.time) || Date.now()) - Date.now()
  const startDate = format(new Date(sentAt - HOUR), 'yyyy-MM-dd')
  const packs = await findPacks(codes, { startDate }, tellDoubt)
  if (typeof packs === 'string') await tellDoubt()
  if (!Array.isArray(packs)) return undefined
  const packed = packs
    .filter(({ createTime }) => Math.abs(toDate(createTime).getTime() - sentAt) < HOUR)
    .reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Pieces without a product may be left out.
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  return packed > 0 && (packed === known || packed === codes.length)
}
