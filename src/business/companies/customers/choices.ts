// What a company sorts its customers by.
import type { Choice } from '#blocks/recordScreen'
import type { ComBusinessUnit, ComCustomerGroup } from '#business/companies'
import { requestQuietly, rowsOf } from '#runtime'

async function choicesFrom<T extends { id: number }>(
  url: string,
  name: (record: T) => string,
): Promise<Choice[] | string> {
  const answer = await requestQuietly(url, {})
  if (typeof answer === 'string') return answer
  return rowsOf<T>(answer.data).map((record) => ({ value: record.id, text: name(record) }))
}

/** The company's business units, or why they can't be loaded. */
export const loadBusinessUnits = (): Promise<Choice[] | string> =>
  choicesFrom<ComBusinessUnit>(
    '/company/comBusinessUnit/ajax/loadComBusinessUnitList',
    ({ unitName }) => unitName,
  )

/** The same for the groups that it sorts its customers into. */
export const loadCustomerGroups = (): Promise<Choice[] | string> =>
  choicesFrom<ComCustomerGroup>(
    '/company/comCustomerGroup/ajax/loadComCustomerGroupList',
    ({ groupName }) => groupName,
  )
