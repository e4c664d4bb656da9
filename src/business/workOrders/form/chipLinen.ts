// What the server knows of linen that was read for the order of one customer. Not all of it is stored with the order:
// some belongs to others, some was collected before.

import { isSorted, linenOfOthers, type ReadLinen, sortReadLinen } from '#business/chips/owners'
import { alert } from '#kit'
import { load, t } from '#runtime'

interface Kind {
  productName: string
  qty: number
}

/** Pieces that the order doesn't store, and whose they are. */
interface LeftOut {
  owner: string
  kinds: Kind[]
}

export interface ChipLinen {
  /** Missing when the server refused to tell. */
  kinds?: Kind[]
  /** Pieces that were never booked into the storage. */
  notStorageQty: number
  sorted: ReadLinen
}

/** Nothing when the server didn't tell whose it is. */
export async function findLinen(codes: string[]): Promise<ChipLinen | undefined> {
  const tell = (message = '') => alert(t('addWorkOrderInfo.msgQueryTagError') + message)
  const [products, sorted] = await Promise.all([
    load<Kind[]>(
      '/washing/companyProductInfo/ajax/loadProductByChipCodes',
      { chipCodes: codes.join() },
      { type: 'post', tell },
    ),
    sortReadLinen(codes),
  ])
  if (!sorted) return undefined
  if (!isSorted(sorted)) {
    await tell(sorted.message)
    return undefined
  }
  const kinds = products && (products.data ?? [])
  return { kinds, notStorageQty: Number(products?.notStorageQty) || 0, sorted }
}

export function leftOutFor(cusComId: string, linen: ChipLinen | undefined): LeftOut[] {
  const { alreadyIn = [] } = linen?.sorted ?? {}
  const others = linenOfOthers(linen?.sorted, cusComId).map(({ cusInfo, productList }) => ({
    owner: cusInfo.cusComName,
    kinds: productList,
  }))
  const collected = { owner: t('addWorkOrderInfoByBle.hasGetTagQty'), kinds: alreadyIn }
  return alreadyIn.length ? [...others, collected] : others
}

/** What remains of all that was read. */
export function storedOf(linen: ChipLinen | undefined, leftOut: LeftOut[]): Kind[] {
  const gone = leftOut.flatMap(({ kinds }) => kinds)
  return (linen?.kinds ?? [])
    .map(({ productName, qty }) => {
      const same = gone.filter((kind) => kind.productName === productName)
      return { productName, qty: qty - piecesIn(same) }
    })
    .filter(({ qty }) => qty > 0)
}

export const piecesIn = (kinds: Kind[]): number =>
  kinds.reduce((sum, { qty }) => sum + Number(qty), 0)
