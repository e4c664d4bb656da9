// What other lines of business ask about linen.
import {
  type Answer,
  type ListPage,
  type LoadOptions,
  load,
  requestQuietly,
  rowsOf,
} from '#runtime'
import type { ComProductId } from './ids'
import type { CompanyProductInfo, ProductInfo, ProductToPack } from './product'

/** A customer as a whole, or one of its departments. */
interface Owner {
  cusComId: string | number
  cusDeptId?: string | number
  forOut?: 1
  /** Only what this member of the staff has to do with. */
  staffId?: string | number | undefined
}

/** What a customer has, in its own order. Nothing comes back when it can't be loaded; the user has been told then. */
export async function loadCustomerProducts(
  owner: Owner,
  options?: LoadOptions,
): Promise<ProductInfo[] | undefined> {
  const answer = await load<ListPage<ProductInfo>>(
    '/washing/productInfo/ajax/loadProductInfoList',
    { ...owner, page: 1, pageSize: 1000 },
    options,
  )
  return answer && rowsOf(answer.data)
}

/** The same for those who pack for the customer: with what is packed already, and what should be. */
export const loadProductsToPack = (
  owner: Owner,
  options?: LoadOptions,
): Promise<ProductToPack[] | undefined> =>
  loadCustomerProducts({ ...owner, forOut: 1 }, options) as Promise<ProductToPack[] | undefined>

/** How many pieces of a company's product a customer is owed. Nothing when nobody knows; the user has been told then. */
export async function loadOwed(
  refProductId: ComProductId,
  owner: Owner,
): Promise<number | undefined> {
  const answer = await load<ProductInfo | null>(
    '/washing/productInfo/ajax/loadByRefProductIdAndCusId',
    { refProductId, ...owner },
  )
  return answer && (Number(answer.data?.oweCount) || 0)
}

/** The ids of the customers that are owed anything, as the customer picker marks them; nothing when nobody knows. */
export async function loadOwedCustomers(): Promise<number[] | undefined> {
  const answer = await requestQuietly<{ cusComId: number }[]>(
    '/washing/productInfo/ajax/loadOweCustomers',
    {},
  )
  return typeof answer === 'string' ? undefined : rowsOf(answer.data).map((each) => each.cusComId)
}

/** What is offered to choose from. Some answers name the product `productId`, and what a piece costs `costPrice`. */
export const companyProductsIn = <Product extends CompanyProductInfo>({
  data,
}: Answer): Product[] =>
  rowsOf<Product & { productId?: ComProductId }>(data).map((product) => ({
    ...product,
    comProductId: product.comProductId || product.productId,
    price: product.price ?? product.costPrice,
  }))
