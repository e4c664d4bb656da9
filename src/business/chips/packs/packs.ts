import type { WorkCheckOrder } from '#business/chips'
import { isOk, type ListPage, refusal, requestQuietly, rowsOf } from '#runtime'
import { Refused } from './lastSent'

/**
 * The packs that hold any of these chips, or why nobody knows: those that are on no order yet, unless told otherwise.
 */
export async function findPacks(
  chipCodes: string[],
  query: object = { orderState: 0 },
): Promise<WorkCheckOrder[] | Refused | string> {
  const answer = await requestQuietly<ListPage<WorkCheckOrder>>(
    '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
    { pageSize: -1, chipCodes, ...query },
    { type: 'post', takesRefusals: true },
  )
  if (typeof answer === 'string') return answer
  return isOk(answer) ? rowsOf(answer.data) : new Refused(refusal(answer))
}
