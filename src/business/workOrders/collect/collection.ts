// What is collected: the linen that was read, and what the user has decided about it.
import { type LinenGroup, piecesOf, type ReadLinen } from '#business/chips/owners'
import { t } from '#runtime'
import type { Collected } from './collectReceipts'

/** Who gets the pieces that have no customer yet, or an order without any piece. */
export interface Owner {
  cusComId: string | number
  cusComName: string
  cusDeptId?: string
  cusDeptName?: string
}

const customersIn = (linen: ReadLinen | undefined): LinenGroup[] =>
  (linen?.groups ?? []).filter(({ cusInfo }) => cusInfo.cusComId)

/** Linen that is known, but nobody's. */
const freeIn = (linen: ReadLinen | undefined): LinenGroup[] =>
  (linen?.groups ?? []).filter(({ cusInfo }) => !cusInfo.cusComId)

/** Pieces that the server doesn't know. */
const unknownIn = (linen: ReadLinen | undefined): number => Math.max(0, linen?.notInQty ?? 0)

export class Collection {
  /** What was read, as the server knows it; none until it has told. */
  linen: ReadLinen | undefined
  /** Customers whose linen is left where it is. More may be read meanwhile: the decision stands until all is cleared. */
  private readonly leftOut = new Set<string>()
  owner: Owner | undefined

  clear(): void {
    this.linen = undefined
    this.leftOut.clear()
    this.owner = undefined
  }

  /** For a draft. */
  get decisions(): string[] {
    return [...this.leftOut]
  }

  leaveOut(cusComId: unknown): void {
    this.leftOut.add(String(cusComId))
    if (this.isOwner(cusComId)) this.owner = undefined
  }

  takeAlong(cusComId: unknown): void {
    this.leftOut.delete(String(cusComId))
  }

  isOwner = (cusComId: unknown): boolean =>
    !!this.owner && String(this.owner.cusComId) === String(cusComId)

  /** All linen of a customer goes into one order: whoever gets the pieces of nobody isn't left out for as long. */
  isChosen = ({ cusInfo: { cusComId } }: LinenGroup): boolean =>
    !this.leftOut.has(String(cusComId)) || this.isOwner(cusComId)

  get customers(): LinenGroup[] {
    return customersIn(this.linen)
  }

  get chosen(): LinenGroup[] {
    return this.customers.filter(this.isChosen)
  }

  /** Pieces that somebody has to name a customer for. */
  get withoutCustomer(): number {
    return freeIn(this.linen).reduce((sum, group) => sum + piecesOf(group), unknownIn(this.linen))
  }

  /** What a save would be about, and what its receipts tell. */
  collected(): Collected[] {
    const { linen } = this
    const collected: Collected[] = customersIn(linen)
      .filter(this.isChosen)
      .map(({ cusInfo, productList }) => {
        return { cusComId: cusInfo.cusComId!, customer: cusInfo.cusComName, productList }
      })
    const productList = freeIn(linen).flatMap((group) => group.productList)
    const unknown = unknownIn(linen)
    if (unknown) productList.push({ productName: t('common.lblUnknownProduct'), qty: unknown })
    if (!this.owner || !piecesOf({ productList })) return collected
    const { cusComId, cusComName, cusDeptName = '' } = this.owner
    return [
      ...collected,
      { cusComId, customer: [cusComName, cusDeptName].filter(Boolean).join(' '), productList },
    ]
  }
}
