import type { WorkCheckOrder } from '#business/chips'
import { type ListPage, requestQuietly, rowsOf } from '#runtime'

/**
 * The packs that hold any of these chips, or why nobody knows: those that wait on no order yet, unless told otherwise.
 */
export async function findPacks(
  chipCodes: string[],
  query: object = { orderState: 0 },
): Promise<WorkCheckOrder[] | string> {
  const answer = await requestQuietly<ListPage<WorkCheckOrder>>(
    '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
    { pageSize: -1, chipCodes, ...query },
    { type: 'post' },
  )
  return typeof answer === 'string' ? answer : rowsOf(answer.data)
}
