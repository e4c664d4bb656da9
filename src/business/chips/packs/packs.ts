import type { WorkCheckOrder } from '#business/chips'
import { ajax, isOk, type ListPage, refusal, rowsOf } from '#runtime'

/**
 * The packs that hold any of these chips, or why the server doesn't tell: those that wait on no order yet, unless told
 * otherwise. Nothing comes back without an answer; the user has been told then.
 */
export async function findPacks(
  chipCodes: string[],
  query: object = { orderState: 0 },
  tellFailure?: (message: string) => unknown,
): Promise<WorkCheckOrder[] | string | undefined> {
  const answer = await ajax<ListPage<WorkCheckOrder>>({
    url: '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
    type: 'post',
    data: { pageSize: -1, chipCodes, ...query },
    tellFailure,
  })
  if (!answer) return undefined
  return isOk(answer) ? rowsOf(answer.data) : refusal(answer)
}
