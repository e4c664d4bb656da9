// Whether pieces are in packs already, as the server tells.
import { findPacks } from '#business/chips/packs'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { alert } from '#kit'
import { t } from '#runtime'

/** Whether exactly these pieces were checked in. Nothing while the server doesn't tell, which the user is told with `tells`. */
export async function isCheckedIn(
  { codes, lines }: Pick<ReadProducts, 'codes' | 'lines'>,
  tells: boolean,
): Promise<boolean | undefined> {
  const tellDoubt = () => tells && alert(t('chips.msgInDoubt'))
  const packs = await findPacks(codes, tellDoubt)
  if (typeof packs === 'string') await tellDoubt()
  if (!Array.isArray(packs)) return undefined
  const packed = packs.reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Pieces without a product may be left out.
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  return packed > 0 && (packed === known || packed === codes.length)
}
