// Whether pieces are in packs already, as the server tells.
import { findPacks } from '#business/chips/packs'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { alert } from '#kit'
import { t } from '#runtime'

/** Whether exactly these pieces were checked in. Nothing when no answer came, which the user has been told. */
export async function isCheckedIn({ codes, lines }: ReadProducts): Promise<boolean | undefined> {
  const packs = await findPacks(codes, () => alert(t('chips.msgInDoubt')))
  if (!packs) return undefined
  if (typeof packs === 'string') return false
  const packed = packs.reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Pieces without a product may be left out.
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  return packed > 0 && (packed === known || packed === codes.length)
}
