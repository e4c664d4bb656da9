// Whether pieces are in packs already, as the server tells.
import type { WorkCheckOrder } from '#business/chips'
import { isKnown, type ReadProducts } from '#business/chips/reading'
import { alert } from '#kit'
import { ajax, isOk, type ListPage, t } from '#runtime'

/** Whether exactly these pieces were checked in. Nothing when no answer came, which the user has been told. */
export async function isCheckedIn({ codes, lines }: ReadProducts): Promise<boolean | undefined> {
  const answer = await ajax<ListPage<WorkCheckOrder>>({
    url: '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
    type: 'post',
    data: { pageSize: -1, chipCodes: codes.join(), orderState: 0 },
    tellFailure: () => alert(t('chips.msgInDoubt')),
  })
  if (!answer) return undefined
  const packs = (isOk(answer) && answer.data?.entities) || []
  const packed = packs.reduce((sum, { totalQty }) => sum + Number(totalQty), 0)
  // Pieces without a product may be left out.
  const known = lines.reduce((sum, line) => sum + (isKnown(line) ? line.qty : 0), 0)
  return packed > 0 && (packed === known || packed === codes.length)
}
