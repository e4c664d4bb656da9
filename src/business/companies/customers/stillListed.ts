import { asSeen } from '#blocks/decision'
import type { LetterList } from '#blocks/letterList'
import type { CompanyInfo } from '#business/companies'
import type { IsAsSeen } from '#runtime'

/** A colleague may have stopped the customer, restored it or deleted it for good: then it has left this list. */
export const stillListed = (
  customer: CompanyInfo,
  list: LetterList<CompanyInfo>,
  refresh: () => Promise<unknown>,
): IsAsSeen =>
  asSeen<CompanyInfo>(
    () => [customer],
    ({ comName }) => ({ name: comName, content: [] }),
    async () => {
      if (!(await refresh())) return undefined
      const now = list.records.find(({ comId }) => String(comId) === String(customer.comId))
      return [now ? { now } : { over: '' }]
    },
  )
