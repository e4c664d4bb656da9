// What other lines of business ask about linen.
import { getLoginStaffId, type ListPage, type LoadOptions, load, rowsOf } from '#runtime'
import type { ComProductId } from './ids'
import type { ProductInfo } from './product'

/** A customer as a whole, or one of its departments. */
interface Owner {
  cusComId: string | number
  cusDeptId?: string | number
}

/** What a customer has, in its own order. Nothing comes back when it can't be loaded; the user has been told then. */
export async function loadCustomerProducts(
  owner: Owner,
  options?: LoadOptions,
): Promise<ProductInfo[] | undefined> {
  const answer = await load<ListPage<ProductInfo>>(
    '/washing/productInfo/ajax/loadProductInfoList',
    { ...owner, staffId: getLoginStaffId(), page: 1, pageSize: 100 },
    options,
  )
  return answer && rowsOf(answer.data)
}

/** How many pieces of a company's product a customer is owed. */
export async function loadOwed(refProductId: ComProductId, owner: Owner): Promise<number> {
  const answer = await load<ProductInfo | null>(
    '/washing/productInfo/ajax/loadByRefProductIdAndCusId',
    { refProductId, ...owner },
  )
  return Number(answer?.data?.oweCount) || 0
}

/** The ids of the customers that are owed anything, as the customer picker marks them. */
export async function loadOwedCustomers(): Promise<number[]> {
  const answer = await load<{ cusComId: number }[]>('/washing/productInfo/ajax/loadOweCustomers')
  return (answer?.data ?? []).map(({ cusComId }) => cusComId)
}
