// Whose linen with chips is, as the server sorts it into customers and products.
import { alert } from '#kit'
import { load, t } from '#runtime'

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

/** Nothing when it doesn't tell, as the user knows then. */
export async function sortReadLinen(codes: string[]): Promise<ReadLinen | undefined> {
  const answer = await load<LinenGroup[]>(
    '/washing/productInfo/ajax/findCusAndProductByChipCode',
    { chipCode: codes.join(','), chipState: 1 },
    {
      type: 'post',
      tell: (message = '') => alert(t('addWorkOrderInfoByBle.msgQueryTagError') + message),
    },
  )
  if (!answer) return undefined
  const groups = answer.data ?? []
  const hasInQty = Number(answer.hasInQty) || 0
  const unknownQty = codes.length - groups.reduce((sum, group) => sum + piecesOf(group), 0)
  const alreadyIn = answer.hasGetProductList ?? []
  return { codes, groups, hasInQty, alreadyIn, unknownQty, notInQty: unknownQty - hasInQty }
}
