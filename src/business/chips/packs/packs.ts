import type { WorkCheckOrder } from '#business/chips'
import { type Answer, ajax, isCode, isOk, type ListPage, refusal, rowsOf } from '#runtime'

const call = (name: string) => `/washing/workCheckOrder/ajax/${name}`

/**
 * The packs that hold any of these chips and are on no order yet, or why the server doesn't tell. Nothing comes back
 * without an answer; the user has been told then.
 */
export async function findPacks(
  chipCodes: string[],
  tellFailure?: (message: string) => unknown,
): Promise<WorkCheckOrder[] | string | undefined> {
  const answer = await ajax<ListPage<WorkCheckOrder>>({
    url: call('loadWorkCheckOrderList'),
    type: 'post',
    data: { pageSize: -1, chipCodes, orderState: 0 },
    tellFailure,
  })
  if (!answer) return undefined
  return isOk(answer) ? rowsOf(answer.data) : refusal(answer)
}

/** Whether a pack is on an order by now. Nothing comes back without an answer; the user has been told then. */
export async function isDispatched(
  id: number,
  tellFailure: (message: string) => unknown,
): Promise<boolean | undefined> {
  const answer: Answer<WorkCheckOrder | null> | undefined = await ajax({
    url: call('loadWorkCheckOrder'),
    data: { id },
    tellFailure,
  })
  return answer && isCode(answer.data?.orderState, 1)
}
