// Whose linen with chips is, as the server sorts it into customers and products.
import { type Answer, ajax, isOk } from '#runtime'

/** Pieces of one product. */
interface Kind {
  productName: string
  qty: number
}

/** The pieces of one customer; without a company those that belong to nobody yet. */
export interface LinenGroup {
  cusInfo: { cusComId?: number; cusComName: string }
  productList: Kind[]
}

export interface ReadLinen {
  /** The codes that this is about. */
  codes: string[]
  groups: LinenGroup[]
  /** Pieces that were collected before, or lie in a storage; by customer and product in `alreadyIn`. */
  hasInQty: number
  alreadyIn: (Kind & { cusComName: string; cusDeptName: string })[]
  /** Codes that are in no group. */
  unknownQty: number
  /** Those of them that the server has never seen. */
  notInQty: number
}

export const piecesOf = ({ productList }: Pick<LinenGroup, 'productList'>): number =>
  productList.reduce((sum, { qty }) => sum + Number(qty), 0)

/** The server's refusal comes back as it is: what it means is the screen's to tell. */
export async function sortReadLinen(
  codes: string[],
  tellFailure?: (message: string) => unknown,
): Promise<ReadLinen | Answer | undefined> {
  const answer = await ajax<LinenGroup[]>({
    url: '/washing/productInfo/ajax/findCusAndProductByChipCode',
    type: 'post',
    data: { chipCode: codes.join(','), chipState: 1 },
    tellFailure,
  })
  if (!answer || !isOk(answer)) return answer
  const groups = answer.data ?? []
  const hasInQty = Number(answer.hasInQty) || 0
  const unknownQty = codes.length - groups.reduce((sum, group) => sum + piecesOf(group), 0)
  const alreadyIn = answer.hasGetProductList ?? []
  return { codes, groups, hasInQty, alreadyIn, unknownQty, notInQty: unknownQty - hasInQty }
}

export const isSorted = (result: ReadLinen | Answer): result is ReadLinen => 'groups' in result

/** What of it belongs to other customers; nothing while none is chosen. */
export const linenOfOthers = (linen: ReadLinen | undefined, cusComId: unknown): LinenGroup[] =>
  cusComId
    ? (linen?.groups ?? []).filter(
        ({ cusInfo }) => cusInfo.cusComId && String(cusInfo.cusComId) !== String(cusComId),
      )
    : []
