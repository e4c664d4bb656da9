// What a company sorts its customers by.

import type { Choice } from '#blocks/recordScreen'
import type { ComBusinessUnit, ComCustomerGroup } from '#business/companies'
import { load, rowsOf } from '#runtime'

async function choicesFrom<T extends { id: number }>(
  url: string,
  name: (record: T) => string,
): Promise<Choice[] | undefined> {
  const answer = await load(url)
  return (
    answer && rowsOf<T>(answer.data).map((record) => ({ value: record.id, text: name(record) }))
  )
}

/** The company's business units; nothing when they can't be loaded, which the user has been told then. */
export const loadBusinessUnits = (): Promise<Choice[] | undefined> =>
  choicesFrom<ComBusinessUnit>(
    '/company/comBusinessUnit/ajax/loadComBusinessUnitList',
    ({ unitName }) => unitName,
  )

/** The same for the groups that it sorts its customers into. */
export const loadCustomerGroups = (): Promise<Choice[] | undefined> =>
  choicesFrom<ComCustomerGroup>(
    '/company/comCustomerGroup/ajax/loadComCustomerGroupList',
    ({ groupName }) => groupName,
  )
